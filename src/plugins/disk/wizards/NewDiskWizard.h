// NewDiskWizard.h
// What the wizards for a new encrypted disk and for the system partition have alike: what the user decides, the pages on
// which he names the disk and reads it all once more, and the words about how it went.
#pragma once

#include "objectwindows/wizards/NewObjectWizard.h"
#include "plugins/disk/requests/DiskCreateInfo.h"

#include <memory>
#include <optional>

class CreateDiskWizardInfo;
class CreateDiskWizardLabel;

class NewDiskWizard : public NewObjectWizard {
    Q_OBJECT

public:
    std::optional<DiskAtWork> diskAtWork() const;

protected:
    NewDiskWizard(const QString& help_topic, QWidget* parent);
    ~NewDiskWizard() override;

    void retranslateSteps(const QString& title); // see NewObjectWizard

    void takeVolume(const QString& device, const QString& name); // as the system and as the user call it
    bool takeLabel(bool keep_data); // false after a message
    bool takeProtection();          // and sums everything up; false after a message
    void forget();

    bool closesWithEscape() const override { return true; }
    QString successText() const override;
    QString stateAfter(const Failure& failure) const override;

    std::unique_ptr<DiskCreateInfo> m_info;
    CreateDiskWizardLabel* const m_label_page; // for the derived constructor to set, like the next
    CreateDiskWizardInfo* const m_info_page;
};
