// ServiceLink.h
// The connection that the whole program shares, and its life: greeted, lost when the service ends, and tried
// again every second until the service is back.
#pragma once

#include "client/connection/CPQtConnectionPipe.h"
#include "gui/messages/MessageBox.h"

#include <QTimer>

class ServiceLink final : public QObject {
    Q_OBJECT

public:
    explicit ServiceLink(QWidget& window); // the parent of the messages
    ~ServiceLink() override;

    CPQtConnectionPipe& connection() { return m_connection; }

    // UnsupportedVersion when the service speaks to other versions only: the user has been told.
    ErrorCode connectToService();
    void disconnectForGood();

public slots:
    // Also to be called when there was no service at the start.
    void slotDisconnected();

signals:
    void lost();        // whatever needs the service has to stop
    void allQuiet();    // no other thread waits for the service any more
    void statusText(const QString& text);
    void restored();

private:
    ErrorCode greet();
    void tell(QMessageBox::Icon icon, const QString& kind, const QString& text);
    void waitForLastExchange();
    void closeOtherWindows();
    void tryAgain();

    QWidget& m_window;
    // Never deleted: a plug-in's thread may be waiting for an answer when the program ends.
    CPQtConnectionPipe& m_connection;
    QTimer m_retry;
    bool m_busy = false;  // with a loss or with another try, which may show messages
    bool m_told = false;  // why there is no connection; once is enough
    bool m_ended = false;
};
