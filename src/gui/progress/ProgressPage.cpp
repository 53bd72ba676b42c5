#include "gui/progress/ProgressPage.h"

#include "gui/progress/RemainingTime.h"
#include "gui/text/Texts.h"

#include <QGridLayout>
#include <QLabel>
#include <QProgressBar>

namespace {

QLabel* new_caption()
{
    auto* label = new QLabel;
    label->setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Preferred);
    return label;
}

}

ProgressPage::ProgressPage(QWidget* parent)
    : StepPage(ReturnDoesNothing, parent),
      m_step(new QLabel),
      m_progress(new QProgressBar),
      m_elapsed_caption(new_caption()),
      m_elapsed(new QLabel(secondsToTimeText(0))),
      m_remaining_caption(new_caption()),
      m_remaining(new QLabel(secondsToTimeText(0))),
      m_status(new QLabel)
{
    m_progress->setAlignment(Qt::AlignHCenter);
    m_progress->setFormat(QStringLiteral("%p%"));
    m_status->setWordWrap(true);
    m_status->setFixedHeight(70);

    auto* times = new QGridLayout;
    times->addWidget(m_elapsed_caption, 0, 0);
    times->addWidget(m_elapsed, 0, 1);
    times->addWidget(m_remaining_caption, 1, 0);
    times->addWidget(m_remaining, 1, 1);
    auto* rows = new QVBoxLayout(this);
    rows->addWidget(m_step);
    rows->addWidget(m_progress);
    rows->addLayout(times);
    rows->addItem(new QSpacerItem(20, 20));
    rows->addWidget(m_status);

    connect(&m_clock, &QTimer::timeout, this, &ProgressPage::slotElapsedTime);
    retranslate();
}

void ProgressPage::setSteps(const QStringList& names)
{
    m_names = names;
    m_last_step = 0;
    m_step->clear();
    m_progress->reset();
    m_progress->setMaximum(100);
    m_run_start = m_step_start = QDateTime::currentSecsSinceEpoch();
    m_elapsed->setText(secondsToTimeText(0));
    m_remaining->setText(secondsToTimeText(0));
    m_clock.start(1000);
}

void ProgressPage::setProgress(uint16_t step_count, uint16_t step, uint64_t total, uint64_t done)
{
    const int64_t now = QDateTime::currentSecsSinceEpoch();
    const int percent = total == 0 ? 0 : int(double(done) / double(total) * 100);
    if (step != 0 && step_count != 0)
        showStep(step, step_count);
    if (step != m_last_step) {
        m_last_step = step;
        m_step_start = now;
        m_progress->setValue(percent);
    } else if (percent >= m_progress->value()) {
        m_progress->setValue(std::min(percent, m_progress->maximum()));
    }
    if (const auto remaining = remaining_time(total, done, now - m_step_start))
        m_remaining->setText(secondsToTimeText(*remaining));
}

void ProgressPage::setFinished(const QString& text)
{
    showStep(m_names.size(), m_names.size());
    m_progress->setValue(m_progress->maximum());
    m_status->setAlignment(Qt::AlignCenter);
    m_status->setText(text);
    m_remaining->setText(secondsToTimeText(0));
}

void ProgressPage::setStatusText(const QString& text)
{
    m_status->setAlignment(Qt::AlignLeft | Qt::AlignVCenter);
    m_status->setText(text);
}

void ProgressPage::clear()
{
    m_status->clear();
    m_elapsed->clear();
    m_remaining->clear();
    m_last_step = 0;
}

void ProgressPage::retranslate()
{
    m_elapsed_caption->setText(tr("Elapsed time:"));
    m_remaining_caption->setText(tr("Remaining time:"));
}

void ProgressPage::slotElapsedTime()
{
    m_elapsed->setText(secondsToTimeText(QDateTime::currentSecsSinceEpoch() - m_run_start));
}

void ProgressPage::showStep(int step, int step_count)
{
    const QString name = m_names.value(step - 1); // empty for a step that nobody named
    m_step->setText(tr("Step %1 from %2. %3").arg(QString::number(step), QString::number(step_count), name));
}
