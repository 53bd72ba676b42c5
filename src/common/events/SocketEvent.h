// SocketEvent.h
// Tells an object when its socket can be read or written. Each direction reports once
// and is then enabled again.
#pragma once

#include "common/results/ErrorCode.h"

#include <cstdint>

class SocketEvent {
public:
    enum Direction : uint32_t { Write = 1, Read = 2 };

    virtual ~SocketEvent() = default;
    virtual ErrorCode enable(uint32_t directions) = 0;
    virtual ErrorCode disable(uint32_t directions) = 0;
};

class SocketEventHandler {
public:
    virtual ~SocketEventHandler() = default;
    virtual void on_socket_event(int directions) = 0; // on the engine's thread, under its lock
};
