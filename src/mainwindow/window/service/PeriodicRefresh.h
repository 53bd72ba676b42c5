// PeriodicRefresh.h
// Asks the service every two seconds for what the main window shows, while it can be reached.
#pragma once

#include <QStringList>
#include <QTimer>
#include <functional>
#include <vector>

class ConnectionInterface;
class QWidget;

class PeriodicRefresh final : public QObject {
    Q_OBJECT

public:
    // Asks for one thing. After a failure `error` tells the user why. One error is shown for all steps, and the same
    // one again only after a refresh without any.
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
    QStringList m_told; // errors since the last refresh without any
    bool m_refreshing = false; // steps and messages process events
};
