#include "objectwindows/wizards/RemoveObjectWizard.h"

#include "client/objects/ObjectFullInfo.h"
#include "gui/messages/MessageBox.h"
#include "gui/messages/RequestError.h"
#include "gui/progress/ProgressPage.h"
#include "gui/windows/Placement.h"
#include "gui/windows/SharpScreens.h"
#include "protocol/messages/SessionMessages.h"

#include <QAbstractButton>
#include <QKeyEvent>

namespace {

constexpr int poll_interval = 1000; // milliseconds
constexpr auto RemoveButton = QWizard::CustomButton1;

const struct {
    QWizard::WizardButton button;
    const char* text;
    const char* picture;
} buttons[] = {
    {QWizard::HelpButton, QT_TRANSLATE_NOOP("RemoveObjectWizard", "Help"), ":/buttons/button_help.png"},
    {RemoveButton, QT_TRANSLATE_NOOP("RemoveObjectWizard", "&Remove"), ":/buttons/button_ok.png"},
    {QWizard::FinishButton, QT_TRANSLATE_NOOP("RemoveObjectWizard", "&Done"), ":/buttons/button_ok.png"},
    {QWizard::CancelButton, QT_TRANSLATE_NOOP("RemoveObjectWizard", "&Cancel"), ":/buttons/button_cancel.png"},
};

}

RemoveObjectWizard::RemoveObjectWizard(ObjectManager& manager, const QString& help_topic, QWidget* parent)
    : QWizard(parent),
      m_manager(manager),
      m_help_topic(help_topic),
      m_method_page(new RemoveObjectWizardPage),
      m_progress_page(new ProgressPage)
{
    setModal(true);
    setWizardStyle(ModernStyle);
    setFixedWidth(570);
    setPixmap(LogoPixmap, sharpPicture(QStringLiteral(":/wizard_logo/logo.png")));
    setOptions(HaveHelpButton | HaveCustomButton1 | NoBackButtonOnLastPage);
    setButtonLayout({HelpButton, Stretch, RemoveButton, FinishButton, CancelButton});
    for (const auto& [button, text, picture] : buttons)
        this->button(button)->setIcon(QIcon(QLatin1String(picture)));
    setPage(MethodPage, m_method_page);
    setPage(RemovingPage, m_progress_page);
    m_poll.setSingleShot(true);
    m_poll.setInterval(poll_interval);

    connect(&m_poll, &QTimer::timeout, this, &RemoveObjectWizard::slotUpdateProgress);
    connect(this, &QWizard::currentIdChanged, this, &RemoveObjectWizard::slotPageChanged);
    connect(this, &QWizard::helpRequested, this, &RemoveObjectWizard::slotShowHelp);
    connect(m_progress_page, &ProgressPage::signalHelpRequested, this, &RemoveObjectWizard::slotShowHelp);
    connect(button(RemoveButton), &QAbstractButton::clicked, this, &RemoveObjectWizard::slotRemoveObject);
}

void RemoveObjectWizard::setTexts(const Texts& texts)
{
    setWindowTitle(texts.title);
    m_method_page->setTitle(texts.method_page_title);
    m_method_page->setSubTitle(tr("Please, select remove method"));
    m_method_page->setCaption(texts.caption);
    m_method_page->setMethodTexts(texts.remove_from_list, texts.remove, texts.destroy);
    m_progress_page->setTitle(texts.progress_page_title);
    m_progress_page->setSubTitle(texts.removing);
    m_step = texts.removing;
    m_success_text = texts.success;
    for (const auto& [button, text, picture] : buttons)
        setButtonText(button, tr(text));
}

bool RemoveObjectWizard::setObject(uint32_t id, int state, const QString& name, int language)
{
    m_id = id;
    m_name = name;
    m_status = TaskProgressInfo::NotStarted;
    button(CancelButton)->setEnabled(true);
    m_method_page->setStorageAvailable(state != ObjectFullInfo::Unavailable);
    m_method_page->setLocation(name);
    return fillDestroyAlgorithms(language);
}

bool RemoveObjectWizard::fillDestroyAlgorithms(int language)
{
    m_method_page->clearAlgorithms();
    QList<ObjectManager::AlgorithmData> list;
    QString error;
    if (m_manager.getListRemoveAlgorithm(uint16_t(language), list, error) != Error::Success) {
        showError(error);
        return false;
    }
    for (const ObjectManager::AlgorithmData& algorithm : list)
        m_method_page->addAlgorithm(algorithm.name, algorithm.id);
    return true;
}

void RemoveObjectWizard::slotRemoveObject()
{
    if (getRemoveMethod() != RemoveObjectWizardPage::RemoveFromList) {
        const QString question = tr("All information of<br>'%1'<br>will be completely deleted!<br>Do you really want to proceed?");
        if (showWarningBox(this, tr("Warning!"), question.arg(m_name.toHtmlEscaped()), QMessageBox::Yes | QMessageBox::No,
                           QMessageBox::No) != QMessageBox::Yes)
            return;
        next();
    }
    startRemoval();
}

void RemoveObjectWizard::startRemoval()
{
    m_status = TaskProgressInfo::NotStarted;
    QString error;
    const ErrorCode result = removeObject(m_id, error);
    if (!isVisible()) // a lost connection closes the windows
        return;
    if (result != Error::Success && result != Error::NotFound) {
        showError(error);
        restart();
    } else if (getRemoveMethod() == RemoveObjectWizardPage::RemoveFromList) {
        accept();
    } else {
        m_progress_page->setSteps({m_step});
        if (result == Error::NotFound)
            finish(); // no task runs that could be asked
        else
            m_poll.start();
    }
}

void RemoveObjectWizard::slotUpdateProgress()
{
    ObjectManager::ProgressInfo info;
    QString error;
    const ErrorCode result = m_manager.getStateProgress(info, error);
    if (!isVisible())
        return;
    m_status = result == Error::Success ? info.state : int(TaskProgressInfo::Failed);
    switch (m_status) {
    case TaskProgressInfo::Done:
        return finish();
    case TaskProgressInfo::Cancelled:
        reject();
        return;
    case TaskProgressInfo::Failed:
        m_progress_page->stopClock();
        showError(result == Error::Success ? info.errorText : error);
        if (result == Error::Success)
            restart(); // the user may try again
        else
            reject();
        return;
    case TaskProgressInfo::Running:
        m_progress_page->setProgress(info.stageCount, info.currentStage, info.total, info.position);
    }
    m_poll.start();
}

void RemoveObjectWizard::finish()
{
    m_status = TaskProgressInfo::Done;
    m_progress_page->setFinished(m_success_text);
    m_progress_page->stopClock();
    button(CancelButton)->setEnabled(false);
    button(FinishButton)->setEnabled(true);
    button(FinishButton)->setFocus(Qt::OtherFocusReason);
}

// Every way to close the window leads here: its close button, Cancel and Escape.
void RemoveObjectWizard::reject()
{
    if (currentId() == RemovingPage) {
        const bool is_connected = m_manager.connection()->isConnected();
        if (m_status == TaskProgressInfo::NotStarted && is_connected)
            return; // until the service tells how the removal stands
        m_poll.stop();
        m_progress_page->stopClock();
        QString error;
        if (m_status == TaskProgressInfo::Running && is_connected && m_manager.cancelProgress(error) != Error::Success)
            showError(error);
    }
    QWizard::reject();
}

void RemoveObjectWizard::showError(const QString& text)
{
    showRequestError(this, m_manager.connection(), text);
}

void RemoveObjectWizard::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_F1)
        slotShowHelp();
    else
        QWizard::keyPressEvent(event);
}

void RemoveObjectWizard::showEvent(QShowEvent* event)
{
    centreOverActiveWindow(*this);
    QWizard::showEvent(event);
    button(RemoveButton)->setFocus(Qt::OtherFocusReason);
}

void RemoveObjectWizard::slotShowHelp()
{
    emit signalHelpRequested(m_help_topic);
}

void RemoveObjectWizard::slotPageChanged(int id)
{
    const bool removing = id == RemovingPage;
    button(RemoveButton)->setVisible(!removing);
    button(FinishButton)->setVisible(removing);
    button(FinishButton)->setEnabled(false);
    button(removing ? CancelButton : RemoveButton)->setFocus(Qt::OtherFocusReason);
}
