#include "common/events/SocketEventsPool.h"

#include "common/events/WaitSet.h"

#include <algorithm>
#include <stdexcept>
#include <winsock2.h>

namespace {

constexpr long ReadEvents = FD_READ | FD_ACCEPT;
constexpr long WriteEvents = FD_WRITE | FD_CONNECT;
constexpr uint16_t KeepBits = EventState::KeepRead | EventState::KeepWrite;

}

SocketEventsPoolSection::SocketEventsPoolSection() : m_signal(CreateEventW(nullptr, FALSE, FALSE, nullptr))
{
    if (!m_signal)
        throw std::runtime_error("SocketEventsPool::SocketEventsPool: init error.");
}

ErrorCode SocketEventsPoolSection::select(const EngineEvent& event) const
{
    const long network_events = (event.state & EventState::Read ? ReadEvents : 0)
        | (event.state & EventState::Write ? WriteEvents : 0) | (event.state & EventState::Close ? FD_CLOSE : 0);
    const int result = WSAEventSelect(event.socket, event.state ? m_signal.get() : nullptr, network_events);
    return result == 0 ? Error::Success : Error::Failure;
}

void SocketEventsPoolSection::fire(EngineEvent& event)
{
    WSANETWORKEVENTS occurred = {};
    if (WSAEnumNetworkEvents(event.socket, nullptr, &occurred) != 0)
        return;
    uint16_t reported = 0;
    if (occurred.lNetworkEvents & ReadEvents)
        reported |= EventState::Read | EventState::KeepRead;
    if (occurred.lNetworkEvents & WriteEvents)
        reported |= EventState::Write | EventState::KeepWrite;
    if (occurred.lNetworkEvents & FD_CLOSE)
        reported |= EventState::Close;
    const uint16_t fired = event.state & reported;
    if (!fired)
        return;

    if (!(fired & KeepBits)) {
        event.state &= static_cast<uint16_t>(~fired);
        select(event);
    }
    uint32_t code = fired & ~KeepBits;
    event.handler(event.context, &code);
}

SocketEventsPool::SocketEventsPool(size_t sections)
{
    while (m_sections.size() < sections)
        m_sections.push_back(std::make_unique<SocketEventsPoolSection>());
}

ErrorCode SocketEventsPool::start(WaitSet& waits)
{
    for (size_t i = 0; i < m_sections.size(); ++i) {
        SocketEventsPoolSection& section = *m_sections[i];
        const ErrorCode result = waits.add(section.signal(), [&section] {
            section.dispatch();
            return Error::Success;
        });
        if (result != Error::Success) {
            while (i-- > 0)
                waits.remove(m_sections[i]->signal());
            return result;
        }
    }
    return Error::Success;
}

ErrorCode SocketEventsPool::apply(EngineEvent& event, uint16_t new_state)
{
    if (event.state == 0 && new_state == 0)
        return Error::Success;
    if (event.state == 0) {
        const auto emptiest = std::min_element(m_sections.begin(), m_sections.end(),
                                               [](const auto& a, const auto& b) { return a->size() < b->size(); });
        event.section = emptiest->get();
        event.section->add(event);
    }
    event.state = new_state;
    const ErrorCode result = event.section->select(event);
    if (new_state == 0 || result != Error::Success) {
        event.state = 0;
        event.section->remove(event);
    }
    return result;
}
