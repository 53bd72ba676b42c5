// ServiceTimers.h
// The clock of the service: a thread of its own drives the events engine, whose ticks move the timers.
#pragma once

#include "common/events/EventsEngine.h"
#include "common/events/VtimersPool.h"

class ServiceTimers {
public:
    ServiceTimers() = default;
    ~ServiceTimers() { stop(); }
    ServiceTimers(const ServiceTimers&) = delete;
    ServiceTimers& operator=(const ServiceTimers&) = delete;

    // OutOfMemory when the system has no thread or event left.
    ErrorCode start();

    // Safe to call again. A timer that hangs is not waited for.
    void stop();

    EventsEngine& engine() { return m_engine; }
    VtimersPool& timers() { return m_timers; }

private:
    static constexpr uint32_t tick_ms = 100;

    static void on_timer_event(void* self, uint32_t* code);
    static unsigned __stdcall worker_main(void* self);

    VtimersPool m_timers{tick_ms};
    EventsEngineSys m_engine{tick_ms, 2};
    ScopedHandle m_worker;
};
