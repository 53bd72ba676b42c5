// ConnectionInterface.h
// How everything in a GUI program asks the service: one request, one reply. Any thread may ask;
// exchanges run one after another.
#pragma once

#include "common/results/ErrorCode.h"

class CPMessage;

// What became of one request.
struct RequestOutcome {
    ErrorCode result = Error::Success;       // of the exchange: ErrorReply when the service refused
    ErrorCode service_code = Error::Success; // why it refused

    // For those who need not tell a lost connection from a reply that nobody understands: Success, the
    // service's own code when it refused, InputOutput for every other failure.
    ErrorCode code() const
    {
        if (result == Error::Success)
            return Error::Success;
        return service_code != Error::Success ? service_code : ErrorCode(Error::InputOutput);
    }
};

class ConnectionInterface {
public:
    virtual ~ConnectionInterface() = default;

    // Success when `reply` was filled. A lost connection is announced before this returns: windows and plug-ins
    // of the caller may be closed by then.
    virtual RequestOutcome request(const CPMessage& request, CPMessage& reply) = 0;

    virtual void prepareForDialog() {}

    virtual bool isBusy() const = 0; // an exchange is running
    virtual bool isConnected() const = 0;
};
