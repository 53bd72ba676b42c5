// SocketEventsPool.h
// The armed socket events, spread over sections: the sockets of a section share one handle to wait on,
// because one wait takes 64 handles only.
#pragma once

#include "common/events/EventsPool.h"

#include <memory>
#include <vector>

class SocketEventsPoolSection final : public EventsPool {
public:
    SocketEventsPoolSection();

    // Tells the system which network events to report; none for state 0.
    ErrorCode select(const EngineEvent& event) const;
    ScopedHandle::Handle signal() const { return m_signal.get(); }

private:
    void fire(EngineEvent& event) override;

    ScopedHandle m_signal;
};

class SocketEventsPool {
public:
    explicit SocketEventsPool(size_t sections);

    ErrorCode start(WaitSet& waits);

    // Arms the event in the section with the fewest members, changes it where it is, or disarms it.
    ErrorCode apply(EngineEvent& event, uint16_t new_state);

    const std::vector<std::unique_ptr<SocketEventsPoolSection>>& sections() const { return m_sections; }

private:
    std::vector<std::unique_ptr<SocketEventsPoolSection>> m_sections;
};
