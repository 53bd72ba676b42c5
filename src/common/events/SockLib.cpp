#include "common/events/SockLib.h"

#include <stdexcept>

namespace {

struct Mapping {
    int error;
    ErrorCode code;
};

template <size_t Size> ErrorCode map(int error, const Mapping (&table)[Size])
{
    for (const Mapping& mapping : table) {
        if (mapping.error == error)
            return mapping.code;
    }
    return Error::Failure;
}

template <size_t Size> ErrorCode map_result(int result, const Mapping (&table)[Size])
{
    return result == SOCKET_ERROR ? map(WSAGetLastError(), table) : Error::Success;
}

constexpr Mapping SocketErrors[] = {
    {WSAEMFILE, Error::LimitReached},
    {WSAEPROTOTYPE, Error::InvalidArgument},
    {WSAEPROTONOSUPPORT, Error::InvalidArgument},
    {WSAESOCKTNOSUPPORT, Error::InvalidArgument},
    {WSAEAFNOSUPPORT, Error::InvalidArgument},
    {WSAENETDOWN, Error::NotConnected},
    {WSANOTINITIALISED, Error::NotConnected},
    {WSAENOBUFS, Error::OutOfMemory},
};

constexpr Mapping ControlErrors[] = {
    {WSAEFAULT, Error::InvalidArgument},
    {WSAENOTSOCK, Error::InvalidArgument},
    {WSAENETDOWN, Error::NotConnected},
    {WSANOTINITIALISED, Error::NotConnected},
};

constexpr Mapping BindErrors[] = {
    {WSAEACCES, Error::NotConnected},
    {WSAEFAULT, Error::InvalidArgument},
    {WSAEINVAL, Error::Busy},
    {WSAENOTSOCK, Error::InvalidArgument},
    {WSAEADDRINUSE, Error::Busy},
    {WSAEADDRNOTAVAIL, Error::InvalidArgument},
    {WSAENETDOWN, Error::NotConnected},
    {WSAENOBUFS, Error::OutOfMemory},
    {WSANOTINITIALISED, Error::NotConnected},
};

constexpr Mapping ListenErrors[] = {
    {WSAEINVAL, Error::Busy},
    {WSAEMFILE, Error::LimitReached},
    {WSAENOTSOCK, Error::InvalidArgument},
    {WSAEOPNOTSUPP, Error::InvalidArgument},
    {WSAEADDRINUSE, Error::Busy},
    {WSAEADDRNOTAVAIL, Error::InvalidArgument},
    {WSAENETDOWN, Error::NotConnected},
    {WSAENOBUFS, Error::OutOfMemory},
    {WSAEISCONN, Error::Busy},
    {WSANOTINITIALISED, Error::NotConnected},
};

constexpr Mapping AcceptErrors[] = {
    {WSAEINTR, Error::Network},
    {WSAEFAULT, Error::InvalidArgument},
    {WSAEINVAL, Error::NotConnected},
    {WSAEMFILE, Error::LimitReached},
    {WSAEWOULDBLOCK, Error::Busy},
    {WSAEINPROGRESS, Error::Network},
    {WSAENOTSOCK, Error::InvalidArgument},
    {WSAEOPNOTSUPP, Error::InvalidArgument},
    {WSAENETDOWN, Error::Network},
    {WSAECONNRESET, Error::Network},
    {WSAENOBUFS, Error::OutOfMemory},
    {WSANOTINITIALISED, Error::NotConnected},
};

constexpr Mapping ConnectErrors[] = {
    {WSAEWOULDBLOCK, Error::Busy},
    {WSAEINPROGRESS, Error::Busy},
    {WSAEALREADY, Error::Busy},
    {WSAEAFNOSUPPORT, Error::AddressNotAvailable},
    {WSAEADDRNOTAVAIL, Error::AddressNotAvailable},
    {WSAETIMEDOUT, Error::TimeOut},
    {WSANOTINITIALISED, Error::NotConnected},
};

// These answer Network and tell more.
constexpr struct {
    int error;
    SockErrorInfo::Reason reason;
} ConnectReasons[] = {
    {WSAEADDRINUSE, SockErrorInfo::NoNetwork},
    {WSAENETDOWN, SockErrorInfo::NoNetwork},
    {WSAENETUNREACH, SockErrorInfo::Unreachable},
    {WSAEHOSTUNREACH, SockErrorInfo::Unreachable},
    {WSAENOBUFS, SockErrorInfo::NoBuffer},
    {WSAECONNREFUSED, SockErrorInfo::Refused},
};

constexpr Mapping AddressErrors[] = {
    {0, Error::Success},
    {ERROR_NOT_ENOUGH_MEMORY, Error::OutOfMemory},
    {WSAEINVAL, Error::InvalidArgument},
    {WSAESOCKTNOSUPPORT, Error::InvalidArgument},
    {WSAEAFNOSUPPORT, Error::InvalidArgument},
    {WSATYPE_NOT_FOUND, Error::InvalidArgument},
    {WSAHOST_NOT_FOUND, Error::NotFound},
    {WSANO_RECOVERY, Error::NotFound},
    {WSATRY_AGAIN, Error::Busy},
};

}

SockLib& SockLib::instance()
{
    static SockLib library;
    return library;
}

SockLib::SockLib()
{
    WSADATA data;
    if (WSAStartup(MAKEWORD(2, 2), &data) != 0)
        throw std::runtime_error("SockLib::SockLib: WSAStartup() error");
}

ErrorCode SockLib::create_socket(int family, int type, int protocol, SOCKET& socket) const
{
    const SOCKET created = ::socket(family, type, protocol);
    if (created == INVALID_SOCKET)
        return map(WSAGetLastError(), SocketErrors);
    socket = created;
    return Error::Success;
}

int SockLib::set_option(SOCKET socket, int level, int name, const void* value, int size) const
{
    return ::setsockopt(socket, level, name, static_cast<const char*>(value), size);
}

int SockLib::get_option(SOCKET socket, int level, int name, void* value, int& size) const
{
    return ::getsockopt(socket, level, name, static_cast<char*>(value), &size);
}

ErrorCode SockLib::ioctl(SOCKET socket, long command, u_long& argument) const
{
    return map_result(::ioctlsocket(socket, command, &argument), ControlErrors);
}

ErrorCode SockLib::bind(SOCKET socket, const sockaddr* address, int length) const
{
    return map_result(::bind(socket, address, length), BindErrors);
}

ErrorCode SockLib::listen(SOCKET socket, int backlog) const
{
    return map_result(::listen(socket, backlog), ListenErrors);
}

ErrorCode SockLib::accept(SOCKET socket, sockaddr* address, int* length, SOCKET& accepted) const
{
    const SOCKET connection = ::accept(socket, address, length);
    if (connection == INVALID_SOCKET)
        return map(WSAGetLastError(), AcceptErrors);
    accepted = connection;
    return Error::Success;
}

ErrorCode SockLib::connect(SOCKET socket, const sockaddr* address, int length, SockErrorInfo& info) const
{
    return ::connect(socket, address, length) == 0 ? Error::Success : map_connect_error(WSAGetLastError(), info);
}

ErrorCode SockLib::connect_result(SOCKET socket, SockErrorInfo& info) const
{
    int error = 0;
    int size = sizeof error;
    if (get_option(socket, SOL_SOCKET, SO_ERROR, &error, size) != 0) {
        info = {SockErrorInfo::NoBuffer, SockErrorInfo::Sockets, static_cast<uint32_t>(WSAGetLastError())};
        return Error::NotConnected;
    }
    return error == 0 ? Error::Success : map_connect_error(error, info);
}

int SockLib::recv(SOCKET socket, void* buffer, int size, int flags) const
{
    return ::recv(socket, static_cast<char*>(buffer), size, flags);
}

int SockLib::recvfrom(SOCKET socket, void* buffer, int size, int flags, sockaddr* address, int* length) const
{
    return ::recvfrom(socket, static_cast<char*>(buffer), size, flags, address, length);
}

int SockLib::sendto(SOCKET socket, const void* data, int size, int flags, const sockaddr* address, int length) const
{
    return ::sendto(socket, static_cast<const char*>(data), size, flags, address, length);
}

int SockLib::getaddrinfo(const char* node, const char* service, const addrinfo* hints, addrinfo** result) const
{
    return ::getaddrinfo(node, service, hints, result);
}

ErrorCode SockLib::map_connect_error(int error, SockErrorInfo& info)
{
    for (const auto& entry : ConnectReasons) {
        if (entry.error == error) {
            info = {entry.reason, SockErrorInfo::Sockets, static_cast<uint32_t>(error)};
            return Error::Network;
        }
    }
    return map(error, ConnectErrors);
}

ErrorCode SockLib::map_addrinfo_error(int result)
{
    return map(result, AddressErrors);
}
