// EncryptSystemPartitionWizard.h
// Encrypts the partition from which Windows starts. The service prepares it here; the data are encrypted from the next
// start of the computer on, which asks for the password. One wizard serves again and again.
#pragma once

#include "plugins/disk/wizards/NewDiskWizard.h"

class WarningPage;
struct VolumeInfo;

namespace EncryptSystemPartitionWizard {

class ProtectPage;

class Wizard final : public NewDiskWizard {
    Q_OBJECT

public:
    explicit Wizard(QWidget* parent = nullptr, const std::function<void()>& restart_computer = restartComputer);

    bool start() override;
    void retranslateUi() override;

signals:
    void signalComplete(); // the wizard has closed, and the partition is in the service's list

protected:
    bool validateCurrentPage() override;

private:
    enum Page { FirstPage = 0, LabelPage = 1, ProtectionPage = 2, RandomDataPage = 3, InfoPage = 5, EncryptingPage = 6 };

    static void restartComputer();

    bool findSystemPartition(); // false after a message
    void take(const VolumeInfo& volume);
    bool encrypt();
    void finish();
    bool backToCause(ErrorCode code) override;

    const std::function<void()> m_restart_computer;
    WarningPage* m_first_page;
    ProtectPage* m_protection_page;
};

}
