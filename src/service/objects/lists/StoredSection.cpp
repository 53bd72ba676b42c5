#include "service/objects/lists/StoredSection.h"

#include <QString>

#include <cstring>

namespace {

// Calls `visit` with every line and whether it belongs to the section.
template <class Visit> void for_each_line(const QByteArray& file, const QByteArray& section, Visit visit)
{
    const QByteArray header = '[' + section + ']';
    bool is_inside = false;
    for (int start = 0; start < file.size();) {
        const int end = file.indexOf('\n', start);
        const QByteArray line = file.mid(start, end < 0 ? -1 : end + 1 - start);
        start += line.size();
        if (line.startsWith('['))
            is_inside = line.trimmed() == header;
        visit(line, is_inside);
    }
}

// The digits of a number in the text, from `position` on.
ushort read_code(const QByteArray& text, int& position, int base)
{
    const int start = position;
    ushort code = 0;
    for (bool is_digit = true; position < text.size(); ++position) {
        const int digit = text.mid(position, 1).toInt(&is_digit, base);
        if (!is_digit)
            break;
        code = static_cast<ushort>(code * base + digit);
    }
    return position > start ? code : 0;
}

// Quotes only keep what they enclose from being taken for the end of the value.
QString without_escapes(const QByteArray& stored)
{
    static constexpr char letters[] = "abfnrtv", codes[] = "\a\b\f\n\r\t\v";
    QString text;
    bool is_quoted = false;
    for (int i = 0; i < stored.size();) {
        const char character = stored[i++];
        if (character == ';' && !is_quoted)
            break; // a comment
        if (character == '"') {
            is_quoted = !is_quoted;
        } else if (character != '\\' || i == stored.size()) {
            text += QLatin1Char(character);
        } else if (stored[i] == 'x') {
            text += QChar(read_code(stored, ++i, 16));
        } else if (stored[i] >= '0' && stored[i] <= '7') {
            text += QChar(read_code(stored, i, 8));
        } else {
            const char* letter = std::strchr(letters, stored[i]);
            text += QLatin1Char(letter ? codes[letter - letters] : stored[i]);
            ++i;
        }
    }
    return text;
}

}

StoredSection::StoredSection(const QByteArray& file, const QByteArray& name)
{
    for_each_line(file, name, [this](const QByteArray& line, bool is_inside) {
        const int separator = line.indexOf('=');
        if (is_inside && separator > 0)
            m_values.insert(line.left(separator).trimmed(), line.mid(separator + 1).trimmed());
    });
}

std::wstring StoredSection::text(const QByteArray& key) const
{
    const QString text = without_escapes(m_values.value(key));
    if (text.startsWith(QLatin1String("@@")))
        return text.mid(1).toStdWString();
    return text.startsWith(QLatin1Char('@')) ? std::wstring() : text.toStdWString();
}

uint32_t StoredSection::number(const QByteArray& key) const
{
    return m_values.value(key).toUInt();
}

QByteArray StoredSection::bytes(const QByteArray& key) const
{
    const QLatin1String begin("@ByteArray(");
    const QString text = without_escapes(m_values.value(key));
    return text.startsWith(begin) && text.endsWith(QLatin1Char(')'))
        ? text.mid(begin.size(), text.size() - begin.size() - 1).toLatin1()
        : QByteArray();
}

QByteArray StoredSection::removed_from(const QByteArray& file, const QByteArray& name)
{
    QByteArray kept;
    for_each_line(file, name, [&kept](const QByteArray& line, bool is_inside) {
        if (!is_inside)
            kept += line;
    });
    return kept;
}
