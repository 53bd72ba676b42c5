#include "client/connection/CPQtConnectionPipe.h"

#include "protocol/messages/BaseMessages.h"
#include "protocol/messages/ReadReply.h"

#include <QCoreApplication>

namespace {

constexpr int32_t connect_time = 30000; // ms, as all of these
constexpr int32_t greeting_time = 60000;
constexpr int watch_interval = 500;

}

CPQtConnectionPipe::CPQtConnectionPipe(int32_t request_time_ms) : m_request_time(request_time_ms)
{
    m_watch.setInterval(watch_interval);
    connect(&m_watch, &QTimer::timeout, this, &CPQtConnectionPipe::checkPeer);
}

ErrorCode CPQtConnectionPipe::connectToService(const std::string& name)
{
    QMutexLocker lock(&m_lock);
    if (m_connected)
        return Error::Busy;
    if (m_pipe.open(std::wstring(name.begin(), name.end()), connect_time) != Error::Success)
        return Error::Failure;
    m_connected = true;
    m_watch.start();

    CPMSuccessReply reply;
    const Outcome outcome = transact(CPMHelloReq(), reply, greeting_time);
    lock.unlock();
    if (outcome.lost)
        announceLoss();
    if (outcome.result == Error::Success)
        return Error::Success;
    return outcome.service_code != Error::Success ? outcome.service_code : Error::UnsupportedVersion;
}

void CPQtConnectionPipe::disconnectFromService()
{
    QMutexLocker lock(&m_lock);
    close();
}

RequestOutcome CPQtConnectionPipe::request(const CPMessage& request, CPMessage& reply)
{
    QMutexLocker lock(&m_lock);
    const bool waits_for_work = request.type() == MessageType::TaskCancelReq; // until the cancelled task has put things right
    const Outcome outcome = transact(request, reply, waits_for_work ? CPConnectionPipe::no_time_limit : m_request_time);
    lock.unlock();
    if (outcome.lost)
        announceLoss();
    return outcome;
}

bool CPQtConnectionPipe::isBusy() const
{
    if (!m_lock.tryLock())
        return true;
    m_lock.unlock();
    return false;
}

CPQtConnectionPipe::Outcome CPQtConnectionPipe::transact(const CPMessage& request, CPMessage& reply, int32_t timeout_ms)
{
    NetPacket packet;
    if (const ErrorCode result = request.write_packet(packet); result != Error::Success)
        return {{result}};

    ErrorCode result = m_pipe.send_packet(packet);
    packet.wipe();
    if (result == Error::Success)
        result = m_pipe.receive_packet(packet, timeout_ms);
    if (result != Error::Success) {
        // What is left of the frame would be taken for the next reply.
        const bool lost = m_connected;
        close();
        return {{result}, lost};
    }

    ErrorCode service_code = Error::Success;
    result = read_reply(packet, reply, service_code);
    return {{result, service_code}};
}

void CPQtConnectionPipe::close()
{
    m_pipe.close();
    m_connected = false;
}

void CPQtConnectionPipe::slotDisconnect()
{
    disconnectFromService();
    emit disconnected();
}

void CPQtConnectionPipe::announceLoss()
{
    emit disconnected();
    QCoreApplication::processEvents();
}

void CPQtConnectionPipe::checkPeer()
{
    if (!m_lock.tryLock())
        return; // the running exchange will notice
    const bool lost = m_connected && !m_pipe.has_peer();
    if (lost)
        close();
    m_lock.unlock();
    if (!m_connected)
        m_watch.stop();
    if (lost)
        emit disconnected();
}
