// VtimersPool.h
// Software timers counted in ticks. One periodic source calls `tick`.
#pragma once

#include "common/events/XList.h"
#include "common/threads/Mutex.h"

#include <cstdint>

// Belongs to its user, who stops it before destroying it.
class Vtimer : public XListNode {
public:
    virtual ~Vtimer() = default;

    // Once per expiry, without the pool's lock. May start and stop timers, this one too.
    virtual void on_expired() = 0;

private:
    friend class VtimersPool;

    uint32_t m_due = 0;
};

class VtimersPool {
public:
    // The tick's length in milliseconds is only kept for the pool's users.
    // Ticks are counted modulo 2^32 from `now` on.
    explicit VtimersPool(uint32_t tick_size, uint32_t now = 0);

    uint32_t tick_size() const { return m_tick_size; }

    // 0 ticks count as 1. Starting a started timer only changes when it is due.
    void start(Vtimer& timer, uint32_t ticks);
    void stop(Vtimer& timer);

    void tick(); // by one thread only

    // -1, 0 or 1: whether tick a lies before, at or after tick b.
    static int compare(uint32_t a, uint32_t b);

private:
    const uint32_t m_tick_size;
    Mutex m_lock; // guards everything below
    uint32_t m_now;
    uint32_t m_next_due; // no timer is due before
    XList<Vtimer> m_started;
    Vtimer* m_scan_position = nullptr; // looked at next by a running tick
};
