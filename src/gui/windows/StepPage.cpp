#include "gui/windows/StepPage.h"

#include <QAbstractButton>
#include <QKeyEvent>
#include <QWizard>

void StepPage::goOn()
{
    wizard()->button(isCommitPage() ? QWizard::CommitButton : QWizard::NextButton)->click();
}

void StepPage::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_F1)
        emit signalHelpRequested();
    else if ((event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter) && m_return_key == ReturnGoesOn)
        goOn();
}
