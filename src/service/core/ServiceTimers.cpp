#include "service/core/ServiceTimers.h"

#include <process.h>
#include <windows.h>

ErrorCode ServiceTimers::start()
{
    EngineEvent* tick = m_engine.add_event(on_timer_event, this);
    if (!tick || m_engine.set_event_state(tick, 0xffff, 0xffff) != Error::Success)
        return Error::OutOfMemory;
    m_worker = ScopedHandle(reinterpret_cast<HANDLE>(_beginthreadex(nullptr, 0, worker_main, this, 0, nullptr)));
    return m_worker ? Error::Success : Error::OutOfMemory;
}

void ServiceTimers::stop()
{
    constexpr DWORD patience_ms = 5000;
    if (!m_worker)
        return;
    m_engine.stop();
    if (WaitForSingleObject(m_worker.get(), patience_ms) != WAIT_OBJECT_0)
        TerminateThread(m_worker.get(), 1);
    m_worker.close();
}

void ServiceTimers::on_timer_event(void* self, uint32_t*)
{
    static_cast<ServiceTimers*>(self)->m_timers.tick();
}

unsigned ServiceTimers::worker_main(void* self)
{
    static_cast<ServiceTimers*>(self)->m_engine.run();
    return 0;
}
