// StandardItem.h
// An item of a table or a file list. Its kind decides how rows are sorted and filtered.
#pragma once

#include <QStandardItem>
#include <cstdint>

class StandardItem final : public QStandardItem {
public:
    enum Kind : int32_t {
        Text = 0, // like every kind without a name here
        Size = 1, // a text that sizeToText made
        Value = 2, // sorts by sortValue
        Folder = 6,
        File = 7,
    };

    StandardItem(int kind, const QString& text) : QStandardItem(text), kind(kind) {}
    StandardItem(int kind, const QIcon& icon, const QString& text) : QStandardItem(icon, text), kind(kind) {}

    void setSortValue(uint64_t value) { setData(qulonglong(value), SortValueRole); }
    uint64_t sortValue() const { return data(SortValueRole).toULongLong(); } // 0 when it was never set

    const int32_t kind;

private:
    static constexpr int SortValueRole = Qt::UserRole + 100;
};
