// EncryptSystemPartitionWizard.h
// Encrypts the partition from which Windows starts. The service prepares it here; the data are encrypted from the next
// start of the computer on, which asks for the password. One wizard serves again and again.
#pragma once

#include "objectwindows/wizards/NewObjectWizard.h"

#include <memory>

class CreateDiskWizardInfo;
class CreateDiskWizardLabel;
class WarningPage;
struct DiskCreateInfo;
struct VolumeInfo;

namespace EncryptSystemPartitionWizard {

class ProtectPage;

class Wizard final : public NewObjectWizard {
    Q_OBJECT

public:
    explicit Wizard(QWidget* parent = nullptr, const std::function<void()>& restart_computer = restartComputer);
    ~Wizard() override;

    // Before every showing. False after a message: the wizard is not to be shown then.
    bool start();
    void retranslateUi();

signals:
    void signalComplete(); // the wizard has closed, and the partition is in the service's list

protected:
    bool validateCurrentPage() override;

private:
    enum Page { FirstPage = 0, LabelPage = 1, ProtectionPage = 2, RandomDataPage = 3, InfoPage = 5, EncryptingPage = 6 };

    static void restartComputer();

    bool findSystemPartition(); // false after a message
    void take(const VolumeInfo& volume);
    bool takeLabel();
    bool encrypt();
    void finish();
    QString successText() const override;
    void correctAfter(ErrorCode code) override;
    void forget();

    const std::function<void()> m_restart_computer;
    std::unique_ptr<DiskCreateInfo> m_info;
    WarningPage* m_first_page;
    CreateDiskWizardLabel* m_label_page;
    ProtectPage* m_protection_page;
    CreateDiskWizardInfo* m_info_page;
};

}
