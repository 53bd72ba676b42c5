// CreateDiskWizardProtect.h
// The protection page of encrypted disks, in the wizard of new disks and in that of drives with their own opener.
#pragma once

#include "objectwindows/wizards/ProtectionPage.h"

class CreateDiskWizardProtect final : public ProtectionPage {
    Q_OBJECT

public:
    explicit CreateDiskWizardProtect(ObjectManager& manager, QWidget* parent = nullptr);

    void retranslate();
};
