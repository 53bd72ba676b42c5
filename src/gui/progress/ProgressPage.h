// ProgressPage.h
// The last page of a wizard, while the service works: the step, its progress, and the time it takes.
#pragma once

#include "common/system/SharedClass.h"
#include "gui/windows/StepPage.h"

#include <QDateTime>
#include <QTimer>
#include <cstdint>

class QLabel;
class QProgressBar;

class SHARED_CLASS ProgressPage final : public StepPage {
    Q_OBJECT

public:
    explicit ProgressPage(QWidget* parent = nullptr);

    // Starts the clock. The wizard stops it when the work ends, however it ends.
    void setSteps(const QStringList& names);
    void stopClock() { m_clock.stop(); }

    // `total` and `done` measure the work of the current step. Steps count from 1.
    void setProgress(uint16_t step_count, uint16_t step, uint64_t total, uint64_t done);
    void setFinished(const QString& text);
    void setStatusText(const QString& text);
    void clear();
    void retranslate();

private slots:
    void slotElapsedTime();

private:
    void showStep(int step, int step_count);

    QStringList m_names;
    QLabel* m_step;
    QProgressBar* m_progress;
    QLabel* m_elapsed_caption;
    QLabel* m_elapsed;
    QLabel* m_remaining_caption;
    QLabel* m_remaining;
    QLabel* m_status;
    QTimer m_clock;
    uint16_t m_last_step = 0;
    int64_t m_run_start = 0; // seconds
    int64_t m_step_start = 0;
};
