#include "common/events/EventsPool.h"

#include "common/events/WaitSet.h"

#include <algorithm>
#include <stdexcept>
#include <windows.h>

void EventsPool::dispatch()
{
    XList<EngineEvent> pass;
    m_members.move_to(pass);
    while (EngineEvent* event = pass.pop_front()) {
        fire(*event);
        if (event->state != 0 && !event->linked())
            add(*event);
    }
}

void EventsPool::fire(EngineEvent& event)
{
    event.state = 0;
    uint32_t code = EventState::Set;
    event.handler(event.context, &code);
}

TimerEventsPool::TimerEventsPool(uint32_t milliseconds)
    : m_period(milliseconds), m_timer(CreateWaitableTimerW(nullptr, FALSE, nullptr))
{
    if (!m_timer)
        throw std::runtime_error("TimerEventsPool::TimerEventsPool: Unable to create timer ticker.");
}

ErrorCode TimerEventsPool::start(WaitSet& waits)
{
    const ErrorCode result = waits.add(m_timer.get(), [this] { return on_tick(); });
    if (result != Error::Success)
        return result;
    m_next_due = Clock::now() + m_period;
    return arm();
}

ErrorCode TimerEventsPool::on_tick()
{
    m_next_due += m_period;
    const ErrorCode result = arm();
    dispatch();
    return result;
}

ErrorCode TimerEventsPool::arm()
{
    using HundredNanoseconds = std::chrono::duration<int64_t, std::ratio<1, 10'000'000>>;
    const auto rest = std::chrono::duration_cast<HundredNanoseconds>(m_next_due - Clock::now());
    LARGE_INTEGER due;
    due.QuadPart = -std::max<int64_t>(rest.count(), 1); // negative: from now on
    return SetWaitableTimer(m_timer.get(), &due, 0, nullptr, nullptr, FALSE) ? Error::Success : Error::Failure;
}

void TimerEventsPool::fire(EngineEvent& event)
{
    if (!(event.state & EventState::Periodic))
        event.state = 0;
    uint32_t code = EventState::Armed;
    event.handler(event.context, &code);
}
