#include "gui/text/Texts.h"

#include "common/settings/ProductInfo.h"

#include <QCoreApplication>
#include <algorithm>
#include <windows.h>

namespace {

// Each is 1024 of the one before.
const char* const size_units[] = {
    QT_TRANSLATE_NOOP("QObject", "bytes"),
    QT_TRANSLATE_NOOP("QObject", "Kbytes"),
    QT_TRANSLATE_NOOP("QObject", "Mbytes"),
    QT_TRANSLATE_NOOP("QObject", "Gbytes"),
};

struct LdapError {
    int code;
    const char* text;
};

const LdapError ldap_errors[] = {
    {2, QT_TRANSLATE_NOOP("QObject", "Referral was returned from the server.")},
    {3, QT_TRANSLATE_NOOP("QObject", "Wrong search filter format.")},
    {4, QT_TRANSLATE_NOOP("QObject", "LDAP server is busy.")},
    {15, QT_TRANSLATE_NOOP("QObject", "Requested attribute does not exist.")},
    {18, QT_TRANSLATE_NOOP("QObject", "Results returned are too large.")},
    {27, QT_TRANSLATE_NOOP("QObject", "LDAP server is unavailable.")},
    {53, QT_TRANSLATE_NOOP("QObject", "Authentication error when connect to Active Directory. "
                                      "Contact with system administrator.")},
};

QString unit(size_t index)
{
    return QObject::tr(size_units[index]);
}

struct SizeText {
    explicit SizeText(QString text)
        : number(text.replace(QLatin1Char(','), QLatin1Char('.')).section(QLatin1Char(' '), 0, 0).toFloat()),
          unit(text.section(QLatin1Char(' '), 1, 1))
    {
    }

    float number; // 0 for what cannot be read
    QString unit;
};

}

QString sizeToText(uint64_t bytes)
{
    size_t index = 0;
    for (uint64_t rest = bytes; rest >= 1024 && index + 1 < std::size(size_units); rest /= 1024)
        ++index;
    QString text = index == 0 ? QString::number(bytes)
                              : QString::number(double(bytes) / double(uint64_t(1) << 10 * index), 'f', 2);
    text += QLatin1Char(' ') + unit(index);
    return text.replace(QLatin1Char('.'), QLatin1Char(','));
}

bool compareSizeTexts(const QString& left_text, const QString& right_text)
{
    const SizeText left(left_text), right(right_text);
    if (right.number == 0)
        return false;
    if (left.unit == right.unit)
        return left.number < right.number;
    int left_rank = -1, right_rank = -1;
    for (size_t i = 0; i < std::size(size_units); ++i) {
        if (left.unit == unit(i))
            left_rank = i;
        if (right.unit == unit(i))
            right_rank = i;
    }
    return left_rank >= 0 && left_rank < right_rank;
}

QString secondsToTimeText(int64_t seconds)
{
    const auto two_digits = [](int64_t number) { return QStringLiteral("%1").arg(number, 2, 10, QLatin1Char('0')); };
    return two_digits(seconds / 3600) + QLatin1Char(':') + two_digits(seconds / 60 % 60) + QLatin1Char(':')
         + two_digits(seconds % 60);
}

QString fileSystemName(uint8_t kind)
{
    static const char* const names[] = {"FAT", "FAT32", "NTFS"};
    return kind >= 1 && kind <= std::size(names) ? QString::fromLatin1(names[kind - 1]) : QObject::tr("Unknown");
}

QString protectionText(bool password, bool certificate)
{
    if (!password && !certificate)
        return QObject::tr("undefined");
    QStringList kinds;
    if (password)
        kinds += QObject::tr("password");
    if (certificate)
        kinds += QObject::tr("certificate");
    return kinds.join(QStringLiteral(" + "));
}

QString ldapErrorText(int code)
{
    const auto known = std::find_if(std::begin(ldap_errors), std::end(ldap_errors),
                                    [code](const LdapError& error) { return error.code == code; });
    return known != std::end(ldap_errors) ? QObject::tr(known->text)
                                          : QObject::tr("Unknown LDAP error.\nError code: %1.").arg(code);
}

QString withProductName(const QString& text)
{
    const ProductInfo& product = get_product_info();
    return text.arg(QString::fromStdWString(product.maker_name), QString::fromStdWString(product.display_name));
}

bool isNotRussianUserLocale()
{
    return GetUserDefaultLangID() != MAKELANGID(LANG_RUSSIAN, SUBLANG_DEFAULT);
}
