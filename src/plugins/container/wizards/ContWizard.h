// ContWizard.h
// Makes a new container: the user says what it shall be and how it is protected, then watches the service make it.
// One wizard serves again and again.
#pragma once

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

signals:
    void signalContainerCreated(); // the wizard has closed, and its result is Accepted
    void signalHelpRequested(const QString& topic);
    void signalNotPermitted(); // the user may not make containers
};
