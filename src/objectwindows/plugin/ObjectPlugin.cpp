#include "objectwindows/plugin/ObjectPlugin.h"

#include "client/objects/ObjectManager.h"
#include "gui/system/ApplicationProperties.h"
#include "gui/windows/SharpScreens.h"
#include "objectwindows/plugin/ObjectMounting.h"
#include "objectwindows/properties/ObjectProperties.h"
#include "objectwindows/tiles/ObjectActions.h"
#include "objectwindows/tiles/ObjectWidget.h"
#include "objectwindows/tiles/StartPageWidget.h"
#include "objectwindows/wizards/NewObjectInfo.h"
#include "objectwindows/wizards/RemoveObjectWizard.h"

#include <QAction>
#include <QKeyEvent>
#include <QListWidgetItem>
#include <QToolBar>

namespace {

// Before it is destroyed: few people know their disks by the names that Windows gives them.
QString full_name(const ObjectFullInfo& info)
{
    const QString letter = info.letter ? QLatin1Char(info.letter) + QStringLiteral(": ") : QString();
    const QString name = (letter + info.label).trimmed();
    return info.type == ObjectFullInfo::Container || name.isEmpty() ? info.location
                                                                    : QStringLiteral("%1 (%2)").arg(name, info.location);
}

}

ObjectPlugin::ObjectPlugin(const char* name, ObjectManager& requests)
    : VSKPluginInterface(name, PLUGIN_VERSION), m_requests(requests), m_help_topic(QLatin1String(name))
{
}

void ObjectPlugin::makeParts(QObject* main_window, ConnectionInterface* connection, ObjectActions* actions, const Look& look)
{
    setConnection(connection);
    m_actions = actions;
    m_tiles = new ObjectTiles(m_requests, actions, look.groups, QLatin1String(look.picture), this,
                              qobject_cast<QWidget*>(main_window));
    m_mounting = new ObjectMounting(*m_tiles, look.mount_texts, this);
    m_properties = new ObjectProperties(*m_tiles, look.property_tabs, this);
    m_start_button = new StartPageWidget(sharpPicture(QLatin1String(look.start_picture)), this);
    connectActions();
    connectParts(main_window);
    connectToMainWindow(main_window);
}

void ObjectPlugin::connectActions()
{
    const auto when_triggered = [this](QAction* action, const std::function<void(uint32_t id)>& act) {
        connect(action, &QAction::triggered, this, [this, act] {
            if (const std::optional<uint32_t> id = m_tiles->current())
                act(*id);
        });
    };
    when_triggered(m_actions->open, [this](uint32_t id) { m_mounting->open(id); });
    when_triggered(m_actions->close, [this](uint32_t id) { m_mounting->close(id); });
    when_triggered(m_actions->remove, [this](uint32_t id) { removeObject(id); });
    connect(m_actions->properties, &QAction::triggered, m_properties, &ObjectProperties::slotOpenPropertyDialog);
}

void ObjectPlugin::connectParts(QObject* main_window)
{
    connect(m_tiles, &ObjectTiles::signalAddItem, this, &ObjectPlugin::signalAddItem);
    connect(m_tiles, &ObjectTiles::signalObjectRemoved, this, &ObjectPlugin::signalObjectRemoved);
    connect(m_tiles, &ObjectTiles::signalSelectObject, this, &ObjectPlugin::signalSelectObject);
    connect(m_tiles, &ObjectTiles::signalStartUpdateTimer, this, &ObjectPlugin::signalStartUpdateTimer);
    connect(m_tiles, &ObjectTiles::signalStopUpdateTimer, this, &ObjectPlugin::signalStopUpdateTimer);
    connect(m_tiles, &ObjectTiles::signalProtectCertificates, m_properties, &ObjectProperties::slotProtectCertificates);
    connect(m_tiles, &ObjectTiles::signalDoubleClicked, m_mounting, &ObjectMounting::slotDoubleClickObject);
    connect(m_tiles, &ObjectTiles::signalKeyDelete, this, &ObjectPlugin::removeObject);

    connect(m_mounting, &ObjectMounting::signalFinishClosingObjectsOperation, this,
            &ObjectPlugin::signalFinishClosingObjectsOperation);
    connect(m_mounting, SIGNAL(signalActivateRedButton()), main_window, SLOT(slotActivateRedButton()));

    connect(m_start_button, &StartPageWidget::signalClicked, this, &ObjectPlugin::startButtonPressed);

    connect(m_tiles, &ObjectTiles::signalHelpRequested, this, &ObjectPlugin::signalHelpRequested);
    connect(m_mounting, &ObjectMounting::signalHelpRequested, this, &ObjectPlugin::signalHelpRequested);
}

// By name: the plug-in knows no more of the main window.
void ObjectPlugin::connectToMainWindow(QObject* main_window)
{
    const struct {
        const char* signal;
        const char* slot;
    } connections[] = {
        {SIGNAL(startButtonPressed()), SLOT(showObjectList())},
        {SIGNAL(signalAddItem(QListWidgetItem*,QWidget*)), SLOT(slotAddItem(QListWidgetItem*,QWidget*))},
        {SIGNAL(signalSelectObject(QWidget*,QToolBar*)), SLOT(slotSelectObject(QWidget*,QToolBar*))},
        {SIGNAL(signalObjectRemoved(QListWidgetItem*)), SLOT(slotDeleteItem(QListWidgetItem*))},
        {SIGNAL(signalSelectFirstItem()), SLOT(slotSelectFirstItem())},
        {SIGNAL(signalFinishClosingObjectsOperation(bool,QString)), SLOT(slotFinishClosingObjectsOperation(bool,QString))},
        {SIGNAL(signalStartUpdateTimer()), SLOT(slotStartUpdateTimer())},
        {SIGNAL(signalStopUpdateTimer()), SLOT(slotStopUpdateTimer())},
        {SIGNAL(signalHelpRequested(QString)), SLOT(slotShowHelp(QString))},
    };
    for (const auto& [signal, slot] : connections)
        connect(this, signal, main_window, slot);
}

void ObjectPlugin::retranslateParts(const QString& start_button, const QString& type_name, const QString& location_title)
{
    for (const QPointer<ObjectWizard>& wizard : qAsConst(m_wizards))
        if (wizard)
            wizard->retranslateUi();
    m_start_button->setText(start_button);
    m_mounting->retranslateUi();
    m_properties->retranslateUi();
    m_tiles->retranslate(type_name, location_title);
}

void ObjectPlugin::keepWizard(ObjectWizard* wizard)
{
    connect(wizard, &ObjectWizard::signalHelpRequested, this, &ObjectPlugin::signalHelpRequested);
    m_wizards += wizard;
}

void ObjectPlugin::closeWizards()
{
    for (const QPointer<ObjectWizard>& wizard : qAsConst(m_wizards))
        if (wizard)
            wizard->close();
}

void ObjectPlugin::setConnection(ConnectionInterface* connection)
{
    m_requests.setConnection(connection);
}

void ObjectPlugin::enablePlugin(bool enabled)
{
    updateActionState(!enabled);
    m_actions->toolBar->setEnabled(enabled);
    m_start_button->setEnabled(enabled);
    if (enabled)
        return;
    deactivate();
    closeWizards();
}

void ObjectPlugin::setPermissions(const Permissions& permissions, const ControlModeRecord&)
{
    m_permissions = permissions;
    m_start_button->setEnabled(permissions.bits() != 0);
}

void ObjectPlugin::deactivate()
{
    m_mounting->stop();
    m_tiles->clearPanel();
    m_actions->toolBar->hide();
}

void ObjectPlugin::updateObjects()
{
    m_tiles->updateObjects();
}

void ObjectPlugin::clearObjects()
{
    m_tiles->list().clear();
}

void ObjectPlugin::fillObjectList(Selection selection, ObjectList* target)
{
    const ObjectList& list = m_tiles->list();
    QList<ObjectWidget*> chosen = m_tiles->tiles();
    if (selection == Selection::Closed)
        list.getClosedObjects(chosen);
    else if (selection == Selection::Opened)
        list.getOpenedObjects(chosen);
    target->copyTiles(list, chosen);
}

ObjectWidget* ObjectPlugin::findObject(int id, int kind)
{
    return m_tiles->hasType(kind) ? m_tiles->find(uint32_t(id)) : nullptr;
}

QWidget* ObjectPlugin::startPageButton()
{
    m_start_button->setEnabled(true);
    return m_start_button;
}

void ObjectPlugin::openObject(ObjectTask* task)
{
    m_mounting->openObject(*task);
}

bool ObjectPlugin::closeAllObjects()
{
    return m_mounting->closeAllObjects();
}

void ObjectPlugin::addAndOpen(const ObjectFullInfo& info, const QString& password)
{
    if (m_tiles->add(info))
        m_mounting->open(info.id, password);
    else
        emit signalStartUpdateTimer();
}

void ObjectPlugin::addAndOpen(ObjectFullInfo info, const NewObjectInfo& decided)
{
    info.label = decided.label;
    info.description = decided.description;
    info.letter = decided.letter;
    info.cipherId = decided.algorithm;
    info.protection = (decided.password.isEmpty() ? 0 : ObjectFullInfo::ByPassword)
                    | (decided.certificates.empty() ? 0 : ObjectFullInfo::ByCertificates);
    addAndOpen(info, decided.password);
}

void ObjectPlugin::removeObject(uint32_t id)
{
    const ObjectWidget* tile = m_tiles->find(id);
    if (!tile)
        return;
    const PausedUpdates paused(*m_tiles);
    const ObjectFullInfo info = tile->objectInfo();
    const std::unique_ptr<RemoveObjectWizard> wizard = makeRemoveWizard();
    connect(wizard.get(), &TaskWizard::signalHelpRequested, this, &ObjectPlugin::signalHelpRequested);
    if (wizard->setObject(id, info.state, full_name(info), interfaceLanguage()) && wizard->exec() == QDialog::Accepted)
        m_tiles->remove(id);
    else if (wizard->hasBegun() && !m_tiles->isServiceLost())
        m_tiles->updateObjects();
}

void ObjectPlugin::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_F1)
        emit signalHelpRequested(m_help_topic);
}
