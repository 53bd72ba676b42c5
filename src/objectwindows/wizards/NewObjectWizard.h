// NewObjectWizard.h
// Makes a new encrypted object: the user says what it shall be and how it is protected, then watches the service make
// it. Each kind of object derives a wizard with pages of its own before and after those that all have.
#pragma once

#include "common/system/SharedClass.h"
#include "objectwindows/wizards/TaskWizard.h"

class KeyPage;
class RandomPage;
struct NewObjectInfo;

class SHARED_CLASS NewObjectWizard : public TaskWizard {
    Q_OBJECT

public:
    // Before every showing. False after a message: the wizard is not to be shown then.
    virtual bool start() = 0;

signals:
    void signalNotPermitted(); // the user may not make such objects

protected:
    NewObjectWizard(ObjectManager& manager, const QString& help_topic, const QString& picture, QWidget* parent);

    // In the order of the pages: the protection, then the random data for the key where the edition's users make them
    // themselves, and after the derived wizard's last page the progress. What stands before the progress creates.
    void setProtectionPages(int protection_id, KeyPage* page, int random_id);
    void setProgressPage(int id);

    // The title counts the pages: "%1" becomes the step.
    void retranslateSteps(const QString& title);
    void setRandomPageText(const QString& sub_title);

    // From the pages above. False after a message, with the page shown where the user can correct it.
    bool collectProtection(NewObjectInfo& info);

    // True when the service has taken the order. Otherwise the user begins again after a message.
    bool create(const Order& order, const QStringList& steps, const QString& notice = {});
    bool isCreating() const; // the last page is shown, and the service has not told the end

    // After a failure of the task. False: the user can mend nothing here, and the wizard closes.
    virtual bool backToCause(ErrorCode code);
    virtual bool lookAgain() { return true; } // at what the task had begun to change before it failed

    void backToProtection();
    void endRun() override; // and empties the fields for secrets
    void goOn(); // as a click on the button that leads further, if there is one

    virtual bool closesWithEscape() const { return false; }

    void keyPressEvent(QKeyEvent* event) override;

private:
    void correctAfter(const Failure& failure) final;

    KeyPage* m_protection_page = nullptr;
    RandomPage* m_random_page = nullptr; // may be missing
};
