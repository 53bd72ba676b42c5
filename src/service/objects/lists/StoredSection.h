// StoredSection.h
// One section of a settings file as Qt writes it, read without Qt: that would also build every kind of value that a
// text may name, of any size and depth. Here values are texts, numbers and byte arrays.
#pragma once

#include <QByteArray>
#include <QHash>
#include <string>

class StoredSection {
public:
    // `name` as it stands in the file. Keys too: "1\shares\size".
    StoredSection(const QByteArray& file, const QByteArray& name);

    // Empty or 0 for a key that is missing or has another kind of value.
    std::wstring text(const QByteArray& key) const;
    uint32_t number(const QByteArray& key) const;
    QByteArray bytes(const QByteArray& key) const;

    // The file without the section, whatever else stands there.
    static QByteArray removed_from(const QByteArray& file, const QByteArray& name);

private:
    QHash<QByteArray, QByteArray> m_values; // as they stand in the file
};
