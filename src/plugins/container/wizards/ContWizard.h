// ContWizard.h
// Makes a new container: the user says what it shall be and how it is protected, then watches the service make it.
// One wizard serves again and again.
#pragma once

#include "common/results/ErrorCode.h"

#include <QTimer>
#include <QWizard>

#include <memory>

class ContWizardParamsPage;
class ProgressPage;
class ProtectContPage;
class RandomPage;
struct CreateContainerInfo;

class ContWizard final : public QWizard {
    Q_OBJECT

public:
    ContWizard(const QString& extension, QWidget* parent);
    ~ContWizard() override;

    // Before every showing. False after a message: the wizard is not to be shown then.
    bool start();
    void reset();
    void retranslateUi();

    // What the user has decided, and the new container's number, after signalContainerCreated. Only once:
    // the wizard forgets the password with it.
    void takeCreateInfo(CreateContainerInfo& info, uint32_t& id);

    // Every way to close the window leads to one of these.
    void accept() override;
    void reject() override; // cancels a running creation

signals:
    void signalContainerCreated(); // the wizard has closed, and its result is Accepted
    void signalHelpRequested(const QString& topic);
    void signalNotPermitted(); // the user may not make containers

protected:
    bool validateCurrentPage() override;
    void keyPressEvent(QKeyEvent* event) override;
    void showEvent(QShowEvent* event) override;

private slots:
    void slotPageChanged(int id);
    void slotUpdateProgress();
    void slotRandomDataRecieved();
    void showHelp();

private:
    enum Page { ParamsPage, ProtectionPage, RandomDataPage, CreatingPage };

    void goOn();
    bool collectParameters(); // what the first two pages know. False after a message
    bool createContainer();
    void startProgress();
    void finish();
    void correctAfter(ErrorCode code); // back to the first page, where the service wants something else
    void endRun();                     // and empties the fields for secrets
    void forget();
    void showError(const QString& text);

    std::unique_ptr<CreateContainerInfo> m_info;
    uint32_t m_id = 0;
    int m_state = 0; // a TaskProgressInfo::State
    bool m_random_data_recieved = false;
    QTimer m_poll;
    ContWizardParamsPage* m_params_page;
    ProtectContPage* m_protection_page;
    RandomPage* m_random_page = nullptr; // only in the edition whose users make their keys themselves
    ProgressPage* m_progress_page;
};
