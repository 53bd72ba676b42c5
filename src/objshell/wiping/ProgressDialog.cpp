#include "objshell/wiping/ProgressDialog.h"

#include "gui/progress/RemainingTime.h"
#include "gui/text/PathText.h"
#include "gui/text/Texts.h"
#include "objshell/wiping/ConsoleTask.h"
#include "objshell/wiping/WipeConsoleTaskQuerist.h"

#include <QCloseEvent>
#include <QGroupBox>
#include <QLabel>
#include <QProgressBar>
#include <QPushButton>
#include <QVBoxLayout>

#include <windows.h>

namespace {

constexpr int FullBar = 10000;
constexpr int PollInterval = 200; // ms
constexpr int ClockInterval = 1000;

int64_t now()
{
    return int64_t(GetTickCount64() / 1000);
}

QProgressBar* makeBar()
{
    auto* bar = new QProgressBar;
    bar->setRange(0, FullBar);
    bar->setAlignment(Qt::AlignCenter);
    return bar;
}

int partOfBar(uint64_t done, uint64_t total)
{
    return total == 0 ? 0 : int(double(std::min(done, total)) / double(total) * FullBar);
}

}

ProgressDialog::ProgressDialog(QWidget* parent)
    : QDialog(parent, Qt::Dialog | Qt::CustomizeWindowHint | Qt::WindowTitleHint | Qt::WindowSystemMenuHint | Qt::WindowCloseButtonHint),
      m_caption(new QLabel), m_item(new QLabel), m_item_progress(makeBar()), m_elapsed(new QLabel), m_remaining(new QLabel),
      m_progress(makeBar())
{
    setModal(true);
    setFixedSize(320, 210);
    m_item->setSizePolicy(QSizePolicy::Ignored, QSizePolicy::Preferred); // a long path must not push the caption away

    auto* item_row = new QHBoxLayout;
    item_row->addWidget(m_caption);
    item_row->addWidget(m_item, 1);
    auto* item_box = new QGroupBox;
    auto* item_layout = new QVBoxLayout(item_box);
    item_layout->addLayout(item_row);
    item_layout->addWidget(m_item_progress);

    auto* times = new QGridLayout;
    times->addWidget(new QLabel(tr("Elapsed time:")), 0, 0);
    times->addWidget(m_elapsed, 0, 1);
    times->addWidget(new QLabel(tr("Remaining time:")), 1, 0);
    times->addWidget(m_remaining, 1, 1);
    times->setColumnStretch(1, 1);
    auto* total_box = new QGroupBox;
    auto* total_layout = new QVBoxLayout(total_box);
    total_layout->addLayout(times);
    total_layout->addWidget(m_progress);

    auto* cancel = new QPushButton(QIcon(QStringLiteral(":/images/button_cancel.png")), tr("Cancel"));
    connect(cancel, &QPushButton::clicked, this, &ProgressDialog::close);
    auto* buttons = new QHBoxLayout;
    buttons->addStretch();
    buttons->addWidget(cancel);

    auto* layout = new QVBoxLayout(this);
    layout->addWidget(item_box);
    layout->addWidget(total_box);
    layout->addLayout(buttons);

    m_poll.setInterval(PollInterval);
    connect(&m_poll, &QTimer::timeout, this, &ProgressDialog::poll);
    m_clock.setInterval(ClockInterval);
    connect(&m_clock, &QTimer::timeout, this, &ProgressDialog::showTime);
    setOperation({}, 0, tr("Create crypto archive"));
}

void ProgressDialog::setOperation(const QString& caption, uint64_t total, const QString& title)
{
    m_caption->setText(caption);
    m_total = total;
    m_title = title;
    m_elapsed->setText(secondsToTimeText(0));
    m_remaining->setText(QStringLiteral("24:00:00"));
    m_progress->setValue(0);
    m_is_running = true;
    showTitle();
}

void ProgressDialog::showEvent(QShowEvent* event)
{
    QDialog::showEvent(event);
    showItem();
    showTotal();
    m_work_clock = WorkClock(now());
    m_poll.start();
    m_clock.start();
}

void ProgressDialog::closeEvent(QCloseEvent* event)
{
    event->accept();
    if (m_is_running)
        end(Rejected);
}

void ProgressDialog::changeEvent(QEvent* event)
{
    QDialog::changeEvent(event);
    if (event->type() == QEvent::ActivationChange)
        showTitle();
}

// Whoever works elsewhere sees the progress in the task bar.
void ProgressDialog::showTitle()
{
    const int percent = 100 * m_progress->value() / FullBar;
    setWindowTitle(isActiveWindow() ? m_title : QStringLiteral("%1% - %2").arg(percent).arg(m_title));
}

void ProgressDialog::poll()
{
    showItem();
    showTotal();
    askUser();
    if (m_task->state() != ConsoleTask::Running)
        end(Accepted);
}

void ProgressDialog::showItem()
{
    const TaskController& work = m_task->controller();
    const QString name = QString::fromStdWString(work.stage_name());
    if (name != m_shown_item) {
        m_shown_item = name;
        m_item->setText(elidePathForLabel(*m_item, name));
    }
    m_item_progress->setValue(partOfBar(work.stage_progress(), work.stage_weight()));
}

void ProgressDialog::showTotal()
{
    m_progress->setValue(partOfBar(m_task->controller().total_progress(), m_total));
    showTitle();
}

void ProgressDialog::showTime()
{
    const int64_t elapsed = m_work_clock.elapsed(now());
    m_elapsed->setText(secondsToTimeText(elapsed));
    const uint64_t done = std::min(m_task->controller().total_progress(), m_total);
    if (const std::optional<uint64_t> rest = remaining_time(m_total, done, uint64_t(elapsed)))
        m_remaining->setText(secondsToTimeText(int64_t(*rest)));
}

void ProgressDialog::askUser()
{
    if (!m_querist || !m_task->controller().has_question())
        return;
    m_poll.stop(); // the message lets events in
    m_work_clock.pause(now());
    m_querist->ask(m_task->controller());
    m_work_clock.go_on(now());
    m_poll.start();
}

// Its last step: the receiver may delete this.
void ProgressDialog::end(int result)
{
    m_is_running = false;
    m_poll.stop();
    m_clock.stop();
    setResult(result);
    emit finished();
}
