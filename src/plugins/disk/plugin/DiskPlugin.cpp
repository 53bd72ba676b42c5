#include "plugins/disk/plugin/DiskPlugin.h"

#include "gui/messages/MessageBox.h"
#include "gui/system/ApplicationProperties.h"
#include "objectwindows/properties/ObjectProperyDialog.h"
#include "objectwindows/tiles/ObjectWidget.h"
#include "plugins/disk/requests/DiskMountTexts.h"
#include "plugins/disk/requests/DiskPluginManager.h"
#include "plugins/disk/system/DecryptSystemPartitionWizard.h"
#include "plugins/disk/system/EncryptSystemPartitionWizard.h"
#include "plugins/disk/wizards/AddDiskWizard.h"
#include "plugins/disk/wizards/CreateDiskWizard.h"
#include "plugins/disk/wizards/CreateFlashWizard.h"
#include "plugins/disk/wizards/RemoveDiskWizard.h"

#include <QAction>
#include <QTimer>

namespace {

constexpr int own_control = 3; // of the service's control modes

int property_tabs()
{
    const int everywhere = ObjectProperyDialog::Information | ObjectProperyDialog::Protection;
    return applicationSpec() == OwnComputer ? everywhere : everywhere | ObjectProperyDialog::UserScripts;
}

}

DiskPlugin::DiskPlugin() : ObjectPlugin("disk_plugin", *DiskPluginManager::instance()) {}

void DiskPlugin::init(QObject* main_window, int language, ConnectionInterface* connection)
{
    m_actions = new DiskActions(this);
    makeParts(main_window, connection, m_actions,
              {.groups = {{ObjectFullInfo::Disk, m_actions->menu, m_actions->toolBar},
                          {ObjectFullInfo::SystemPartition, m_actions->systemMenu, m_actions->systemToolBar}},
               .picture = ":/disk_plugin/disk.png",
               .start_picture = ":/disk_plugin/start_icon.png",
               .mount_texts = disk_mount_texts,
               .property_tabs = property_tabs()});
    connect(m_actions->create, &QAction::triggered, this, &DiskPlugin::slotCreateDisk);
    connect(m_actions->createExtra, &QAction::triggered, this, &DiskPlugin::slotCreateFlash);
    connect(m_actions->add, &QAction::triggered, this, &DiskPlugin::slotAddDisk);
    connect(m_actions->encrypt, &QAction::triggered, this, &DiskPlugin::slotEncryptSystemPartition);
    connect(m_actions->decrypt, &QAction::triggered, this, &DiskPlugin::slotDecryptSystemPartition);
    loadTranslation(language);
}

void DiskPlugin::retranslate()
{
    setTitle(tr("Cryptodisk manager"));
    m_actions->retranslate(mayCreate());
    retranslateParts(tr("Cryptodisks"), tr("Cryptodisk"), tr("Device"));
}

void DiskPlugin::enablePlugin(bool enabled)
{
    ObjectPlugin::enablePlugin(enabled);
    if (enabled)
        QTimer::singleShot(0, this, &DiskPlugin::tellAboutInterruptedDisk); // when the main window is ready too
}

void DiskPlugin::tellAboutInterruptedDisk()
{
    if (!m_interrupted)
        return;
    const DiskAtWork disk = *std::exchange(m_interrupted, std::nullopt);
    tiles().updateObjects();
    const QList<ObjectWidget*> listed = tiles().tiles();
    const auto is_on_device = [&disk](const ObjectWidget* tile) { return tile->objectInfo().location == disk.device; };
    const auto has_header = [&disk] {
        ObjectFullInfo info;
        QString error;
        return DiskPluginManager::instance()->getDiskInfoByDeviceName(interfaceLanguage(), disk.device, info, error) == Error::Success;
    };
    const bool is_encrypted = !disk.device.isEmpty()
        && (std::any_of(listed.begin(), listed.end(), is_on_device) // the only way to know the system partition
            || has_header());
    showInformationBox(tiles().mainWindow(), messageBoxTitle(tr("Information")),
                       tr("The service was interrupted while it worked on %1.").arg(disk.name) + QStringLiteral("\n\n")
                           + (is_encrypted ? tr("The disk is encrypted.") : disk.state_if_not_encrypted),
                       QMessageBox::Ok);
}

void DiskPlugin::updateActionState(bool locked)
{
    m_actions->create->setEnabled(!locked && mayCreate());
    m_actions->createExtra->setEnabled(!locked && mayCreateExtra());
    m_actions->encrypt->setEnabled(!locked && mayCreate());
    m_actions->add->setEnabled(!locked);
}

void DiskPlugin::setPermissions(const Permissions& permissions, const ControlModeRecord& control_mode)
{
    ObjectPlugin::setPermissions(permissions, control_mode);
    m_has_own_control = control_mode.mode == own_control;
    updateActionState(false);
    m_actions->add->setEnabled(permissions.bits() != 0);
    m_actions->updateTips(mayCreate());
}

template <class Wizard> void DiskPlugin::showWizardThatOpens(Wizard& wizard)
{
    PausedUpdates paused(tiles());
    if (wizard.start() && wizard.exec() == QDialog::Accepted)
        paused.leaveToOthers(); // to the opening of the new disk
}

template <class Wizard, class... Object> void DiskPlugin::showWizard(Wizard& wizard, Object... object)
{
    const PausedUpdates paused(tiles());
    if (wizard.start(object...))
        wizard.exec();
}

void DiskPlugin::slotCreateDisk()
{
    if (!m_create_wizard) {
        m_create_wizard = keep(new CreateDiskWizard(tiles().mainWindow()));
        connect(m_create_wizard, &CreateDiskWizard::signalDiskCreated, this, &DiskPlugin::slotDiskCreated);
    }
    showWizardThatOpens(*m_create_wizard);
}

void DiskPlugin::slotDiskCreated()
{
    DiskCreateInfo creation;
    ObjectFullInfo info;
    m_create_wizard->takeDiskInfo(creation, info.id);
    info.type = ObjectFullInfo::Disk;
    info.location = creation.volumeName;
    addAndOpen(info, creation);
}

void DiskPlugin::slotCreateFlash()
{
    if (!m_flash_wizard)
        m_flash_wizard = keep(new CreateFlashWizard(tiles().mainWindow()));
    showWizard(*m_flash_wizard);
}

void DiskPlugin::slotAddDisk()
{
    if (!m_add_wizard) {
        m_add_wizard = keep(new AddDiskWizard(tiles().mainWindow()));
        connect(m_add_wizard, &AddDiskWizard::signalDiskAdded, this, &DiskPlugin::slotDiskAdded);
    }
    showWizardThatOpens(*m_add_wizard);
}

void DiskPlugin::slotDiskAdded()
{
    addAndOpen(m_add_wizard->diskInfo());
}

void DiskPlugin::slotEncryptSystemPartition()
{
    using EncryptSystemPartitionWizard::Wizard;
    if (!m_encrypt_wizard) {
        m_encrypt_wizard = keep(new Wizard(tiles().mainWindow()));
        connect(m_encrypt_wizard, &Wizard::signalComplete, &tiles(), &ObjectTiles::updateObjects);
    }
    showWizard(*m_encrypt_wizard);
}

void DiskPlugin::slotDecryptSystemPartition()
{
    using DecryptSystemPartitionWizard::Wizard;
    const std::optional<uint32_t> id = tiles().current();
    if (!id)
        return;
    if (!m_decrypt_wizard) {
        m_decrypt_wizard = keep(new Wizard(tiles().mainWindow()));
        connect(m_decrypt_wizard, &Wizard::signalComplete, &tiles(), &ObjectTiles::updateObjects);
    }
    showWizard(*m_decrypt_wizard, *id);
}

// The partition that Windows runs from is decrypted instead.
void DiskPlugin::removeObject(uint32_t id)
{
    const ObjectWidget* tile = tiles().find(id);
    if (tile && tile->objectInfo().type == ObjectFullInfo::SystemPartition)
        m_actions->decrypt->trigger();
    else
        ObjectPlugin::removeObject(id);
}

std::unique_ptr<RemoveObjectWizard> DiskPlugin::makeRemoveWizard()
{
    return std::make_unique<RemoveDiskWizard>(tiles().mainWindow());
}

void DiskPlugin::closeWizards()
{
    for (const NewDiskWizard* wizard : std::initializer_list<const NewDiskWizard*>{m_create_wizard, m_encrypt_wizard})
        if (wizard && wizard->isVisible())
            m_interrupted = wizard->diskAtWork();
    if (m_flash_wizard && m_flash_wizard->isVisible())
        m_interrupted = m_flash_wizard->diskAtWork();
    ObjectPlugin::closeWizards();
}
