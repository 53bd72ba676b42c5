// CreateDiskWizardProtect.h
// The protection page of encrypted disks, in the wizard of new disks and in that of drives with their own opener.
#pragma once

#include "common/system/SharedClass.h"
#include "objectwindows/wizards/ProtectionPage.h"

class SHARED_CLASS CreateDiskWizardProtect final : public ProtectionPage {
    Q_OBJECT

public:
    explicit CreateDiskWizardProtect(ObjectManager& manager, QWidget* parent = nullptr);

    void retranslate();
    void setNextEnabled(bool enabled); // and the wizard's Create button, its first custom one

private slots:
    void slotNextPage();

private:
    void allowToGoOn(bool allowed) override { setNextEnabled(allowed); }
};
