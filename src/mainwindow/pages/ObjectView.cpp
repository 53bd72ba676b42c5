#include "mainwindow/pages/ObjectView.h"

#include "objectwindows/tiles/ObjectWidget.h"

#include <QCoreApplication>
#include <QDropEvent>
#include <QKeyEvent>
#include <QMimeData>
#include <QPointer>
#include <QScopedValueRollback>
#include <QUrl>

ObjectView::ObjectView(QWidget* parent) : QListWidget(parent)
{
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);
    setMinimumSize(512, 189);
    setFlow(QListView::LeftToRight);
    setUniformItemSizes(true);
    setGridSize({160, 90});
    setResizeMode(QListView::Adjust);
    setWrapping(true);
    setMovement(QListView::Static);
    setSelectionMode(QAbstractItemView::NoSelection); // the tiles show it
    setDragDropMode(QAbstractItemView::DropOnly);
    connect(this, &QListWidget::currentItemChanged, this, &ObjectView::slotCurrentItemChanged);
    setAcceptDrops(true);
    setDropIndicatorShown(true);
}

// Tiles come from plug-ins, whose class of the same name is another one to qobject_cast.
ObjectWidget* ObjectView::tileOf(QListWidgetItem* item) const
{
    QWidget* widget = item ? itemWidget(item) : nullptr;
    return widget && widget->inherits("ObjectWidget") ? static_cast<ObjectWidget*>(widget) : nullptr;
}

void ObjectView::activate(QListWidgetItem* item)
{
    const QPointer<ObjectWidget> tile = tileOf(item);
    if (!tile)
        return;
    clearFocus();
    tile->setFocus(Qt::OtherFocusReason);
    tile->setSelected(true);
    QCoreApplication::processEvents(); // the selection shows before the plug-in asks the service
    if (tile && tileOf(currentItem()) == tile)
        tile->selectObject();
}

void ObjectView::addObjectItem(QListWidgetItem* item, QWidget* tile)
{
    item->setSizeHint(gridSize()); // without a text it has no width of its own, and the tile would stay hidden
    insertItem(count(), item);
    setItemWidget(item, tile);
    if (ObjectWidget* object = tileOf(item))
        object->setSelected(false);
    if (m_adding)
        m_added = true;
    else
        setCurrentItem(item);
}

// Whatever is current asks the service for its details, and the list lays itself out anew for it.
void ObjectView::addTogether(const std::function<void()>& add)
{
    {
        const QScopedValueRollback adding(m_adding, true);
        add();
    }
    if (std::exchange(m_added, false))
        select(item(count() - 1));
}

void ObjectView::removeObjectItem(QListWidgetItem* item)
{
    if (!item)
        return;
    {
        const QScopedValueRollback removing(m_removing, true);
        delete item;
    }
    selectFirstItem();
}

void ObjectView::selectFirstItem()
{
    select(item(0));
}

void ObjectView::select(QListWidgetItem* item)
{
    if (currentItem() == item)
        activate(item);
    else
        setCurrentItem(item);
}

QMenu* ObjectView::currentObjectMenu() const
{
    const ObjectWidget* tile = tileOf(currentItem());
    return tile ? tile->contextMenu() : nullptr;
}

void ObjectView::slotCurrentItemChanged(QListWidgetItem* current, QListWidgetItem* previous)
{
    if (!current || m_removing)
        return;
    if (ObjectWidget* tile = tileOf(previous))
        tile->setSelected(false);
    activate(current);
}

void ObjectView::giveKeyboardToTile()
{
    if (ObjectWidget* tile = tileOf(currentItem()))
        tile->setFocus(Qt::OtherFocusReason);
}

// The keyboard is for the selected tile, also after a click beside it.
void ObjectView::focusInEvent(QFocusEvent* event)
{
    QListWidget::focusInEvent(event);
    if (!m_leaving)
        giveKeyboardToTile();
}

// Tiles pass it on to here. The way goes on from the view, as they have no place of their own among the widgets.
bool ObjectView::focusNextPrevChild(bool next)
{
    const QScopedValueRollback leaving(m_leaving, true);
    setFocus();
    const bool has_left = QListWidget::focusNextPrevChild(next);
    if (!has_left)
        giveKeyboardToTile();
    return has_left;
}

void ObjectView::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_F1)
        emit signalHelpRequested(QStringLiteral("navigator"));
    else
        QListWidget::keyPressEvent(event);
}

void ObjectView::dragEnterEvent(QDragEnterEvent* event)
{
    if (event->mimeData()->hasUrls())
        event->acceptProposedAction();
    else
        event->ignore();
}

void ObjectView::dragMoveEvent(QDragMoveEvent* event)
{
    event->acceptProposedAction();
}

void ObjectView::dropEvent(QDropEvent* event)
{
    QStringList paths;
    for (const QUrl& url : event->mimeData()->urls())
        if (const QString path = url.toLocalFile(); !path.isEmpty())
            paths += path;
    event->ignore(); // nothing was moved: the files stay where they are
    if (!paths.isEmpty())
        emit signalAddCryptoObjects(paths);
}
