#include "common/events/VtimersPool.h"

#include <stdexcept>

VtimersPool::VtimersPool(uint32_t tick_size, uint32_t now)
    : m_tick_size(tick_size), m_now(now), m_next_due(now)
{
    if (tick_size == 0)
        throw std::invalid_argument("VtimersPool::VtimersPool: tick_size must be nonzero.");
}

int VtimersPool::compare(uint32_t a, uint32_t b)
{
    if (a == b)
        return 0;
    return static_cast<int32_t>(a - b) < 0 ? -1 : 1;
}

void VtimersPool::start(Vtimer& timer, uint32_t ticks)
{
    MutexLock lock(m_lock);
    timer.m_due = m_now + (ticks ? ticks : 1);
    if (m_started.empty() || compare(timer.m_due, m_next_due) < 0)
        m_next_due = timer.m_due;
    if (!timer.linked())
        m_started.push_back(timer);
}

void VtimersPool::stop(Vtimer& timer)
{
    MutexLock lock(m_lock);
    if (!timer.linked())
        return;
    if (m_scan_position == &timer)
        m_scan_position = m_started.after(timer);
    timer.unhook();
}

void VtimersPool::tick()
{
    MutexLock lock(m_lock);
    ++m_now;
    if (m_started.empty() || compare(m_now, m_next_due) < 0)
        return;

    // Found anew from the timers that stay; `start` lowers it in the meantime.
    m_next_due = m_now + INT32_MAX;
    for (Vtimer* timer = m_started.front(); timer; timer = m_scan_position) {
        m_scan_position = m_started.after(*timer);
        if (compare(m_now, timer->m_due) < 0) {
            if (compare(timer->m_due, m_next_due) < 0)
                m_next_due = timer->m_due;
            continue;
        }
        timer->unhook();
        lock.unlock();
        try {
            timer->on_expired();
        } catch (...) {
            // One timer's failure must not keep the others from their turn.
        }
        lock.relock();
    }
}
