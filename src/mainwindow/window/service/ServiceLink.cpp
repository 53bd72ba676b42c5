#include "mainwindow/window/service/ServiceLink.h"

#include "client/service/ServiceRequests.h"

#include <QApplication>
#include <QPointer>
#include <QScopedValueRollback>
#include <QThread>

namespace {

constexpr int retry_interval = 1000; // milliseconds, as both
constexpr int exchange_interval = 50;

}

ServiceLink::ServiceLink(QWidget& window) : QObject(&window), m_window(window), m_connection(*new CPQtConnectionPipe)
{
    m_retry.setInterval(retry_interval);
    connect(&m_retry, &QTimer::timeout, this, &ServiceLink::tryAgain);
}

ServiceLink::~ServiceLink()
{
    disconnectForGood();
}

ErrorCode ServiceLink::connectToService()
{
    m_connection.disconnect(this);
    const ErrorCode result = greet();
    if (result != Error::Success) {
        m_connection.disconnectFromService();
        return result;
    }
    m_told = false;
    connect(&m_connection, &CPQtConnectionPipe::disconnected, this, &ServiceLink::slotDisconnected);
    return Error::Success;
}

ErrorCode ServiceLink::greet()
{
    const ErrorCode result = m_connection.connectToService("tovex");
    // A service that has enough clients hangs up without a word, as one that is just ending does.
    if (result != Error::Success && !m_connection.isConnected())
        return Error::Failure;
    if (result == Error::UnsupportedVersion)
        tell(QMessageBox::Information, tr("Warning"),
             tr("TOVEX service does not support this version of Navigator.\nContact your system administrator."));
    if (result != Error::Success)
        return result;

    QString text;
    const ErrorCode updating = ServiceRequests(&m_connection).setObjectsDataUpdating(text);
    if (updating != Error::Success && m_connection.isConnected())
        tell(QMessageBox::Critical, tr("Error"), text);
    return updating;
}

void ServiceLink::tell(QMessageBox::Icon icon, const QString& kind, const QString& text)
{
    if (!std::exchange(m_told, true))
        showMessageBox(&m_window, icon, messageBoxTitle(kind), text, {}, QMessageBox::Ok);
}

void ServiceLink::disconnectForGood()
{
    m_ended = true;
    m_retry.stop();
    m_connection.disconnect(this);
    m_connection.disconnectFromService();
}

void ServiceLink::slotDisconnected()
{
    // Another thread may tell of a loss that has been made good since.
    if (m_busy || m_ended || m_retry.isActive() || m_connection.isConnected())
        return;
    {
        const QScopedValueRollback busy(m_busy, true);
        m_connection.disconnect(this);
        emit lost();
        waitForLastExchange();
        emit allQuiet();
        closeOtherWindows();
        emit statusText(tr("Disconnect from service"));
        showCriticalBox(&m_window, messageBoxTitle(tr("Error")),
                        tr("Disconnect from service.\nNavigator will be attempt connect to service now."), QMessageBox::Ok);
    }
    if (m_ended)
        return;
    QApplication::setOverrideCursor(Qt::BusyCursor);
    m_retry.start();
}

void ServiceLink::waitForLastExchange()
{
    while (m_connection.isBusy()) {
        QThread::msleep(exchange_interval);
        QCoreApplication::processEvents();
    }
}

void ServiceLink::closeOtherWindows()
{
    const auto windows = QApplication::topLevelWidgets();
    // One that closes may delete others.
    for (const QPointer<QWidget>& window : std::vector<QPointer<QWidget>>(windows.begin(), windows.end()))
        if (window && window != &m_window && !window->isHidden())
            window->close();
    m_window.raise();
}

void ServiceLink::tryAgain()
{
    if (m_busy)
        return; // a message of the last try is still open
    {
        const QScopedValueRollback busy(m_busy, true);
        connectToService();
    }
    if (m_ended || !m_connection.isConnected())
        return;
    m_retry.stop();
    QApplication::restoreOverrideCursor();
    emit statusText(tr("Ready"));
    emit restored();
}
