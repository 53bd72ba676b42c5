// SyslogReceiver.h
// Takes datagrams on a free port of this computer.
#pragma once

#include "common/events/SockLib.h"

#include <stdexcept>
#include <string>

class SyslogReceiver {
public:
    SyslogReceiver()
    {
        sockaddr_in address = {};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        int size = sizeof(address);
        SockLib::instance(); // starts the socket library
        m_socket = socket(AF_INET, SOCK_DGRAM, IPPROTO_UDP);
        if (bind(m_socket, reinterpret_cast<sockaddr*>(&address), size) != 0
            || getsockname(m_socket, reinterpret_cast<sockaddr*>(&address), &size) != 0)
            throw std::runtime_error("no port for a syslog receiver");
        m_port = ntohs(address.sin_port);
    }
    ~SyslogReceiver() { closesocket(m_socket); }
    SyslogReceiver(const SyslogReceiver&) = delete;
    SyslogReceiver& operator=(const SyslogReceiver&) = delete;

    std::string address() const { return "127.0.0.1:" + std::to_string(m_port); }

    // The next datagram, or nothing when none comes in time.
    std::string receive(DWORD milliseconds = 5000)
    {
        setsockopt(m_socket, SOL_SOCKET, SO_RCVTIMEO, reinterpret_cast<const char*>(&milliseconds), sizeof(milliseconds));
        char datagram[2000];
        const int size = recv(m_socket, datagram, sizeof(datagram), 0);
        return std::string(datagram, std::max(size, 0));
    }

private:
    SOCKET m_socket;
    uint16_t m_port;
};
