// SortFilterProxyModel.h
// Sorts and filters tables and file lists that are made of StandardItem: folders come before files,
// ".." before everything, and sizes sort by what they say.
#pragma once

#include <QSortFilterProxyModel>
#include <QStringList>

class SortFilterProxyModel final : public QSortFilterProxyModel {
public:
    using QSortFilterProxyModel::QSortFilterProxyModel;

    // Of the files that are shown, in any case of letters. "*" or an empty list shows all.
    void setSuffixes(const QStringList& suffixes);

    void sort(int column, Qt::SortOrder order = Qt::AscendingOrder) override;

protected:
    bool filterAcceptsRow(int source_row, const QModelIndex& source_parent) const override;
    bool lessThan(const QModelIndex& left, const QModelIndex& right) const override;

private:
    Qt::SortOrder m_sort_order = Qt::AscendingOrder;
    QStringList m_suffixes;
};
