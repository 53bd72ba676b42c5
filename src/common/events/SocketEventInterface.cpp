#include "common/events/SocketEventInterface.h"

#include "common/results/ErrorCodeException.h"

namespace {

uint16_t state_bits(uint32_t directions)
{
    return (directions & SocketEvent::Read ? EventState::Read : 0) | (directions & SocketEvent::Write ? EventState::Write : 0);
}

}

SocketEventInterface::SocketEventInterface(uintptr_t socket, SocketEventHandler* handler, EventsEngineSys& engine)
    : m_handler(handler), m_engine(engine), m_event(engine.add_socket_event(on_event, this, socket))
{
    if (!m_event) {
        throw ErrorCodeException(Error::OutOfMemory,
            "SocketEventInterface::SocketEventInterface: register_socket_event() error - No memory.");
    }
}

SocketEventInterface::~SocketEventInterface()
{
    m_engine.free_event(m_event);
}

ErrorCode SocketEventInterface::enable(uint32_t directions)
{
    return m_engine.set_event_state(m_event, 0xFFFF, state_bits(directions));
}

ErrorCode SocketEventInterface::disable(uint32_t directions)
{
    return m_engine.set_event_state(m_event, 0, state_bits(directions));
}

void SocketEventInterface::on_event(void* context, uint32_t* fired)
{
    int directions = 0;
    if (*fired & (EventState::Read | EventState::Close))
        directions |= Read;
    if (*fired & EventState::Write)
        directions |= Write;
    if (directions)
        static_cast<SocketEventInterface*>(context)->m_handler->on_socket_event(directions);
}
