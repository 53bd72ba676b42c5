// RemoveObjectWizard.h
// Removes an encrypted disk or container: the user chooses how, then watches the service do it.
// Each kind of object derives a wizard with its texts. One serves for one removal;
// after Accepted the object is gone.
#pragma once

#include "common/system/SharedClass.h"
#include "objectwindows/wizards/RemoveObjectWizardPage.h"
#include "objectwindows/wizards/TaskWizard.h"

class SHARED_CLASS RemoveObjectWizard : public TaskWizard {
    Q_OBJECT

public:
    // `state` is an ObjectFullInfo::State, `name` the object's name or location in the list. False after a
    // message: the wizard is not to be shown then.
    bool setObject(uint32_t id, int state, const QString& name, int language);

    bool hasBegun() const { return m_has_begun; } // the object may have changed, even if it is still there

protected:
    struct Texts {
        QString title;
        QString method_page_title;
        QString progress_page_title;
        QString caption; // stands before the object's name
        QString remove_from_list;
        QString remove;
        QString destroy;
        QString removing; // the only step
        QString success;
        QString note = {}; // on who may remove and destroy
    };

    RemoveObjectWizard(ObjectManager& manager, const QString& help_topic, const QString& picture, QWidget* parent);

    void setTexts(const Texts& texts);

    RemoveObjectWizardPage::Method getRemoveMethod() const { return m_method_page->method(); }
    uint16_t getDestroyAlgorithm() const { return m_method_page->algorithm(); }

    // Sends the request of the chosen method: for all but RemoveFromList it starts a task. After a failure
    // `error` is for the user. NotFound means that the object is gone already, which is as good.
    virtual ErrorCode removeObject(uint32_t id, QString& error);

    void showEvent(QShowEvent* event) override;

private:
    enum Page { MethodPage = 0, RemovingPage = 1 };

    bool fillDestroyAlgorithms(int language);
    void slotRemoveObject();
    void slotPageChanged(int id);
    void startRemoval();
    QString successText() const override { return m_success_text; }
    QString stateAfter(const Failure& failure) const override;
    void correctAfter(const Failure&) override { restart(); } // the user may try again

    RemoveObjectWizardPage* m_method_page;
    QString m_success_text;
    QString m_step;
    QString m_name;
    uint32_t m_id = 0;
    bool m_has_begun = false;
};
