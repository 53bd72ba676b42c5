// CPQtConnectionPipe.h
// A GUI program's connection to the service, shared by everything in the program. It runs one exchange
// at a time, and whoever asks waits for the reply. It lives on the GUI thread.
#pragma once

#include "client/requests/ConnectionInterface.h"
#include "common/system/SharedClass.h"
#include "protocol/pipe/CPClientConnectionPipe.h"

#include <QMutex>
#include <QTimer>

#include <atomic>

class SHARED_CLASS CPQtConnectionPipe final : public QObject, public ConnectionInterface {
    Q_OBJECT

public:
    explicit CPQtConnectionPipe(int32_t request_time_ms = 30000); // for each part of a reply

    // Connects and greets. Failure without a service, Busy when already connected, UnsupportedVersion
    // when the greeting was not understood, else the service's own answer to it. After a refused
    // greeting the connection stays open.
    ErrorCode connectToService(const std::string& name = "tovex");
    void disconnectFromService(); // waits for a running exchange

    RequestOutcome request(const CPMessage& request, CPMessage& reply) override;
    bool isBusy() const override;
    bool isConnected() const override { return m_connected; }

signals:
    // The connection was lost. Comes on the thread whose exchange failed, else on the GUI thread.
    void disconnected();

public slots:
    void slotDisconnect(); // closes, and announces it in any case

private:
    struct Outcome : RequestOutcome {
        bool lost = false; // the connection was closed
    };

    // Both with the lock held.
    Outcome transact(const CPMessage& request, CPMessage& reply, int32_t timeout_ms);
    void close();

    void announceLoss();
    void checkPeer();

    const int32_t m_request_time;
    mutable QMutex m_lock; // held for a whole exchange; guards m_pipe
    CPClientConnectionPipe m_pipe;
    std::atomic<bool> m_connected = false;
    QTimer m_watch; // notices a service that leaves between two exchanges
};
