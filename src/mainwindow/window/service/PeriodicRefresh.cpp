#include "mainwindow/window/service/PeriodicRefresh.h"

#include "client/requests/ConnectionInterface.h"
#include "gui/messages/MessageBox.h"

#include <QScopedValueRollback>

namespace {

constexpr int interval = 2000; // milliseconds

}

PeriodicRefresh::PeriodicRefresh(const ConnectionInterface& connection, QWidget& window, std::vector<Step> steps)
    : QObject(&window), m_connection(connection), m_window(window), m_steps(std::move(steps))
{
    m_timer.setInterval(interval);
    connect(&m_timer, &QTimer::timeout, this, &PeriodicRefresh::slotUpdateInformation);
}

void PeriodicRefresh::start()
{
    if (!m_timer.isActive())
        m_timer.start();
}

void PeriodicRefresh::slotUpdateInformation()
{
    if (m_refreshing)
        return;
    const QScopedValueRollback refreshing(m_refreshing, true);
    QString first_error;
    for (const Step& step : m_steps) {
        // The user hears of a lost connection from elsewhere.
        if (!m_connection.isConnected())
            return stop();
        QString error;
        step(error);
        if (first_error.isEmpty())
            first_error = error;
    }
    if (first_error.isEmpty()) {
        m_told.clear();
    } else if (m_connection.isConnected() && !m_told.contains(first_error)) {
        m_told += first_error;
        showCriticalBox(&m_window, messageBoxTitle(tr("Error")), first_error, QMessageBox::Ok);
    }
}
