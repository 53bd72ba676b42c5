#include "gui/items/SortFilterProxyModel.h"

#include "gui/items/StandardItem.h"
#include "gui/text/Texts.h"

#include <QFileInfo>
#include <QStandardItemModel>

namespace {

const StandardItem* item_at(const QAbstractItemModel* model, const QModelIndex& index)
{
    return dynamic_cast<const StandardItem*>(static_cast<const QStandardItemModel*>(model)->itemFromIndex(index));
}

bool is_entry(const StandardItem* item)
{
    return item && (item->kind == StandardItem::Folder || item->kind == StandardItem::File);
}

}

void SortFilterProxyModel::setSuffixes(const QStringList& suffixes)
{
    m_suffixes = suffixes;
    invalidateFilter();
}

void SortFilterProxyModel::sort(int column, Qt::SortOrder order)
{
    m_sort_order = order;
    QSortFilterProxyModel::sort(column, order);
}

bool SortFilterProxyModel::filterAcceptsRow(int source_row, const QModelIndex& source_parent) const
{
    if (m_suffixes.isEmpty() || m_suffixes.contains(QStringLiteral("*")))
        return true;
    for (int column = 0; column < sourceModel()->columnCount(source_parent); ++column) {
        const StandardItem* item = item_at(sourceModel(), sourceModel()->index(source_row, column, source_parent));
        if (item && item->kind == StandardItem::File)
            return m_suffixes.contains(QFileInfo(item->text()).suffix(), Qt::CaseInsensitive);
    }
    return true;
}

bool SortFilterProxyModel::lessThan(const QModelIndex& left_index, const QModelIndex& right_index) const
{
    const QString up = QStringLiteral("..");
    const StandardItem* left = item_at(sourceModel(), left_index.sibling(left_index.row(), 0));
    const StandardItem* right = item_at(sourceModel(), right_index.sibling(right_index.row(), 0));
    if (is_entry(left) && right) {
        if (left->kind != right->kind) // folders first in both orders
            return m_sort_order == Qt::AscendingOrder ? left->kind < right->kind : right->kind < left->kind;
        if (left->text() == up || right->text() == up)
            return left->text() == up;
    }
    left = item_at(sourceModel(), left_index);
    right = item_at(sourceModel(), right_index);
    if (!left || !right)
        return right != nullptr;
    switch (left->kind) {
    case StandardItem::Size: return compareSizeTexts(left->text(), right->text());
    case StandardItem::Value: return left->sortValue() < right->sortValue();
    default: return QString::localeAwareCompare(left->text(), right->text()) < 0;
    }
}
