// AddDiskWizard.h
// Puts an existing encrypted disk into the user's list: one from another computer, for example. One wizard serves
// again and again.
#pragma once

#include "objectwindows/wizards/TaskWizard.h"

class AddDiskPage;
class CreateDiskWizardParams;
struct ObjectFullInfo;

class AddDiskWizard final : public TaskWizard {
    Q_OBJECT

public:
    explicit AddDiskWizard(QWidget* parent = nullptr);

    // Before every showing. False after a message: the wizard is not to be shown then.
    bool start();
    void retranslateUi() override;

    const ObjectFullInfo& diskInfo() const; // of the disk that was added last

signals:
    void signalDiskAdded(); // the wizard has closed

protected:
    bool validateCurrentPage() override;

private:
    enum Page { PartitionPage, DiskPage };

    QString successText() const override { return {}; } // adding takes no time
    void correctAfter(const Failure&) override {}

    CreateDiskWizardParams* m_partition_page;
    AddDiskPage* m_disk_page;
};
