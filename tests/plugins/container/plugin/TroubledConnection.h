// TroubledConnection.h
// The connection to the real service, on which a test can let single requests fail.
#pragma once

#include "client/connection/CPQtConnectionPipe.h"
#include "protocol/messages/SessionMessages.h"

#include <functional>
#include <map>
#include <mutex>
#include <vector>

class TroubledConnection final : public ConnectionInterface {
public:
    CPQtConnectionPipe pipe;

    // The next request of the type is refused and does not reach the service.
    void refuse(CPType type, ErrorCode code) { next(type).refusal = code; }
    // Done just before the next request of the type.
    void before(CPType type, std::function<void()> event) { next(type).event = std::move(event); }
    // The service's task is said to have failed, when it is asked for next.
    void fail_task(ErrorCode code) { next(MessageType::TaskProgressReq).task_failure = code; }

    size_t count(CPType type) const // of the requests so far
    {
        const std::lock_guard lock(m_lock);
        return size_t(std::count(m_requests.begin(), m_requests.end(), type));
    }
    void forget_requests()
    {
        const std::lock_guard lock(m_lock);
        m_requests.clear();
    }

    RequestOutcome request(const CPMessage& request, CPMessage& reply) override
    {
        const Trouble trouble = take(request.type());
        if (trouble.event)
            trouble.event();
        if (trouble.refusal != Error::Success)
            return {Error::ErrorReply, trouble.refusal};
        const RequestOutcome outcome = pipe.request(request, reply);
        if (trouble.task_failure != Error::Success) {
            auto& progress = dynamic_cast<CPMTaskProgressReply&>(reply);
            progress.state = TaskProgressInfo::Failed;
            progress.error = trouble.task_failure;
        }
        return outcome;
    }
    bool isBusy() const override { return busy || pipe.isBusy(); }
    bool isConnected() const override { return pipe.isConnected(); }

    bool busy = false; // seems to be

private:
    struct Trouble {
        ErrorCode refusal = Error::Success;
        ErrorCode task_failure = Error::Success;
        std::function<void()> event;
    };

    Trouble& next(CPType type)
    {
        const std::lock_guard lock(m_lock);
        return m_troubles[type];
    }
    Trouble take(CPType type)
    {
        const std::lock_guard lock(m_lock);
        m_requests.push_back(type);
        return std::exchange(m_troubles[type], {});
    }

    mutable std::mutex m_lock; // a thread asks too
    std::map<CPType, Trouble> m_troubles;
    std::vector<CPType> m_requests;
};
