// EventsPool.h
// The armed events of one kind. The engine's lock guards the pools and every event's state.
#pragma once

#include "common/events/XList.h"
#include "common/results/ErrorCode.h"
#include "common/threads/ScopedHandle.h"

#include <chrono>
#include <cstdint>

class SocketEventsPoolSection;
class WaitSet;

// Called with the event's context and the state bits that fired.
using EventHandler = void (*)(void* context, uint32_t* code);

namespace EventState {
inline constexpr uint16_t Set = 0x01;       // generic events: fire once
inline constexpr uint16_t Armed = 0x02;     // timers
inline constexpr uint16_t Periodic = 0x04;  // timers: stay armed
inline constexpr uint16_t Read = 0x08;      // sockets: data or a connection came in
inline constexpr uint16_t KeepRead = 0x10;  // sockets: stay armed when this fires
inline constexpr uint16_t Write = 0x20;     // sockets: room to send, or connected
inline constexpr uint16_t KeepWrite = 0x40;
inline constexpr uint16_t Close = 0x80;
}

// Users hold a pointer to it as the event's identity; it stays the engine's.
struct EngineEvent : XListNode {
    enum Kind : uint8_t { Generic, Timer, Socket };

    uint16_t state = 0; // 0: disarmed and in no pool
    Kind kind = Generic;
    bool registered = false; // belongs to a user
    EventHandler handler = nullptr;
    void* context = nullptr;
    uintptr_t socket = 0;
    SocketEventsPoolSection* section = nullptr; // of an armed socket
};

class EventsPool {
public:
    virtual ~EventsPool() = default;

    bool empty() const { return m_members.empty(); }
    size_t size() const { return m_members.size(); }

    void add(EngineEvent& event) { m_members.push_back(event); }
    // Out of the pool, or out of the dispatch that is going on.
    void remove(EngineEvent& event) { event.unlink(); }

    // Fires every member once, in order. What a handler arms waits for the next time,
    // what it removes doesn't fire.
    void dispatch();

protected:
    virtual void fire(EngineEvent& event);

private:
    XList<EngineEvent> m_members;
};

// Ticks don't drift, and a change of the computer's clock doesn't move them.
class TimerEventsPool final : public EventsPool {
public:
    explicit TimerEventsPool(uint32_t milliseconds);

    ErrorCode start(WaitSet& waits);
    ErrorCode on_tick();

private:
    void fire(EngineEvent& event) override;
    ErrorCode arm();

    using Clock = std::chrono::steady_clock;

    const std::chrono::milliseconds m_period;
    ScopedHandle m_timer;
    Clock::time_point m_next_due;
};
