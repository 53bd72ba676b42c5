#include "common/network/IPAddr.h"

#include "common/text/TextFormat.h"

#include <cctype>
#include <cstdlib>
#include <stdexcept>
#include <winsock2.h>

namespace {

constexpr size_t LongestAddress = 15;

// The system's own conversion answers the same for this address and for an error.
bool is_broadcast(const std::string& text)
{
    return text == "255.255.255.255" || _stricmp(text.c_str(), "0xFFFFFFFF") == 0;
}

}

IPAddr::IPAddr(const std::string& text)
{
    if (parse(text) != 0)
        throw std::invalid_argument("IPAddr: Bad IP-address format.");
}

int IPAddr::parse(const std::string& text)
{
    if (text.empty()) {
        address = 0;
        return 0;
    }
    if (text.size() > LongestAddress || !std::isdigit(static_cast<unsigned char>(text[0])))
        return -1;
    const uint32_t parsed = inet_addr(text.c_str());
    if (parsed == INADDR_NONE && !is_broadcast(text))
        return -1;
    address = parsed;
    return 0;
}

void IPAddr::set_host_order(uint32_t value)
{
    address = htonl(value);
}

std::string IPAddr::to_string() const
{
    const uint32_t value = ntohl(address);
    return format_string("%u.%u.%u.%u", value >> 24, value >> 16 & 255, value >> 8 & 255, value & 255);
}

SockIPAddr::SockIPAddr(const std::string& text)
{
    if (parse(text) != 0)
        throw std::invalid_argument("SockIPAddr: Bad Socket IP-address format.");
}

int SockIPAddr::parse(const std::string& text)
{
    const size_t colon = text.find(':');
    unsigned long parsed_port = 0;
    if (colon != std::string::npos) {
        const char* port_text = text.c_str() + colon + 1;
        char* end = nullptr;
        parsed_port = std::strtoul(port_text, &end, 0);
        if (*end || parsed_port > UINT16_MAX)
            return -1;
    }
    if (ip.parse(text.substr(0, colon)) != 0)
        return -1;
    if (colon != std::string::npos)
        set_port(static_cast<uint16_t>(parsed_port));
    return 0;
}

void SockIPAddr::set_port(uint16_t value)
{
    port = htons(value);
}

std::string SockIPAddr::to_string() const
{
    return ip.to_string() + ':' + std::to_string(ntohs(port));
}

void SockIPAddr::to_sockaddr(sockaddr_in& address) const
{
    address = {};
    address.sin_family = AF_INET;
    address.sin_port = port;
    address.sin_addr.s_addr = ip.address;
}

bool is_valid_sock_ip_addr(const std::string& text)
{
    return SockIPAddr().parse(text) == 0;
}
