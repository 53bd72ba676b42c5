#include "objectwindows/tiles/ObjectList.h"

#include "objectwindows/tiles/ObjectWidget.h"

#include <QListWidget>
#include <QScopedValueRollback>
#include <algorithm>

ObjectList::ObjectList(QMenu* context_menu, const QPixmap& type_icon, QObject* parent)
    : QObject(parent), m_context_menu(context_menu), m_type_icon(type_icon)
{
}

ObjectList::ObjectList(QObject* parent) : QObject(parent)
{
}

ObjectList::~ObjectList() = default;

ObjectList& ObjectList::operator=(const ObjectList& other)
{
    if (&other != this)
        copyTiles(other, QList(other.m_tiles));
    return *this;
}

void ObjectList::copyTiles(const ObjectList& other, const QList<ObjectWidget*>& chosen)
{
    m_type_icon = other.m_type_icon;
    m_context_menu = other.m_context_menu;
    m_current = nullptr;
    m_tiles.clear();
    for (const ObjectWidget* tile : chosen)
        addObject(tile->typeName(), tile->objectInfo());
}

void ObjectList::getObjectsInState(int state, QList<ObjectWidget*>& found) const
{
    found.clear();
    std::copy_if(m_tiles.begin(), m_tiles.end(), std::back_inserter(found),
                 [&](const ObjectWidget* tile) { return tile->objectInfo().state == state; });
}

void ObjectList::getClosedObjects(QList<ObjectWidget*>& closed) const
{
    getObjectsInState(ObjectFullInfo::Closed, closed);
}

void ObjectList::getOpenedObjects(QList<ObjectWidget*>& opened) const
{
    getObjectsInState(ObjectFullInfo::Open, opened);
}

ObjectWidget* ObjectList::findObject(uint32_t id) const
{
    const auto tile = std::find_if(m_tiles.begin(), m_tiles.end(),
                                   [&](const ObjectWidget* one) { return one->objectInfo().id == id; });
    return tile == m_tiles.end() ? nullptr : *tile;
}

ObjectWidget* ObjectList::addObject(const QString& type_name, const ObjectFullInfo& info)
{
    if (ObjectWidget* existing = findObject(info.id))
        return existing;
    const uint32_t id = info.id;
    auto* tile = new ObjectWidget(new QListWidgetItem);
    tile->setTypeInfo(type_name, m_type_icon, m_context_menu);
    tile->setObjectInfo(info);
    connect(tile, &ObjectWidget::signalHelpRequested, this, &ObjectList::signalHelpRequested);
    connect(tile, &ObjectWidget::signalClicked, this, &ObjectList::signalClicked);
    connect(tile, &ObjectWidget::signalDoubleClicked, this, &ObjectList::signalDoubleClicked);
    connect(tile, &ObjectWidget::signalKeyDelete, this, &ObjectList::signalKeyDelete);
    m_tiles.append(tile);
    emit signalObjectAdded(tile->listItem(), tile);
    return findObject(id);
}

void ObjectList::removeObjectWidget(ObjectWidget* tile)
{
    if (!m_tiles.removeOne(tile))
        return;
    if (tile == m_current)
        m_current = nullptr;
    QListWidgetItem* item = tile->listItem();
    tile->disconnect(this);
    delete tile;
    emit signalObjectRemoved(item);
}

void ObjectList::clear()
{
    m_current = nullptr;
    for (ObjectWidget* tile : std::exchange(m_tiles, {})) {
        QListWidgetItem* item = tile->listItem();
        delete tile;
        if (!item->listWidget())
            delete item;
    }
}

void ObjectList::updateObjects(const QString& type_name, QList<ObjectFullInfo>& objects)
{
    if (m_updating)
        return;
    const QScopedValueRollback updating(m_updating, true);

    // Whoever receives a signal may remove tiles and run events: what is known of the tiles is their ids.
    QList<uint32_t> ids;
    for (const ObjectWidget* tile : qAsConst(m_tiles))
        ids += tile->objectInfo().id;
    for (const uint32_t id : qAsConst(ids)) {
        const auto reported = std::find_if(objects.begin(), objects.end(), [&](const ObjectFullInfo& one) { return one.id == id; });
        if (reported == objects.end()) {
            removeObject(id);
            continue;
        }
        const ObjectFullInfo info = *reported;
        objects.erase(reported);
        ObjectWidget* tile = findObject(id);
        if (!tile)
            continue; // removed meanwhile, by someone who knows better than this report
        tile->setObjectInfo(info);
        if (tile == m_current)
            emit signalCurrentObjectInfoUpdated(info);
    }
    for (const ObjectFullInfo& info : QList(objects))
        addObject(type_name, info);
}

void ObjectList::setTypeName(const QString& type_name)
{
    for (ObjectWidget* tile : qAsConst(m_tiles))
        tile->setTypeName(type_name);
}
