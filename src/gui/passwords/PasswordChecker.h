// PasswordChecker.h
// How good a password is: the kinds of characters in it, a score, and how long guessing it would take.
#pragma once

#include <QString>
#include <cstdint>

class PasswordChecker {
public:
    enum Kind : uint16_t {
        LongEnough = 1,
        DigitOrSymbol = 2,
        LowerCase = 4,
        UpperCase = 8,
        Strong = LongEnough | DigitOrSymbol | LowerCase | UpperCase,
    };

    static const QString& special_symbols();

    void password_min_length_set(uint16_t length) { m_min_length = length; }

    // Texts count up to their first NUL character.
    uint16_t password_kind(const wchar_t* text) const;
    int password_score(uint16_t length, uint16_t kind) const; // 0 to 100

    // For somebody who tries 100000 passwords a second and needs half of all.
    static double password_break_days(const wchar_t* text);
    static bool contains_any_of(const wchar_t* text, const wchar_t* set);

private:
    uint16_t m_min_length = 0;
};
