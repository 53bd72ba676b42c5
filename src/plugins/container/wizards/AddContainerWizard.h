// AddContainerWizard.h
// Puts an existing container file into the user's list. One wizard serves again and again.
#pragma once

#include "objectwindows/wizards/ObjectWizard.h"

class AddContainerPage;
struct ObjectFullInfo;

class AddContainerWizard final : public ObjectWizard {
    Q_OBJECT

public:
    explicit AddContainerWizard(QWidget* parent);

    // Before every showing. False after a message that there are no drive letters; it can be shown all the same.
    bool prepare();
    void retranslateUi() override;

    void getContainerInfo(ObjectFullInfo& info) const; // of the container that was added last

signals:
    void signalContainerAdded(); // the wizard has closed

private:
    AddContainerPage* m_page;
};
