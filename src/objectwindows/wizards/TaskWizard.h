// TaskWizard.h
// A wizard whose last page shows how far the service is with what the user has ordered. It asks once a second, and
// ends, cancels or goes back to the user's entries as the service's task does. What can only be offered after a longer
// look of the service at the computer is fetched by a first task, before the pages can be used.
#pragma once

#include "client/objects/ObjectManager.h"
#include "common/system/SharedClass.h"
#include "objectwindows/wizards/ObjectWizard.h"

#include <QTimer>

#include <functional>

class AddComponentDialog;
class ProgressPage;

class SHARED_CLASS TaskWizard : public ObjectWizard {
    Q_OBJECT

public:
    void retranslateUi() override; // of the buttons and the last page

    // Every way to close the window leads to one of these.
    void accept() override;
    void reject() override; // cancels a running task; refused until the service has told how it stands

protected:
    TaskWizard(ObjectManager& manager, const QString& help_topic, const QString& picture, QWidget* parent);
    ~TaskWizard() override;

    ObjectManager& requests() const { return m_manager; }
    ProgressPage& progressPage() const { return *m_progress_page; } // for the derived constructor to set as the last
    bool isAtWork() const { return m_polling.isActive(); }

    // A request that starts a task of the service. Busy, with a text for the user, while another window's task runs.
    using Order = std::function<ErrorCode(QString& error)>;
    ErrorCode startTask(const Order& order, QString& error);

    // Starts the first task, before the wizard is shown or just after. A small window asks for patience until it ends.
    // Then `show` fills the pages with what the service has found; it answers false after a message when there is
    // nothing, and the wizard closes. False after a message when the service refuses.
    bool startWith(const Order& order, const std::function<bool()>& show);

    // The service has begun with what the user wants. The last page is shown, or will be in a moment.
    void followTask(const QStringList& steps, const QString& notice = {});
    void showSuccess(); // when it is done, or was so from the beginning

    struct Failure { // of the service's task
        ErrorCode code;
        bool has_begun; // with what it was to work on, which is as before otherwise
    };
    virtual QString successText() const = 0;
    virtual void correctAfter(const Failure& failure) = 0; // back to where the user can mend what made the task fail
    virtual QString stateAfter(const Failure&) const { return {}; } // of what the task was to work on, for the user
    virtual void endRun(); // before the wizard closes or starts anew: nothing is asked of the service any more

    void showError(const QString& text);

    void showEvent(QShowEvent* event) override;

private:
    void slotUpdateProgress();
    void slotPageChanged();
    void askForPatience(const QString& text);
    ErrorCode cancelTask(QString& error);
    void openPages();

    ObjectManager& m_manager;
    ProgressPage* const m_progress_page;
    AddComponentDialog* const m_patience;
    TaskClaim m_claim; // while a task runs
    std::function<bool()> m_show_pages; // while the first task runs
    QTimer m_polling;
    int m_state = 0; // a TaskProgressInfo::State; NotStarted until the first news of the task
};
