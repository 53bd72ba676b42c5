// LogTargetSyslog.cpp
#include "service/log/LogTargetSyslog.h"

#include "common/text/TextFormat.h"

namespace {
constexpr uint16_t DefaultPort = 514;
constexpr uint32_t LocalUse3 = 19 * 8;
constexpr size_t MaximumDatagram = 1024;
}

ErrorCode LogTargetSyslog::open()
{
    MutexLock lock(m_mutex);
    if (m_socket != INVALID_SOCKET)
        return Error::AlreadyExists;
    m_socket = m_sockets.socket(AF_INET, SOCK_DGRAM, IPPROTO_UDP);
    return m_socket == INVALID_SOCKET ? Error::Network : Error::Success;
}

void LogTargetSyslog::close()
{
    MutexLock lock(m_mutex);
    if (m_socket != INVALID_SOCKET)
        m_sockets.closesocket(m_socket);
    m_socket = INVALID_SOCKET;
}

void LogTargetSyslog::write(const LogMessage& message, uint32_t level)
{
    MutexLock lock(m_mutex);
    if (m_receivers.empty())
        return;
    std::string datagram =
        format_string("<%u>%s %s %.6u %s <%s>: %s", LocalUse3 + level, message.time.format("%L").c_str(), message.host,
                      message.id, format_message_id(message.code, true).c_str(), message.user, message.text);
    if (datagram.size() > MaximumDatagram)
        datagram.resize(MaximumDatagram);

    for (const SockIPAddr& receiver : m_receivers) {
        sockaddr_in address;
        receiver.to_sockaddr(address);
        m_sockets.sendto(m_socket, datagram.data(), datagram.size(), 0, reinterpret_cast<const sockaddr*>(&address),
                         sizeof(address));
    }
}

ErrorCode LogTargetSyslog::add_address(const std::string& address)
{
    MutexLock lock(m_mutex);
    if (m_receivers.size() >= MaximumReceivers)
        return Error::LimitReached;
    SockIPAddr receiver;
    receiver.set_port(DefaultPort);
    if (receiver.parse(address) != 0)
        return Error::InvalidArgument;
    m_receivers.push_back(receiver);
    return Error::Success;
}

void LogTargetSyslog::clear_addresses()
{
    MutexLock lock(m_mutex);
    m_receivers.clear();
}
