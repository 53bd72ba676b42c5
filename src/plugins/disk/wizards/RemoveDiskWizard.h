// RemoveDiskWizard.h
// Removes an encrypted disk: from the list only, with its key, or with everything that was on it.
#pragma once

#include "objectwindows/wizards/RemoveObjectWizard.h"

class RemoveDiskWizard final : public RemoveObjectWizard {
    Q_OBJECT

public:
    explicit RemoveDiskWizard(QWidget* parent);
};
