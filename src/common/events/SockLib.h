// SockLib.h
// The system's socket calls, started once per process, with their errors as ErrorCode where a caller
// treats them apart. The operations without an ErrorCode answer what the system answers.
#pragma once

#include "common/results/ErrorCode.h"

#include <winsock2.h>
#include <ws2tcpip.h>

// Details of a failed connection, for the reasons that have some.
struct SockErrorInfo {
    enum Reason : uint32_t { Unreachable = 1, Refused = 3, NoBuffer = 4, NoNetwork = 5 }; // NoBuffer: or no status
    static constexpr uint32_t Sockets = 4;

    uint32_t reason = 0;
    uint32_t source = 0;
    uint32_t error = 0; // of the system
};

class SockLib {
public:
    static SockLib& instance(); // raises std::runtime_error when the system has no sockets

    SOCKET socket(int family, int type, int protocol) const { return ::socket(family, type, protocol); }
    ErrorCode create_socket(int family, int type, int protocol, SOCKET& socket) const;
    int closesocket(SOCKET socket) const { return ::closesocket(socket); }
    int shutdown(SOCKET socket, int how) const { return ::shutdown(socket, how); }

    int set_option(SOCKET socket, int level, int name, const void* value, int size) const;
    int get_option(SOCKET socket, int level, int name, void* value, int& size) const;
    ErrorCode ioctl(SOCKET socket, long command, u_long& argument) const;

    ErrorCode bind(SOCKET socket, const sockaddr* address, int length) const;
    ErrorCode listen(SOCKET socket, int backlog) const;
    SOCKET accept(SOCKET socket, sockaddr* address, int* length) const { return ::accept(socket, address, length); }
    ErrorCode accept(SOCKET socket, sockaddr* address, int* length, SOCKET& accepted) const;

    int connect(SOCKET socket, const sockaddr* address, int length) const { return ::connect(socket, address, length); }
    ErrorCode connect(SOCKET socket, const sockaddr* address, int length, SockErrorInfo& info) const;
    ErrorCode connect_result(SOCKET socket, SockErrorInfo& info) const; // of a connect that did not wait

    int recv(SOCKET socket, void* buffer, int size, int flags) const;
    int recvfrom(SOCKET socket, void* buffer, int size, int flags, sockaddr* address, int* length) const;
    int sendto(SOCKET socket, const void* data, int size, int flags, const sockaddr* address, int length) const;

    int getsockname(SOCKET socket, sockaddr* address, int* length) const { return ::getsockname(socket, address, length); }
    int getpeername(SOCKET socket, sockaddr* address, int* length) const { return ::getpeername(socket, address, length); }
    int getaddrinfo(const char* node, const char* service, const addrinfo* hints, addrinfo** result) const;
    void freeaddrinfo(addrinfo* list) const { ::freeaddrinfo(list); }

    int last_error() const { return WSAGetLastError(); }
    void set_last_error(int error) const { WSASetLastError(error); }

    static ErrorCode map_connect_error(int error, SockErrorInfo& info);
    static ErrorCode map_addrinfo_error(int result);

private:
    SockLib();
    ~SockLib() { WSACleanup(); }
};
