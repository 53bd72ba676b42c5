// ContWizard.h
// Makes a new container: the user says what it shall be and how it is protected, then watches the service make it.
// One wizard serves again and again.
#pragma once

#include "objectwindows/wizards/NewObjectWizard.h"

#include <memory>

class ContWizardParamsPage;
class ProtectContPage;
struct CreateContainerInfo;

class ContWizard final : public NewObjectWizard {
    Q_OBJECT

public:
    explicit ContWizard(QWidget* parent);
    ~ContWizard() override;

    bool start() override;
    void reset();
    void retranslateUi() override;

    // What the user has decided, and the new container's number, after signalContainerCreated. Only once:
    // the wizard forgets the password with it.
    void takeCreateInfo(CreateContainerInfo& info, uint32_t& id);

signals:
    void signalContainerCreated(); // the wizard has closed, and its result is Accepted

protected:
    bool validateCurrentPage() override;

private:
    enum Page { ParamsPage, ProtectionPage, RandomDataPage, CreatingPage };

    bool collectParameters(); // what the pages know. False after a message
    bool createContainer();
    QString successText() const override;
    bool backToCause(ErrorCode code) override; // back to the first page, where the service wants something else
    void forget();

    std::unique_ptr<CreateContainerInfo> m_info;
    uint32_t m_id = 0;
    ContWizardParamsPage* m_params_page;
    ProtectContPage* m_protection_page;
};
