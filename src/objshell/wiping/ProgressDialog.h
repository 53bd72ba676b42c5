// ProgressDialog.h
// Watches a wipe: which file it is at, how far it has come and how long it will take. It also puts the questions of
// the wipe to the user.
#pragma once

#include "objshell/wiping/WorkClock.h"

#include <QDialog>
#include <QTimer>

class ConsoleTask;
class QLabel;
class QProgressBar;
class WipeConsoleTaskQuerist;

class ProgressDialog final : public QDialog {
    Q_OBJECT

public:
    explicit ProgressDialog(QWidget* parent = nullptr);

    void setOperation(const QString& caption, uint64_t total, const QString& title); // `total` as the task counts
    void setTask(ConsoleTask* task) { m_task = task; }
    void setQuerist(WipeConsoleTaskQuerist* querist) { m_querist = querist; }

signals:
    // Once. The result is Accepted when the task has come to its end, and Rejected when the user has had enough of it.
    // The receiver may delete the dialog.
    void finished();

protected:
    void showEvent(QShowEvent* event) override;
    void closeEvent(QCloseEvent* event) override;
    void changeEvent(QEvent* event) override;
    void reject() override { close(); } // Escape too

private:
    void poll();
    void showItem();
    void showTotal();
    void showTime();
    void showTitle();
    void askUser();
    void end(int result);

    QLabel* m_caption;
    QLabel* m_item;
    QProgressBar* m_item_progress;
    QLabel* m_elapsed;
    QLabel* m_remaining;
    QProgressBar* m_progress;

    ConsoleTask* m_task = nullptr; // both belong to the owner
    WipeConsoleTaskQuerist* m_querist = nullptr;
    QString m_title;
    QString m_shown_item;
    uint64_t m_total = 0;
    bool m_is_running = true;
    WorkClock m_work_clock;
    QTimer m_poll, m_clock;
};
