#include "plugins/container/plugin/ContPlugin.h"

#include "gui/system/ApplicationProperties.h"
#include "gui/text/PathText.h"
#include "objectwindows/plugin/ObjectMounting.h"
#include "objectwindows/properties/ObjectProperties.h"
#include "plugins/container/plugin/ContainerRelocation.h"
#include "plugins/container/requests/ContainerMountTexts.h"
#include "plugins/container/requests/ContainerPluginManager.h"
#include "plugins/container/wizards/AddContainerWizard.h"
#include "plugins/container/wizards/ContWizard.h"
#include "plugins/container/wizards/RemoveContainerWizard.h"

#include <QAction>
#include <QFileInfo>

namespace {

int property_tabs()
{
    const int everywhere = ObjectProperyDialog::Information | ObjectProperyDialog::Protection;
    return everywhere | (applicationSpec() == OwnComputer ? ObjectProperyDialog::Extra : ObjectProperyDialog::UserScripts);
}

}

ContPlugin::ContPlugin() : ObjectPlugin("cont_plugin", *ContainerPluginManager::instance()) {}

void ContPlugin::init(QObject* main_window, int language, ConnectionInterface* connection)
{
    m_actions = new ContainerActions(this);
    makeParts(main_window, connection, m_actions,
              {.groups = {{ObjectFullInfo::Container, m_actions->menu, m_actions->toolBar}},
               .picture = ":/cont_plugin/container.png",
               .start_picture = ":/cont_plugin/start_icon.png",
               .mount_texts = container_mount_texts,
               .property_tabs = property_tabs()});
    mounting().setRelocation([&tiles = tiles()](uint32_t id) { return ContainerRelocation(tiles).relocateContainer(id); });
    properties().setAutoMount([](uint32_t id, bool auto_mount, QString& error) {
        return ContainerPluginManager::instance()->setContainerAutoMount(id, auto_mount, error);
    });
    connect(m_actions->create, &QAction::triggered, this, &ContPlugin::slotCreateCont);
    connect(m_actions->add, &QAction::triggered, this, &ContPlugin::slotAddCont);
    loadTranslation(language);
}

ContWizard& ContPlugin::contWizard()
{
    if (!m_cont_wizard) {
        m_cont_wizard = keep(new ContWizard(tiles().mainWindow()));
        connect(m_cont_wizard, &ContWizard::signalContainerCreated, this, &ContPlugin::slotContainerCreated);
    }
    return *m_cont_wizard;
}

AddContainerWizard& ContPlugin::addContWizard()
{
    if (!m_add_cont_wizard) {
        m_add_cont_wizard = keep(new AddContainerWizard(tiles().mainWindow()));
        connect(m_add_cont_wizard, &AddContainerWizard::signalContainerAdded, this, &ContPlugin::slotContainerAdded);
    }
    return *m_add_cont_wizard;
}

std::unique_ptr<RemoveObjectWizard> ContPlugin::makeRemoveWizard()
{
    return std::make_unique<RemoveContainerWizard>(tiles().mainWindow());
}

void ContPlugin::closeWizards()
{
    if (m_cont_wizard)
        m_cont_wizard->reset();
    ObjectPlugin::closeWizards();
}

void ContPlugin::retranslate()
{
    setTitle(tr("Cryptocontainer manager"));
    m_actions->retranslate(mayCreate());
    retranslateParts(tr("Cryptocontainers"), tr("Cryptocontainer"), tr("File"));
}

void ContPlugin::updateActionState(bool locked)
{
    m_actions->create->setEnabled(!locked && mayCreate());
    m_actions->add->setEnabled(!locked);
}

void ContPlugin::setPermissions(const Permissions& permissions, const ControlModeRecord& control_mode)
{
    ObjectPlugin::setPermissions(permissions, control_mode);
    m_actions->create->setEnabled(mayCreate());
    m_actions->add->setEnabled(permissions.bits() != 0);
    m_actions->updateTips(mayCreate());
}

bool ContPlugin::addObjectFromFile(const QString& path)
{
    if (applicationSpec() == RemoteService || QFileInfo(path).suffix() != containerExtension())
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
    return tiles().add(info) && tiles().showObjectInfo(info.id);
}

void ContPlugin::slotCreateCont()
{
    PausedUpdates paused(tiles());
    if (!contWizard().start())
        return;
    tiles().mainWindow()->activateWindow();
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
    info.size = creation.size;
    addAndOpen(info, creation);
}

void ContPlugin::slotAddCont()
{
    PausedUpdates paused(tiles());
    addContWizard().prepare();
    if (m_add_cont_wizard->exec() == QDialog::Accepted)
        paused.leaveToOthers();
}

void ContPlugin::slotContainerAdded()
{
    ObjectFullInfo info;
    m_add_cont_wizard->getContainerInfo(info);
    addAndOpen(info);
}
