#include "gui/passwords/PasswordChecker.h"

#include <algorithm>
#include <cmath>
#include <cwchar>
#include <cwctype>

namespace {

// "<" and ">" stand here twice. The length of this list is what the estimate counts for it.
const wchar_t symbols[] = L"\u2116<>\"/|!@#$%&*()_+~}{:;?><[]=-^.,'`\\";

struct CharacterClass {
    const wchar_t* members;
    int size;
};

const CharacterClass classes[] = {
    {symbols, std::size(symbols) - 1},
    {L"1234567890", 10},
    {L"ABCDEFGHIJKLMNOPQRSTUVWXYZ", 26},
    {L"abcdefghijklmnopqrstuvwxyz", 26},
    {L"АБВГДЕЖЗИЙКЛМНОПРСТУФХЦЧШЩЪЫЬЭЮЯЁ", 33},
    {L"абвгдежзийклмнопрстуфхцчшщъыьэюяё", 33},
};

}

const QString& PasswordChecker::special_symbols()
{
    static const QString list = QString::fromWCharArray(symbols);
    return list;
}

uint16_t PasswordChecker::password_kind(const wchar_t* text) const
{
    uint16_t kind = std::wcslen(text) >= m_min_length ? LongEnough : 0;
    for (; *text; ++text) {
        if (std::iswdigit(*text) || std::wcschr(symbols, *text))
            kind |= DigitOrSymbol;
        if (std::iswlower(*text))
            kind |= LowerCase;
        if (std::iswupper(*text))
            kind |= UpperCase;
    }
    return kind;
}

int PasswordChecker::password_score(uint16_t length, uint16_t kind) const
{
    const int kinds = !!(kind & DigitOrSymbol) + !!(kind & LowerCase) + !!(kind & UpperCase);
    return (std::min(length, m_min_length) + kinds) * 100 / (m_min_length + 3);
}

double PasswordChecker::password_break_days(const wchar_t* text)
{
    constexpr double guesses_per_second = 100000, seconds_per_day = 86400;
    int alphabet = 0;
    for (const CharacterClass& one : classes)
        if (contains_any_of(text, one.members))
            alphabet += one.size;
    return std::pow(alphabet, std::wcslen(text)) / guesses_per_second * 0.5 / seconds_per_day;
}

bool PasswordChecker::contains_any_of(const wchar_t* text, const wchar_t* set)
{
    return std::wcspbrk(text, set) != nullptr;
}
