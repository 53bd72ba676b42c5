#include "objectwindows/wizards/TaskWizard.h"

#include "gui/messages/RequestError.h"
#include "gui/progress/AddComponentDialog.h"
#include "gui/progress/ProgressPage.h"
#include "protocol/messages/SessionMessages.h"

#include <QAbstractButton>
#include <QEventLoop>
#include <QThread>

#include <memory>

namespace {

constexpr int poll_interval = 1000; // milliseconds, as both
constexpr int first_page_interval = 100; // its user waits for nothing else

}

TaskWizard::TaskWizard(ObjectManager& manager, const QString& help_topic, const QString& picture, QWidget* parent)
    : ObjectWizard(help_topic, picture, parent),
      m_manager(manager),
      m_progress_page(new ProgressPage(this)),
      m_patience(new AddComponentDialog(this))
{
    m_progress_page->hide(); // not every wizard has it among its pages
    m_polling.setSingleShot(true); // it rests while a message is shown

    connect(this, &QWizard::currentIdChanged, this, &TaskWizard::slotPageChanged);
    connect(m_progress_page, &ProgressPage::signalHelpRequested, this, &TaskWizard::showHelp);
    connect(&m_polling, &QTimer::timeout, this, &TaskWizard::slotUpdateProgress);
}

TaskWizard::~TaskWizard() = default;

void TaskWizard::retranslateUi()
{
    ObjectWizard::retranslateUi();
    m_progress_page->retranslate();
}

ErrorCode TaskWizard::startTask(const Order& order, QString& error)
{
    m_claim = m_manager.claimTask(tr("'%1' is still at work. Please wait until this is done.").arg(windowTitle()), error);
    const ErrorCode result = m_claim ? order(error) : Error::Busy;
    if (result != Error::Success)
        m_claim.reset();
    return result;
}

bool TaskWizard::startWith(const Order& order, const std::function<bool()>& show)
{
    QString error;
    if (startTask(order, error) != Error::Success) {
        showError(error);
        return false;
    }
    m_state = TaskProgressInfo::NotStarted;
    m_show_pages = show;
    m_polling.start(first_page_interval);
    if (isVisible())
        askForPatience(tr("Recieving data..."));
    return true;
}

void TaskWizard::askForPatience(const QString& text)
{
    m_patience->setText(text);
    m_patience->show();
}

void TaskWizard::openPages()
{
    const std::function<bool()> show = std::exchange(m_show_pages, nullptr);
    m_state = TaskProgressInfo::NotStarted;
    m_patience->close();
    if (!show() && isVisible())
        reject();
}

void TaskWizard::followTask(const QStringList& steps, const QString& notice)
{
    m_progress_page->setStatusText(notice);
    m_progress_page->setSteps(steps);
    m_polling.start(poll_interval);
}

void TaskWizard::slotUpdateProgress()
{
    ObjectManager::ProgressInfo info;
    QString error;
    const ErrorCode result = m_manager.getStateProgress(info, error);
    if (!isVisible() && !m_show_pages) // a lost connection closes the windows
        return;
    m_state = result == Error::Success ? info.state : int(TaskProgressInfo::Failed);
    if (m_state != TaskProgressInfo::Running && m_state != TaskProgressInfo::NotStarted)
        m_claim.reset();
    switch (m_state) {
    case TaskProgressInfo::Done:
        return m_show_pages ? openPages() : showSuccess();
    case TaskProgressInfo::Cancelled:
        return reject();
    case TaskProgressInfo::Failed: {
        m_progress_page->stopClock();
        m_patience->close();
        const bool can_correct = result == Error::Success && !m_show_pages;
        const Failure failure{info.errorCode, info.total > 0};
        const QString state = can_correct ? stateAfter(failure) : QString();
        const QString text = result == Error::Success ? info.errorText.trimmed() : error;
        showError(state.isEmpty() ? text : text + QStringLiteral("\n\n") + state);
        return can_correct ? correctAfter(failure) : reject();
    }
    case TaskProgressInfo::Running:
        if (m_show_pages)
            break;
        button(CancelButton)->setEnabled(true);
        m_progress_page->setProgress(info.stageCount, info.currentStage, info.total, info.position);
    }
    m_polling.start();
}

void TaskWizard::showSuccess()
{
    m_polling.stop();
    m_state = TaskProgressInfo::Done;
    m_progress_page->setFinished(successText());
    m_progress_page->stopClock();
    button(CancelButton)->setEnabled(false);
    button(FinishButton)->setEnabled(true);
    button(FinishButton)->setFocus(Qt::OtherFocusReason);
}

void TaskWizard::endRun()
{
    m_claim.reset();
    m_polling.stop();
    m_progress_page->stopClock();
    m_patience->close();
    m_show_pages = nullptr;
    m_state = TaskProgressInfo::NotStarted;
}

void TaskWizard::accept()
{
    endRun();
    QWizard::accept();
}

void TaskWizard::reject()
{
    const bool is_connected = !isServiceLost(m_manager.connection());
    if (currentPage() == m_progress_page) {
        if (m_state == TaskProgressInfo::NotStarted && is_connected)
            return;
        if (m_state == TaskProgressInfo::Done)
            return accept();
    }
    const bool is_running = m_state == TaskProgressInfo::Running && is_connected;
    m_polling.stop();
    m_progress_page->stopClock();
    m_state = TaskProgressInfo::NotStarted; // for whoever closes this meanwhile
    QString error;
    if (is_running && cancelTask(error) != Error::Success)
        showError(error);
    endRun(); // which may offer the buttons of another run
    QWizard::reject();
}

// The service answers when its work has ended. A file system that is being checked, for example, takes minutes for that.
ErrorCode TaskWizard::cancelTask(QString& error)
{
    ErrorCode result = Error::Success;
    const std::unique_ptr<QThread> thread(QThread::create([&] { result = m_manager.cancelProgress(error); }));
    QEventLoop waiting;
    connect(thread.get(), &QThread::finished, &waiting, &QEventLoop::quit);
    askForPatience(tr("Stopping, please wait..."));
    thread->start();
    waiting.exec(QEventLoop::ExcludeUserInputEvents);
    thread->wait();
    m_patience->close();
    return result;
}

void TaskWizard::slotPageChanged()
{
    const bool is_progress = currentPage() == m_progress_page;
    button(CancelButton)->setEnabled(!is_progress); // until the service has told how its task stands
    if (is_progress) {
        button(FinishButton)->setEnabled(false);
        m_state = TaskProgressInfo::NotStarted;
    }
}

void TaskWizard::showError(const QString& text)
{
    showRequestError(this, m_manager.connection(), text);
}

void TaskWizard::showEvent(QShowEvent* event)
{
    setAttribute(Qt::WA_Resized); // or the next showing would have the width of the page that is left last
    ObjectWizard::showEvent(event);
    if (m_show_pages) // as soon as this window is there: what is shown after it lies above it, and keeps its buttons shut
        QTimer::singleShot(0, m_patience, [this] {
            if (m_show_pages)
                askForPatience(tr("Recieving data..."));
        });
}
