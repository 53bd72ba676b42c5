// NetPacket.h
// The payload of one packet: a buffer whose capacity never changes, and the number of bytes in use.
// Packets can wait in an XList. Their own memory is overwritten in the end: it may have held passwords.
#pragma once

#include "common/events/XList.h"
#include "common/streams/IOStream.h"

#include <memory>

class NetPacket : public XListNode {
public:
    // What the service and its clients send and receive with: no larger payload is accepted.
    static constexpr uint64_t usual_capacity = 0x8000;

    explicit NetPacket(uint64_t capacity = usual_capacity);
    NetPacket(uint8_t* data, uint64_t size) : m_data(data), m_capacity(size), m_length(size) {} // stays the caller's
    ~NetPacket();

    uint8_t* data() { return m_data; }
    const uint8_t* data() const { return m_data; }
    uint64_t capacity() const { return m_capacity; }
    uint64_t length() const { return m_length; }

    void clear() { m_length = 0; }
    void wipe(); // overwrites the payload too

    // Both answer InvalidArgument and change nothing when the capacity is too small.
    ErrorCode assign(const void* data, uint64_t size);
    ErrorCode set_length(uint64_t length);

    class IBuffer;
    class OBuffer;

private:
    std::unique_ptr<uint8_t[]> m_owned;
    uint8_t* m_data;
    uint64_t m_capacity;
    uint64_t m_length = 0;
};

// Reads the packet from its first byte on.
class NetPacket::IBuffer final : public IOStream {
public:
    explicit IBuffer(const NetPacket& packet) : m_packet(packet) {}

    ErrorCode write(const void* data, uint64_t size) override;
    ErrorCode read(void* buffer, uint64_t size, uint64_t& count) override;

private:
    const NetPacket& m_packet;
    uint64_t m_position = 0;
};

// Appends to the packet; NoSpace when not all of the data fits.
class NetPacket::OBuffer final : public IOStream {
public:
    explicit OBuffer(NetPacket& packet) : m_packet(packet) {}

    ErrorCode write(const void* data, uint64_t size) override;
    ErrorCode read(void* buffer, uint64_t size, uint64_t& count) override;

private:
    NetPacket& m_packet;
};
