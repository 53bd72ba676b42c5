// DiskPlugin.h
// The plug-in for encrypted disks and for the encrypted system partition, as the main window loads it.
#pragma once

#include "objectwindows/plugin/ObjectPlugin.h"

#ifndef Q_MOC_RUN // it cannot read it
#include "plugins/disk/plugin/DiskActions.h"
#include "plugins/disk/wizards/NewDiskWizard.h"
#endif

#include <QPointer>

class AddDiskWizard;
class CreateDiskWizard;
class CreateFlashWizard;
namespace EncryptSystemPartitionWizard {
class Wizard;
}
namespace DecryptSystemPartitionWizard {
class Wizard;
}

class DiskPlugin final : public ObjectPlugin {
    Q_OBJECT
    Q_PLUGIN_METADATA(IID "com.korrin.VSKPlugin.Interface/1.3")

public:
    DiskPlugin();

    void init(QObject* main_window, int language, ConnectionInterface* connection) override;
    void retranslate() override;
    void enablePlugin(bool enabled) override;
    void updateActionState(bool locked) override;
    void setPermissions(const Permissions& permissions, const ControlModeRecord& control_mode) override;

    bool addObjectFromFile(const QString&) override { return false; } // no file is a disk

    QAction* actionCreate() override { return m_actions->create; }
    QAction* actionCreateExtra() override { return m_actions->createExtra; }
    QAction* actionAdd() override { return m_actions->add; }
    QAction* actionEncrypt() override { return m_actions->encrypt; }

private:
    bool mayCreate() const { return mayDo(Permissions::CreateDisks); }
    bool mayCreateExtra() const { return mayCreate() && m_has_own_control; }

    void slotCreateDisk();
    void slotDiskCreated();
    void slotCreateFlash();
    void slotAddDisk();
    void slotDiskAdded();
    void slotEncryptSystemPartition();
    void slotDecryptSystemPartition();

    // Shows a wizard until it is closed. The tiles rest meanwhile.
    template <class Wizard, class... Object> void showWizard(Wizard& wizard, Object... object);
    // The same, but after Accepted a new disk opens, and then the tiles go on.
    template <class Wizard> void showWizardThatOpens(Wizard& wizard);

    void tellAboutInterruptedDisk();

    void removeObject(uint32_t id) override;
    std::unique_ptr<RemoveObjectWizard> makeRemoveWizard() override;
    void closeWizards() override;

    DiskActions* m_actions = nullptr; // from `init` on
    bool m_has_own_control = true; // the service is not managed by others
    std::optional<DiskAtWork> m_interrupted; // by the loss of the service
    // The main window's, made when the user first wants them, which keeps the program's start short.
    QPointer<CreateDiskWizard> m_create_wizard;
    QPointer<CreateFlashWizard> m_flash_wizard;
    QPointer<AddDiskWizard> m_add_wizard;
    QPointer<EncryptSystemPartitionWizard::Wizard> m_encrypt_wizard;
    QPointer<DecryptSystemPartitionWizard::Wizard> m_decrypt_wizard;
};
