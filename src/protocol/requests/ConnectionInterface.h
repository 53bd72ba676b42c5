// ConnectionInterface.h
// How everything in a GUI program asks the service: one request, one reply. Any thread may ask;
// exchanges run one after another.
#pragma once

#include "common/results/ErrorCode.h"

class CPMessage;

class ConnectionInterface {
public:
    virtual ~ConnectionInterface() = default;

    // Success when `reply` was filled, ErrorReply when the service refused. A lost connection is announced
    // before this returns: windows and plug-ins of the caller may be closed by then.
    virtual ErrorCode request(const CPMessage& request, CPMessage& reply, bool flag = false) = 0;

    // Of the calling thread's last request: Success, the service's own code when it refused,
    // InputOutput for every other failure.
    virtual ErrorCode lastError() const = 0;

    virtual void prepareForDialog() {}

    virtual bool isBusy() const = 0; // an exchange is running
    virtual bool isConnected() const = 0;
};
