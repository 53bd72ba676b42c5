// RemoveContainerWizard.h
// Removes a container: from the list only, with its file, or with everything that was in it.
#pragma once

#include "objectwindows/wizards/RemoveObjectWizard.h"

class RemoveContainerWizard final : public RemoveObjectWizard {
    Q_OBJECT

public:
    explicit RemoveContainerWizard(QWidget* parent);
};
