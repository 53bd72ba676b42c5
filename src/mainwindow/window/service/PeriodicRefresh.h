// PeriodicRefresh.h
// Asks the service every two seconds for what the main window shows, while it can be reached.
#pragma once

#include <QTimer>
#include <functional>
#include <vector>

class ConnectionInterface;
class QWidget;

class PeriodicRefresh final : public QObject {
    Q_OBJECT

public:
    // Asks for one thing. After a failure `error` tells the user why; one error is shown for all steps.
    using Step = std::function<void(QString& error)>;

    PeriodicRefresh(const ConnectionInterface& connection, QWidget& window, std::vector<Step> steps);

    // Both may be called at any time, from within a step too.
    void start();
    void stop() { m_timer.stop(); }

public slots:
    void slotUpdateInformation(); // at once

private:
    const ConnectionInterface& m_connection;
    QWidget& m_window;
    const std::vector<Step> m_steps;
    QTimer m_timer;
    bool m_refreshing = false; // steps and messages process events
};
