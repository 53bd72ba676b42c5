// StepPage.h
// A page of a wizard that keeps the keys to itself: Escape would close the wizard. F1 asks for help, and Return goes on
// from the pages that nobody can regret.
#pragma once

#include "common/system/SharedClass.h"

#include <QWizardPage>

class SHARED_CLASS StepPage : public QWizardPage {
    Q_OBJECT

public:
    enum ReturnKey { ReturnDoesNothing, ReturnGoesOn };

    explicit StepPage(ReturnKey return_key, QWidget* parent = nullptr) : QWizardPage(parent), m_return_key(return_key) {}

signals:
    void signalHelpRequested();

protected:
    void goOn(); // as a click on the button that leads further
    void keyPressEvent(QKeyEvent* event) override;

private:
    const ReturnKey m_return_key;
};
