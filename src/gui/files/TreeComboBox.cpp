#include "gui/files/TreeComboBox.h"

#include <QHeaderView>
#include <QKeyEvent>
#include <QStandardItemModel>
#include <QTreeView>

TreeComboBox::TreeComboBox(QWidget* parent)
    : QComboBox(parent), m_tree(new QTreeView(this)), m_items(new QStandardItemModel(0, 1, this))
{
    m_tree->header()->hide();
    m_tree->setRootIsDecorated(false);
    setModel(m_items);
    setView(m_tree);
    m_tree->installEventFilter(this);
    connect(m_tree, &QTreeView::pressed, this, &TreeComboBox::activated);
    connect(this, qOverload<int>(&QComboBox::activated), this, &TreeComboBox::chooseRow);
    connect(m_items, &QStandardItemModel::rowsInserted, this, &TreeComboBox::rowsInserted);
}

QModelIndex TreeComboBox::currentModelIndex() const
{
    return m_tree->currentIndex();
}

void TreeComboBox::setCurrentModelIndex(const QModelIndex& index)
{
    m_saved = m_tree->currentIndex();
    select(index);
}

void TreeComboBox::restoreSavedIndex()
{
    if (m_saved.isValid())
        select(m_saved);
}

void TreeComboBox::select(const QModelIndex& index)
{
    const QPersistentModelIndex kept = index; // which the new root leaves alone
    setRootModelIndex(kept.parent());
    setCurrentIndex(kept.row());
    m_tree->setCurrentIndex(kept);
}

void TreeComboBox::removeBelow(const QModelIndex& index)
{
    if (index.parent().isValid()) {
        m_items->removeRows(0, m_items->rowCount(index), index);
        return;
    }
    for (int drive = 0; drive < m_items->rowCount(); ++drive) {
        const QModelIndex root = m_items->index(drive, 0);
        m_items->removeRows(0, m_items->rowCount(root), root);
    }
}

void TreeComboBox::showPopup()
{
    m_saved = m_tree->currentIndex();
    setRootModelIndex({});
    QComboBox::showPopup();
    m_popup_shown = true;
}

void TreeComboBox::hidePopup()
{
    if (!m_popup_shown)
        return;
    m_popup_shown = false;
    if (!m_item_chosen)
        restoreSavedIndex();
    m_item_chosen = false;
    QComboBox::hidePopup();
}

void TreeComboBox::activated(const QModelIndex& index)
{
    const QPersistentModelIndex chosen = index;
    m_item_chosen = true;
    hidePopup(); // before messages come up, which it would keep from the mouse
    emit activateItem(chosen);
}

// The arrow keys and the wheel change the row without opening the tree.
void TreeComboBox::chooseRow(int row)
{
    m_saved = m_tree->currentIndex();
    emit activateItem(m_items->index(row, 0, rootModelIndex()));
}

bool TreeComboBox::eventFilter(QObject* object, QEvent* event)
{
    // At this event already the combo box would close the tree, without a choice.
    if (event->type() != QEvent::ShortcutOverride)
        return QComboBox::eventFilter(object, event);
    const int key = static_cast<QKeyEvent*>(event)->key();
    if (key != Qt::Key_Return && key != Qt::Key_Enter)
        return false;
    activated(m_tree->currentIndex());
    return true;
}

void TreeComboBox::rowsInserted(const QModelIndex& parent, int, int)
{
    if (parent.isValid())
        m_tree->expand(parent);
}
