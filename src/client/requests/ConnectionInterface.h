// ConnectionInterface.h
// How everything in a GUI program asks the service: one request, one reply. Any thread may ask;
// exchanges run one after another.
#pragma once

#include "common/results/ErrorCode.h"

#include <QString>

#include <memory>
#include <mutex>

class CPMessage;

// Holds what the others are told meanwhile. It may outlive the connection.
using TaskClaim = std::shared_ptr<const QString>;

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

    virtual bool isBusy() const = 0; // an exchange is running
    virtual bool isConnected() const = 0;

    // The service runs one task for each connection. Whoever starts one holds this from the request until it has seen
    // the task's end, or nobody could tell whose end it was. Null while somebody else holds it: `message` becomes what
    // he has left for the user then.
    TaskClaim claimTask(const QString& message_for_others, QString& message);

private:
    std::mutex m_claim_lock; // threads start tasks too
    std::weak_ptr<const QString> m_claim;
};
