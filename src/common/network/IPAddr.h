// IPAddr.h
// IPv4 addresses, alone and with a port. Both are kept in network byte order.
#pragma once

#include <cstdint>
#include <string>

struct sockaddr_in;

struct IPAddr {
    uint32_t address = 0;

    IPAddr() = default;
    explicit IPAddr(const std::string& text); // raises std::invalid_argument

    // 0, or -1 with the address unchanged. An empty text is 0.0.0.0.
    int parse(const std::string& text);
    void set_host_order(uint32_t value);
    std::string to_string() const;

    bool operator==(const IPAddr&) const = default;
};

struct SockIPAddr {
    IPAddr ip;
    uint16_t port = 0;

    SockIPAddr() = default;
    explicit SockIPAddr(const std::string& text); // raises std::invalid_argument

    // "10.0.0.1" or "10.0.0.1:514"; without a port the present one stays. The port may be hexadecimal or octal.
    int parse(const std::string& text);
    void set_port(uint16_t value); // in host byte order
    std::string to_string() const;
    void to_sockaddr(sockaddr_in& address) const;

    bool operator==(const SockIPAddr&) const = default;
};

bool is_valid_sock_ip_addr(const std::string& text);
