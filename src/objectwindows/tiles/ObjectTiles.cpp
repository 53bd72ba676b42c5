#include "objectwindows/tiles/ObjectTiles.h"

#include "client/objects/ObjectManager.h"
#include "gui/messages/RequestError.h"
#include "gui/system/ApplicationProperties.h"
#include "gui/windows/SharpScreens.h"
#include "objectwindows/tiles/InfoWidget.h"
#include "objectwindows/tiles/ObjectActions.h"
#include "objectwindows/tiles/ObjectWidget.h"

#include <QListWidgetItem>
#include <QScopedValueRollback>
#include <QToolBar>
#include <algorithm>

namespace {

// Of any plug-in: when a tile goes, the window selects the next one, which may be another plug-in's and about to go too.
bool tiles_are_updated = false;

}

ObjectTiles::ObjectTiles(ObjectManager& requests, ObjectActions* actions, const std::vector<Group>& groups,
                         const QString& picture, QWidget* plugin, QWidget* main_window)
    : QObject(plugin), m_requests(requests), m_actions(actions), m_main_window(main_window), m_picture(sharpPicture(picture)),
      m_panel(new InfoWidget(plugin))
{
    for (const auto& [type, menu, tool_bar] : groups) {
        auto* list = new ObjectList(menu, m_picture, this);
        m_groups.push_back({type, tool_bar, list});
        connect(list, &ObjectList::signalObjectAdded, this, &ObjectTiles::signalAddItem);
        connect(list, &ObjectList::signalObjectRemoved, this, &ObjectTiles::onObjectRemoved);
        connect(list, &ObjectList::signalHelpRequested, this, &ObjectTiles::signalHelpRequested);
        connect(list, &ObjectList::signalClicked, this, &ObjectTiles::select);
        if (type != ObjectFullInfo::SystemPartition) // which only the start of Windows opens
            connect(list, &ObjectList::signalDoubleClicked, this, &ObjectTiles::signalDoubleClicked);
        connect(list, &ObjectList::signalKeyDelete, this, &ObjectTiles::signalKeyDelete);
        connect(list, &ObjectList::signalCurrentObjectInfoUpdated, this, [this](const ObjectFullInfo& info) {
            enableActions();
            showPanel(info);
        });
    }
    connect(m_panel, &InfoWidget::signalHelpRequested, this, &ObjectTiles::signalHelpRequested);
    connect(m_panel, &InfoWidget::signalProtectCertificates, this, &ObjectTiles::signalProtectCertificates);
}

ObjectTiles::~ObjectTiles() = default;

bool ObjectTiles::isServiceLost() const
{
    return ::isServiceLost(m_requests.connection());
}

void ObjectTiles::showError(const QString& text) const
{
    showPlainRequestError(m_main_window, m_requests.connection(), text);
}

void ObjectTiles::showProductError(const QString& text) const
{
    showRequestError(m_main_window, m_requests.connection(), text);
}

bool ObjectTiles::hasType(int type) const
{
    return std::any_of(m_groups.begin(), m_groups.end(), [type](const ListedGroup& group) { return group.type == type; });
}

const ObjectTiles::ListedGroup& ObjectTiles::groupOf(int type) const
{
    const auto group =
        std::find_if(m_groups.begin(), m_groups.end(), [type](const ListedGroup& one) { return one.type == type; });
    return group == m_groups.end() ? m_groups.front() : *group;
}

QList<ObjectWidget*> ObjectTiles::tiles() const
{
    QList<ObjectWidget*> all;
    for (const ListedGroup& group : m_groups)
        all += group.list->tiles();
    return all;
}

ObjectWidget* ObjectTiles::find(uint32_t id) const
{
    for (const ListedGroup& group : m_groups)
        if (ObjectWidget* tile = group.list->findObject(id))
            return tile;
    return nullptr;
}

ObjectWidget* ObjectTiles::currentTile() const
{
    for (const ListedGroup& group : m_groups)
        if (ObjectWidget* tile = group.list->currentObject())
            return tile;
    return nullptr;
}

std::optional<uint32_t> ObjectTiles::current() const
{
    const ObjectWidget* tile = currentTile();
    return tile ? std::optional(tile->objectInfo().id) : std::nullopt;
}

void ObjectTiles::setCurrent(const ObjectWidget* tile)
{
    const uint32_t id = tile->objectInfo().id;
    for (const ListedGroup& group : m_groups)
        group.list->setCurrentObject(group.list->findObject(id));
}

void ObjectTiles::updateObjects()
{
    if (!std::exchange(m_announced, true))
        emit signalSelectObject(m_panel, m_groups.front().tool_bar);
    QList<ObjectFullInfo> objects;
    QString error;
    if (m_requests.getObjectList(interfaceLanguage(), objects, error) != Error::Success)
        return;
    const QScopedValueRollback updating(tiles_are_updated, true);
    for (const ListedGroup& group : m_groups) {
        QList<ObjectFullInfo> own;
        std::copy_if(objects.begin(), objects.end(), std::back_inserter(own),
                     [&](const ObjectFullInfo& info) { return groupOf(info.type).list == group.list; });
        group.list->updateObjects(m_type_name, own);
    }
}

bool ObjectTiles::showObjectInfo(uint32_t id)
{
    if (!find(id))
        return false;
    if (!m_requests.connection() || !m_requests.connection()->isBusy()) {
        ObjectFullInfo info;
        QString error;
        const ErrorCode result = m_requests.getObjectInfo(interfaceLanguage(), id, info, error);
        if (result == Error::NotFound) {
            if (!tiles_are_updated)
                showProductError(error);
            remove(id);
            return false;
        }
        if (ObjectWidget* tile = find(id); tile && result == Error::Success)
            tile->setObjectInfo(info);
    }
    if (id != current())
        return false;
    const ObjectFullInfo info = currentTile()->objectInfo();
    showPanel(info);
    enableActions();
    // Another plug-in's tile may have been selected since, in the same view.
    const QListWidgetItem* item = currentTile()->listItem();
    if (const QListWidget* view = item->listWidget(); !view || view->currentItem() == item)
        emit signalSelectObject(m_panel, groupOf(info.type).tool_bar);
    return true;
}

void ObjectTiles::showPanel(const ObjectFullInfo& info)
{
    InfoWidgetData data;
    data.id = info.id;
    data.location = info.location;
    data.icon = m_picture;
    data.version = info.version;
    data.algorithm = info.algorithm;
    data.password = info.protection & ObjectFullInfo::ByPassword;
    data.certificate = info.protection & ObjectFullInfo::ByCertificates;
    data.description = info.description;
    data.creationDate = info.creationDate;
    m_panel->setObjectInfo(data);
}

bool ObjectTiles::add(const ObjectFullInfo& info)
{
    const ObjectWidget* tile = groupOf(info.type).list->addObject(m_type_name, info);
    if (tile)
        setCurrent(tile);
    return tile;
}

void ObjectTiles::select(uint32_t id)
{
    const ObjectWidget* tile = find(id);
    if (!tile)
        return;
    const PausedUpdates paused(*this);
    setCurrent(tile);
    showObjectInfo(id);
}

void ObjectTiles::remove(uint32_t id)
{
    for (const ListedGroup& group : m_groups)
        group.list->removeObject(id);
}

void ObjectTiles::setState(uint32_t id, int state)
{
    if (ObjectWidget* tile = find(id))
        tile->setState(state);
    enableActions();
}

void ObjectTiles::enableActions()
{
    const ObjectWidget* tile = isServiceLost() ? nullptr : currentTile();
    m_actions->enableFor(tile ? &tile->objectInfo() : nullptr);
}

void ObjectTiles::onObjectRemoved(QListWidgetItem* item)
{
    if (!currentTile())
        clearPanel();
    emit signalObjectRemoved(item);
}

void ObjectTiles::clearPanel()
{
    m_actions->enableFor(nullptr);
    m_panel->clear();
}

void ObjectTiles::retranslate(const QString& type_name, const QString& location_title)
{
    m_panel->retranslateUi();
    m_panel->setDeviceTitle(location_title);
    m_type_name = type_name;
    for (const ListedGroup& group : m_groups)
        group.list->setTypeName(type_name);
    if (const std::optional<uint32_t> id = current())
        showObjectInfo(*id);
}
