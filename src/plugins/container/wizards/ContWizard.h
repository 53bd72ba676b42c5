// ContWizard.h
// Makes a new container: the user says what it shall be and how it is protected, then watches the service make it.
// One wizard serves again and again.
#pragma once

#include "objectwindows/wizards/TaskWizard.h"

#include <memory>

class ContWizardParamsPage;
class ProtectContPage;
class RandomPage;
struct CreateContainerInfo;

class ContWizard final : public TaskWizard {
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

signals:
    void signalContainerCreated(); // the wizard has closed, and its result is Accepted
    void signalNotPermitted(); // the user may not make containers

protected:
    bool validateCurrentPage() override;
    void keyPressEvent(QKeyEvent* event) override;

private:
    enum Page { ParamsPage, ProtectionPage, RandomDataPage, CreatingPage };

    void goOn();
    bool collectParameters(); // what the first two pages know. False after a message
    bool createContainer();
    QString successText() const override;
    void correctAfter(ErrorCode code) override; // back to the first page, where the service wants something else
    void endRun() override;                     // and empties the fields for secrets
    void forget();

    std::unique_ptr<CreateContainerInfo> m_info;
    uint32_t m_id = 0;
    ContWizardParamsPage* m_params_page;
    ProtectContPage* m_protection_page;
    RandomPage* m_random_page = nullptr; // only in the edition whose users make their keys themselves
};
