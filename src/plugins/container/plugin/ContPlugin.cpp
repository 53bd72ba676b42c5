#include "plugins/container/plugin/ContPlugin.h"

#include "gui/system/ApplicationProperties.h"
#include "gui/text/PathText.h"
#include "gui/windows/SharpScreens.h"
#include "objectwindows/tiles/ObjectWidget.h"
#include "objectwindows/tiles/StartPageWidget.h"
#include "plugins/container/plugin/ContainerMounting.h"
#include "plugins/container/plugin/ContainerProperties.h"
#include "plugins/container/plugin/ContainerTiles.h"
#include "plugins/container/requests/ContainerPluginManager.h"
#include "plugins/container/wizards/AddContainerWizard.h"
#include "plugins/container/wizards/ContWizard.h"
#include "plugins/container/wizards/RemoveContainerWizard.h"

#include <QAction>
#include <QFileInfo>
#include <QKeyEvent>
#include <QListWidgetItem>
#include <QToolBar>

namespace {

constexpr char plugin_name[] = "cont_plugin"; // of its texts and its help
const QString extension = QStringLiteral("ovk");

}

ContPlugin::ContPlugin() : VSKPluginInterface(plugin_name, "21.09.0")
{
}

void ContPlugin::init(QObject* main_window, int language, ConnectionInterface* connection)
{
    setConnection(connection);
    auto* window = qobject_cast<QWidget*>(main_window);
    m_tiles = new ContainerTiles(this, window);
    m_mounting = new ContainerMounting(*m_tiles, this);
    m_properties = new ContainerProperties(*m_tiles, this);
    m_start_button = new StartPageWidget(sharpPicture(QStringLiteral(":/cont_plugin/start_icon.png")), this);
    connectActions();
    connectParts(main_window);
    connectToMainWindow(main_window);
    loadTranslation(language);
}

void ContPlugin::connectActions()
{
    const ContainerActions& actions = m_tiles->actions();
    connect(actions.create, &QAction::triggered, this, &ContPlugin::slotCreateCont);
    connect(actions.add, &QAction::triggered, this, &ContPlugin::slotAddCont);
    connect(actions.remove, &QAction::triggered, this, &ContPlugin::slotRemoveCont);
    connect(actions.open, &QAction::triggered, this, &ContPlugin::slotOpenCont);
    connect(actions.close, &QAction::triggered, this, &ContPlugin::slotCloseCont);
    connect(actions.properties, &QAction::triggered, m_properties, &ContainerProperties::slotOpenPropertyDialog);
}

void ContPlugin::connectParts(QObject* main_window)
{
    connect(m_tiles, &ContainerTiles::signalAddItem, this, &ContPlugin::signalAddItem);
    connect(m_tiles, &ContainerTiles::signalObjectRemoved, this, &ContPlugin::signalObjectRemoved);
    connect(m_tiles, &ContainerTiles::signalSelectObject, this, &ContPlugin::signalSelectObject);
    connect(m_tiles, &ContainerTiles::signalStartUpdateTimer, this, &ContPlugin::signalStartUpdateTimer);
    connect(m_tiles, &ContainerTiles::signalStopUpdateTimer, this, &ContPlugin::signalStopUpdateTimer);
    connect(m_tiles, &ContainerTiles::signalProtectCertificates, m_properties, &ContainerProperties::slotProtectCertificates);
    connect(&m_tiles->list(), &ObjectList::signalDoubleClicked, m_mounting, &ContainerMounting::slotDoubleClickObject);
    connect(&m_tiles->list(), &ObjectList::signalKeyDelete, this, &ContPlugin::slotKeyDelete);

    connect(m_mounting, &ContainerMounting::signalFinishClosingObjectsOperation, this,
            &ContPlugin::signalFinishClosingObjectsOperation);
    connect(m_mounting, SIGNAL(signalActivateRedButton()), main_window, SLOT(slotActivateRedButton()));

    connect(m_start_button, &StartPageWidget::signalClicked, this, &ContPlugin::startButtonPressed);

    connect(m_tiles, &ContainerTiles::signalHelpRequested, this, &ContPlugin::signalHelpRequested);
    connect(m_mounting, &ContainerMounting::signalHelpRequested, this, &ContPlugin::signalHelpRequested);
}

ContWizard& ContPlugin::contWizard()
{
    if (!m_cont_wizard) {
        m_cont_wizard = new ContWizard(extension, m_tiles->mainWindow());
        connect(m_cont_wizard, &ContWizard::signalContainerCreated, this, &ContPlugin::slotContainerCreated);
        connect(m_cont_wizard, &ContWizard::signalHelpRequested, this, &ContPlugin::signalHelpRequested);
    }
    return *m_cont_wizard;
}

AddContainerWizard& ContPlugin::addContWizard()
{
    if (!m_add_cont_wizard) {
        m_add_cont_wizard = new AddContainerWizard(extension, m_tiles->mainWindow());
        connect(m_add_cont_wizard, &AddContainerWizard::signalContainerAdded, this, &ContPlugin::slotContainerAdded);
        connect(m_add_cont_wizard, &AddContainerWizard::signalHelpRequested, this, &ContPlugin::signalHelpRequested);
    }
    return *m_add_cont_wizard;
}

// By name: the plug-in knows no more of the main window.
void ContPlugin::connectToMainWindow(QObject* main_window)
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

void ContPlugin::retranslate()
{
    setTitle(tr("Cryptocontainer manager"));
    m_start_button->setText(tr("Cryptocontainers"));
    if (m_cont_wizard)
        m_cont_wizard->retranslateUi();
    if (m_add_cont_wizard)
        m_add_cont_wizard->retranslateUi();
    m_mounting->retranslateUi();
    m_properties->retranslateUi();
    m_tiles->retranslate(mayCreate());
}

void ContPlugin::setConnection(ConnectionInterface* connection)
{
    ContainerPluginManager::instance()->setConnection(connection);
}

void ContPlugin::enablePlugin(bool enabled)
{
    updateActionState(!enabled);
    m_tiles->actions().toolBar->setEnabled(enabled);
    m_start_button->setEnabled(enabled);
    if (enabled)
        return;
    deactivate();
    if (m_add_cont_wizard)
        m_add_cont_wizard->close();
    if (m_cont_wizard) {
        m_cont_wizard->reset();
        m_cont_wizard->close();
    }
}

void ContPlugin::updateActionState(bool locked)
{
    m_tiles->actions().create->setEnabled(!locked && mayCreate());
    m_tiles->actions().add->setEnabled(!locked);
}

void ContPlugin::setPermissions(const Permissions& permissions, const ControlModeRecord&)
{
    m_permissions = permissions;
    const bool may_do_anything = permissions.bits() != 0;
    m_tiles->actions().create->setEnabled(mayCreate());
    m_tiles->actions().add->setEnabled(may_do_anything);
    m_start_button->setEnabled(may_do_anything);
    m_tiles->actions().updateTips(mayCreate());
}

void ContPlugin::deactivate()
{
    m_mounting->stop();
    m_tiles->clearPanel();
    m_tiles->actions().toolBar->hide();
}

void ContPlugin::updateObjects()
{
    m_tiles->updateObjects();
}

void ContPlugin::clearObjects()
{
    m_tiles->list().clear();
}

void ContPlugin::fillObjectList(Selection selection, ObjectList* target)
{
    const ObjectList& list = m_tiles->list();
    QList<ObjectWidget*> chosen = list.tiles();
    if (selection == Selection::Closed)
        list.getClosedObjects(chosen);
    else if (selection == Selection::Opened)
        list.getOpenedObjects(chosen);
    target->copyTiles(list, chosen);
}

ObjectWidget* ContPlugin::findObject(int id, int kind)
{
    return kind == ObjectFullInfo::Container ? m_tiles->find(uint32_t(id)) : nullptr;
}

QAction* ContPlugin::actionCreate()
{
    return m_tiles->actions().create;
}

QAction* ContPlugin::actionAdd()
{
    return m_tiles->actions().add;
}

QWidget* ContPlugin::startPageButton()
{
    m_start_button->setEnabled(true);
    return m_start_button;
}

void ContPlugin::openObject(ObjectTask* task)
{
    m_mounting->openObject(*task);
}

bool ContPlugin::closeAllObjects()
{
    return m_mounting->closeAllObjects();
}

bool ContPlugin::addObjectFromFile(const QString& path)
{
    if (applicationSpec() == RemoteService || QFileInfo(path).suffix() != extension)
        return false;
    ContainerPluginManager& manager = *ContainerPluginManager::instance();
    QStringList letters;
    QString error;
    if (manager.fillLettersList(letters, error) != Error::Success)
        return false;
    const char letter = letters.value(0).isEmpty() ? '\0' : letters[0][0].toLatin1();
    QString windows_path = path;
    toBackslashPath(windows_path);
    ObjectFullInfo info;
    if (manager.addContainer(letter, windows_path, info.id, true, error) != Error::Success)
        return false;
    return m_tiles->add(info) && m_tiles->showObjectInfo(info.id);
}

void ContPlugin::slotCreateCont()
{
    PausedUpdates paused(*m_tiles);
    if (!contWizard().start())
        return;
    m_tiles->mainWindow()->activateWindow();
    if (m_cont_wizard->exec() == QDialog::Accepted)
        paused.leaveToOthers(); // to the opening of the new container
}

void ContPlugin::slotContainerCreated()
{
    CreateContainerInfo creation;
    ObjectFullInfo info;
    m_cont_wizard->takeCreateInfo(creation, info.id);
    info.type = ObjectFullInfo::Container;
    info.location = creation.path;
    info.label = creation.label;
    info.description = creation.description;
    info.size = creation.size;
    info.letter = creation.letter;
    info.cipherId = creation.algorithm;
    info.protection = (creation.password.isEmpty() ? 0 : ObjectFullInfo::ByPassword)
                    | (creation.certificates.empty() ? 0 : ObjectFullInfo::ByCertificates);
    addAndOpen(info, creation.password);
}

void ContPlugin::slotAddCont()
{
    PausedUpdates paused(*m_tiles);
    addContWizard().prepare();
    if (m_add_cont_wizard->exec() == QDialog::Accepted)
        paused.leaveToOthers();
}

void ContPlugin::slotContainerAdded()
{
    ObjectFullInfo info;
    m_add_cont_wizard->getContainerInfo(info);
    addAndOpen(info, {});
}

void ContPlugin::addAndOpen(const ObjectFullInfo& info, const QString& password)
{
    if (m_tiles->add(info))
        m_mounting->openContainer(info.id, password);
    else
        emit signalStartUpdateTimer();
}

void ContPlugin::slotOpenCont()
{
    if (const std::optional<uint32_t> id = m_tiles->current())
        m_mounting->openContainer(*id);
}

void ContPlugin::slotCloseCont()
{
    if (const std::optional<uint32_t> id = m_tiles->current())
        m_mounting->closeContainer(*id);
}

void ContPlugin::slotRemoveCont()
{
    if (const std::optional<uint32_t> id = m_tiles->current())
        slotKeyDelete(*id);
}

void ContPlugin::slotKeyDelete(uint32_t id)
{
    const ObjectWidget* tile = m_tiles->find(id);
    if (!tile)
        return;
    const PausedUpdates paused(*m_tiles);
    const ObjectFullInfo info = tile->objectInfo();
    RemoveContainerWizard wizard(m_tiles->mainWindow());
    connect(&wizard, &RemoveObjectWizard::signalHelpRequested, this, &ContPlugin::signalHelpRequested);
    if (wizard.setObject(id, info.state, info.location, interfaceLanguage()) && wizard.exec() == QDialog::Accepted)
        m_tiles->remove(id);
}

void ContPlugin::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_F1)
        emit signalHelpRequested(QLatin1String(plugin_name));
}
