#include "plugins/container/plugin/ContainerTiles.h"

#include "gui/messages/RequestError.h"
#include "gui/system/ApplicationProperties.h"
#include "gui/windows/SharpScreens.h"
#include "objectwindows/tiles/InfoWidget.h"
#include "objectwindows/tiles/ObjectWidget.h"
#include "plugins/container/requests/ContainerPluginManager.h"

#include <QListWidgetItem>
#include <QScopedValueRollback>
#include <QToolBar>

ContainerTiles::ContainerTiles(QWidget* plugin, QWidget* main_window)
    : QObject(plugin), m_main_window(main_window), m_actions(plugin),
      m_list(m_actions.menu, sharpPicture(QStringLiteral(":/cont_plugin/container.png"))), m_panel(new InfoWidget(plugin))
{
    connect(&m_list, &ObjectList::signalObjectAdded, this, &ContainerTiles::signalAddItem);
    connect(&m_list, &ObjectList::signalObjectRemoved, this, &ContainerTiles::onObjectRemoved);
    connect(&m_list, &ObjectList::signalHelpRequested, this, &ContainerTiles::signalHelpRequested);
    connect(&m_list, &ObjectList::signalClicked, this, &ContainerTiles::select);
    connect(&m_list, &ObjectList::signalCurrentObjectInfoUpdated, this, [this](const ObjectFullInfo& info) {
        enableActions();
        showPanel(info);
    });
    connect(m_panel, &InfoWidget::signalHelpRequested, this, &ContainerTiles::signalHelpRequested);
    connect(m_panel, &InfoWidget::signalProtectCertificates, this, &ContainerTiles::signalProtectCertificates);
}

bool ContainerTiles::isServiceLost() const
{
    return ::isServiceLost(ContainerPluginManager::instance()->connection());
}

void ContainerTiles::showError(const QString& text) const
{
    showPlainRequestError(m_main_window, ContainerPluginManager::instance()->connection(), text);
}

void ContainerTiles::showProductError(const QString& text) const
{
    showRequestError(m_main_window, ContainerPluginManager::instance()->connection(), text);
}

std::optional<uint32_t> ContainerTiles::current() const
{
    const ObjectWidget* tile = m_list.currentObject();
    return tile ? std::optional(tile->objectInfo().id) : std::nullopt;
}

void ContainerTiles::updateObjects()
{
    if (!std::exchange(m_announced, true))
        emit signalSelectObject(m_panel, m_actions.toolBar);
    QList<ObjectFullInfo> containers;
    QString error;
    if (ContainerPluginManager::instance()->getObjectList(interfaceLanguage(), containers, error) != Error::Success)
        return;
    const QScopedValueRollback updating(m_updating, true);
    m_list.updateObjects(m_type_name, containers);
}

bool ContainerTiles::showObjectInfo(uint32_t id)
{
    if (!find(id))
        return false;
    ContainerPluginManager& manager = *ContainerPluginManager::instance();
    if (!manager.connection() || !manager.connection()->isBusy()) {
        ObjectFullInfo info;
        QString error;
        const ErrorCode result = manager.getObjectInfo(interfaceLanguage(), id, info, error);
        if (result == Error::NotFound) {
            if (!m_updating) // else one that is about to go was selected when the one before it went
                showProductError(error);
            remove(id);
            return false;
        }
        if (ObjectWidget* tile = find(id); tile && result == Error::Success)
            tile->setObjectInfo(info);
    }
    if (id != current())
        return false;
    showPanel(m_list.currentObject()->objectInfo());
    enableActions();
    emit signalSelectObject(m_panel, m_actions.toolBar);
    return true;
}

void ContainerTiles::showPanel(const ObjectFullInfo& info)
{
    InfoWidgetData data;
    data.id = info.id;
    data.location = info.location;
    data.icon = sharpPicture(QStringLiteral(":/cont_plugin/container.png"));
    data.version = info.version;
    data.algorithm = info.algorithm;
    data.password = info.protection & ObjectFullInfo::ByPassword;
    data.certificate = info.protection & ObjectFullInfo::ByCertificates;
    data.description = info.description;
    data.creationDate = info.creationDate;
    m_panel->setObjectInfo(data);
}

bool ContainerTiles::add(const ObjectFullInfo& info)
{
    ObjectWidget* tile = m_list.addObject(m_type_name, info);
    if (tile)
        m_list.setCurrentObject(tile);
    return tile;
}

void ContainerTiles::select(uint32_t id)
{
    ObjectWidget* tile = find(id);
    if (!tile)
        return;
    const PausedUpdates paused(*this);
    m_list.setCurrentObject(tile);
    showObjectInfo(id);
}

void ContainerTiles::setState(uint32_t id, int state)
{
    if (ObjectWidget* tile = find(id))
        tile->setState(state);
    enableActions();
}

void ContainerTiles::enableActions()
{
    const ObjectWidget* tile = isServiceLost() ? nullptr : m_list.currentObject();
    m_actions.enableFor(tile ? tile->objectInfo().state : ObjectFullInfo::New);
}

void ContainerTiles::onObjectRemoved(QListWidgetItem* item)
{
    if (!m_list.currentObject())
        clearPanel();
    emit signalObjectRemoved(item);
}

void ContainerTiles::clearPanel()
{
    m_actions.disable();
    m_panel->clear();
}

void ContainerTiles::retranslate(bool may_create)
{
    m_actions.retranslate(may_create);
    m_panel->retranslateUi();
    m_panel->setDeviceTitle(tr("File"));
    m_type_name = tr("Cryptocontainer");
    m_list.setTypeName(m_type_name);
    if (const std::optional<uint32_t> id = current())
        showObjectInfo(*id);
}
