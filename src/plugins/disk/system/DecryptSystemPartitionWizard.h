// DecryptSystemPartitionWizard.h
// Turns the encrypted system partition back into a plain one. The service begins with it here and goes on while the
// user works. One wizard serves again and again.
#pragma once

#include "objectwindows/wizards/TaskWizard.h"

class WarningPage;

namespace DecryptSystemPartitionWizard {

class Wizard final : public TaskWizard {
    Q_OBJECT

public:
    explicit Wizard(QWidget* parent = nullptr);

    // Before every showing. False when the wizard is still at work, or after a message.
    bool start(uint32_t id);
    void retranslateUi() override;

signals:
    void signalComplete(); // the wizard has closed, and the decryption runs

protected:
    bool validateCurrentPage() override;

private:
    enum Page { FirstPage = 0, DecryptingPage = 1 };

    bool decrypt();
    QString successText() const override;
    QString stateAfter(const Failure& failure) const override;
    void correctAfter(const Failure& failure) override;

    WarningPage* m_first_page;
    uint32_t m_id = 0;
};

}
