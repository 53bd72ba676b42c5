// LogTargetSyslog.h
// Sends every entry as one datagram to each syslog receiver. The facility is 19 (local use 3),
// the severity is the entry's level.
#pragma once

#include "common/events/SockLib.h"
#include "common/network/IPAddr.h"
#include "common/threads/Mutex.h"
#include "service/log/LogTarget.h"

#include <string>
#include <vector>

class LogTargetSyslog final : public LogTarget {
public:
    static constexpr size_t MaximumReceivers = 8;

    LogTargetSyslog() : LogTarget(3), m_sockets(SockLib::instance()) {}
    ~LogTargetSyslog() override { close(); }

    ErrorCode open() override;
    void close() override;
    void write(const LogMessage& message, uint32_t level) override;

    // A dotted address, with ":" and a port when that is not 514.
    ErrorCode add_address(const std::string& address);
    void clear_addresses();

private:
    const Mutex m_mutex; // guards the socket and the receivers
    SockLib& m_sockets;
    SOCKET m_socket = INVALID_SOCKET;
    std::vector<SockIPAddr> m_receivers;
};
