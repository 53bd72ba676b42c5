// SocketEventInterface.h
// The interest of one object in one socket, as an event of the engine.
#pragma once

#include "common/events/EventsEngine.h"

class SocketEventInterface final : public SocketEvent {
public:
    SocketEventInterface(uintptr_t socket, SocketEventHandler* handler, EventsEngineSys& engine);
    ~SocketEventInterface() override;

    ErrorCode enable(uint32_t directions) override;
    ErrorCode disable(uint32_t directions) override;

private:
    static void on_event(void* context, uint32_t* fired);

    SocketEventHandler* m_handler;
    EventsEngineSys& m_engine;
    EngineEvent* m_event;
};
