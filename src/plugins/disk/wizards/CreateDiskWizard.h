// CreateDiskWizard.h
// Makes an encrypted disk of a partition or of a removable drive. One wizard serves again and again.
#pragma once

#include "objectwindows/wizards/NewObjectWizard.h"

#include <memory>

class CreateDiskWizardInfo;
class CreateDiskWizardLabel;
class CreateDiskWizardParams;
class CreateDiskWizardProtect;
class CreateDiskWizardWarning;
struct DiskCreateInfo;

class CreateDiskWizard final : public NewObjectWizard {
    Q_OBJECT

public:
    explicit CreateDiskWizard(QWidget* parent = nullptr);
    ~CreateDiskWizard() override;

    // Before every showing. False after a message: the wizard is not to be shown then.
    bool start();
    void reset();
    void retranslateUi();

    // What the user has decided, and the new disk's number, after signalDiskCreated. Only once: the wizard forgets
    // the password with it.
    void takeDiskInfo(DiskCreateInfo& info, uint32_t& id);

    // While the service works on it; empty otherwise. `state` is what becomes of the disk when the service cannot end that.
    QString diskAtWork(QString& device, QString& state) const;

signals:
    void signalDiskCreated(); // the wizard has closed, and its result is Accepted

protected:
    bool validateCurrentPage() override;

private:
    enum Page { ParamsPage, LabelPage, ProtectionPage, RandomDataPage, InfoPage, WarningPage, CreatingPage };

    bool takeVolume(); // false when the wizard cannot go on
    bool takeLabel();
    bool createDisk();
    QString successText() const override;
    QString stateAfterFailure() const override;
    void correctAfter(ErrorCode code) override;
    void forget();

    std::unique_ptr<DiskCreateInfo> m_info;
    uint32_t m_id = 0;
    CreateDiskWizardParams* m_params_page;
    CreateDiskWizardLabel* m_label_page;
    CreateDiskWizardProtect* m_protection_page;
    CreateDiskWizardInfo* m_info_page;
    CreateDiskWizardWarning* m_warning_page;
};
