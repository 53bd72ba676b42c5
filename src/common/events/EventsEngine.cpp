#include "common/events/EventsEngine.h"

#include "common/events/SocketEventInterface.h"
#include "common/events/WaitSet.h"
#include "common/results/ErrorCodeException.h"

#include <algorithm>
#include <new>

namespace {

// By EngineEvent::Kind.
constexpr uint16_t AcceptedBits[] = {
    EventState::Set,
    EventState::Armed | EventState::Periodic,
    EventState::Read | EventState::KeepRead | EventState::Write | EventState::KeepWrite | EventState::Close,
};

size_t sections_for(uint32_t wait_handles)
{
    return std::clamp<size_t>(wait_handles, 2, WaitSet::MostHandles) - 1;
}

}

EventsEngineSys::EventsEngineSys(uint32_t tick_milliseconds, uint32_t wait_handles)
    : m_timers(tick_milliseconds), m_sockets(sections_for(wait_handles))
{
}

EngineEvent* EventsEngineSys::add_generic_event(EventHandler handler, void* context)
{
    return add(EngineEvent::Generic, handler, context, 0);
}

EngineEvent* EventsEngineSys::add_event(EventHandler handler, void* context)
{
    return add(EngineEvent::Timer, handler, context, 0);
}

EngineEvent* EventsEngineSys::add_socket_event(EventHandler handler, void* context, uintptr_t socket)
{
    return add(EngineEvent::Socket, handler, context, socket);
}

EngineEvent* EventsEngineSys::add(EngineEvent::Kind kind, EventHandler handler, void* context, uintptr_t socket)
{
    if (!handler)
        return nullptr;
    MutexLock lock(m_lock);
    EngineEvent* event = m_free.pop_front();
    try {
        if (!event)
            event = &m_events.emplace_back();
    } catch (const std::bad_alloc&) {
        return nullptr;
    }
    event->kind = kind;
    event->registered = true;
    event->handler = handler;
    event->context = context;
    event->socket = socket;
    return event;
}

ErrorCode EventsEngineSys::set_event_state(EngineEvent* event, uint16_t value, uint16_t mask)
{
    if (!event)
        return Error::InvalidArgument;
    MutexLock lock(m_lock);
    if (!event->registered)
        return Error::NotFound;
    const uint16_t changed = mask & AcceptedBits[event->kind];
    return apply(*event, (event->state & ~changed) | (value & changed));
}

ErrorCode EventsEngineSys::apply(EngineEvent& event, uint16_t new_state)
{
    if (event.kind == EngineEvent::Socket)
        return m_sockets.apply(event, new_state);
    if (new_state == EventState::Periodic)
        return Error::InvalidArgument;
    EventsPool& pool = event.kind == EngineEvent::Timer ? m_timers : m_generic;
    if (new_state == 0)
        pool.remove(event);
    else if (event.state == 0)
        pool.add(event);
    event.state = new_state;
    return Error::Success;
}

ErrorCode EventsEngineSys::free_event(EngineEvent* event)
{
    if (!event)
        return Error::InvalidArgument;
    MutexLock lock(m_lock);
    if (!event->registered)
        return Error::NotFound;
    apply(*event, 0);
    event->registered = false;
    m_free.push_back(*event);
    return Error::Success;
}

ErrorCode EventsEngineSys::run()
{
    MutexLock lock(m_lock);
    WaitSet waits;
    ErrorCode result = m_timers.start(waits);
    if (result == Error::Success)
        result = m_sockets.start(waits);
    while (result == Error::Success && m_running) {
        if (m_generic.empty())
            result = waits.wait(lock);
        else
            m_generic.dispatch();
    }
    return result;
}

ErrorCode EventsEngineSys::create_socket_event(uintptr_t socket, SocketEventHandler* handler,
                                               std::unique_ptr<SocketEvent>& event)
{
    try {
        event = std::make_unique<SocketEventInterface>(socket, handler, *this);
        return Error::Success;
    } catch (...) {
        return error_code_of_current_exception();
    }
}

void EventsEngineSys::delete_socket_event(std::unique_ptr<SocketEvent>)
{
    // Its end frees it and deselects the socket.
}
