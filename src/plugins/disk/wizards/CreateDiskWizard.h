// CreateDiskWizard.h
// Makes an encrypted disk of a partition or of a removable drive. One wizard serves again and again.
#pragma once

#include "plugins/disk/wizards/NewDiskWizard.h"

class CreateDiskWizardParams;
class CreateDiskWizardProtect;
class CreateDiskWizardWarning;

class CreateDiskWizard final : public NewDiskWizard {
    Q_OBJECT

public:
    explicit CreateDiskWizard(QWidget* parent = nullptr);

    bool start() override;
    void reset();
    void retranslateUi() override;

    // What the user has decided, and the new disk's number, after signalDiskCreated. Only once: the wizard forgets
    // the password with it.
    void takeDiskInfo(DiskCreateInfo& info, uint32_t& id);

signals:
    void signalDiskCreated(); // the wizard has closed, and its result is Accepted

protected:
    bool validateCurrentPage() override;

private:
    enum Page { ParamsPage, LabelPage, ProtectionPage, RandomDataPage, InfoPage, WarningPage, CreatingPage };

    bool loadVolumes();      // false after a message
    bool takeChosenVolume(); // false when the wizard cannot go on
    bool createDisk();
    bool backToCause(ErrorCode code) override;
    bool lookAgain() override; // the user chooses anew when the chosen volume has gone

    uint32_t m_id = 0;
    CreateDiskWizardParams* m_params_page;
    CreateDiskWizardProtect* m_protection_page;
    CreateDiskWizardWarning* m_warning_page;
};
