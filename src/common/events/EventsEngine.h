// EventsEngine.h
// The event loop of one worker thread: fires events that any thread arms.
#pragma once

#include "common/events/EventsPool.h"
#include "common/events/SocketEvent.h"
#include "common/events/SocketEventsPool.h"
#include "common/threads/Mutex.h"

#include <atomic>
#include <deque>
#include <memory>

class EventsEngine {
public:
    virtual ~EventsEngine() = default;

    // The handler stays the caller's and must outlive the event.
    virtual ErrorCode create_socket_event(uintptr_t socket, SocketEventHandler* handler,
                                          std::unique_ptr<SocketEvent>& event) = 0;
    virtual void delete_socket_event(std::unique_ptr<SocketEvent> event) = 0;
};

// Handlers run on the loop's thread with the engine's lock held. They may call the engine, and must not
// wait for threads that do. Arming a generic event doesn't wake the loop: it fires with the next tick.
class EventsEngineSys final : public EventsEngine {
public:
    // One of the wait handles is the timer's, each other one serves a section of the sockets.
    EventsEngineSys(uint32_t tick_milliseconds, uint32_t wait_handles);

    // All three answer null without a handler or without memory.
    EngineEvent* add_generic_event(EventHandler handler, void* context);
    EngineEvent* add_event(EventHandler handler, void* context); // fires with the ticks
    EngineEvent* add_socket_event(EventHandler handler, void* context, uintptr_t socket);

    // Changes the bits of `mask` (EventState) to those of `value`; bits of other kinds are ignored.
    // NotFound for an event that was freed.
    ErrorCode set_event_state(EngineEvent* event, uint16_t value, uint16_t mask);
    ErrorCode free_event(EngineEvent* event);

    // Runs until `stop`, which takes effect with the next tick, also when it came first.
    ErrorCode run();
    void stop() { m_running = false; }

    ErrorCode create_socket_event(uintptr_t socket, SocketEventHandler* handler,
                                  std::unique_ptr<SocketEvent>& event) override;
    void delete_socket_event(std::unique_ptr<SocketEvent> event) override;

    const SocketEventsPool& sockets() const { return m_sockets; }

private:
    EngineEvent* add(EngineEvent::Kind kind, EventHandler handler, void* context, uintptr_t socket);
    ErrorCode apply(EngineEvent& event, uint16_t new_state);

    Mutex m_lock; // guards everything below
    std::atomic<bool> m_running = true;
    EventsPool m_generic;
    TimerEventsPool m_timers;
    SocketEventsPool m_sockets;
    XList<EngineEvent> m_free;
    std::deque<EngineEvent> m_events; // all of them; none moves or goes before the engine does
};
