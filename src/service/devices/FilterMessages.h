// FilterMessages.h
// What the filter driver tells the service. A message is
//     header of the filter manager (16 bytes), kind (64 bits, of which the lower half counts), body
// and the bodies stand here. `read` takes the body's fields in their order.
#pragma once

#include "service/devices/MessageReader.h"

#include <array>
#include <vector>

struct InputMinifilterMessage {
    static constexpr size_t HeaderSize = 16;
    static constexpr size_t HeadSize = HeaderSize + sizeof(uint64_t); // with the kind

    std::array<uint8_t, HeaderSize> header{}; // names the message in its answer
};

// The next message needs this much room.
struct MessageMoreBuffer : InputMinifilterMessage {
    static constexpr int32_t Kind = 1;
    uint64_t buffer_size = 0; // with the header
    bool read(MessageReader& reader);
};

struct DeviceMessage : InputMinifilterMessage {
    uint32_t device = 0; // the system's number of the disk
    bool read(MessageReader& reader);
};

struct MessageNewVolumeInfo : DeviceMessage {
    static constexpr int32_t Kind = 2;
    bool read(MessageReader& reader);
};

struct MessageTeardownVolume : DeviceMessage {
    static constexpr int32_t Kind = 4;
};

struct FileLogRecord {
    enum Action : uint8_t { Created = 0, Opened = 1, Read = 2, Written = 3, Closed = 4, Removed = 5 };

    uint8_t action = Created;
    uint32_t time = 0; // seconds since 1970
    uint32_t device = 0;
    std::wstring path;
    std::wstring device_id = L"unknown"; // the instance id, once the device is looked up
};

struct MessageFilesLog : InputMinifilterMessage {
    static constexpr int32_t Kind = 3;
    std::vector<FileLogRecord> records;
    bool read(MessageReader& reader);
};

// The changes of a file that its shadow copy must follow.
struct FileMessage : DeviceMessage {
    std::wstring path;
    bool read(MessageReader& reader);
};

struct MessageCloseSF : FileMessage {
    static constexpr int32_t Kind = 5;
};

struct MessageDeleteSF : FileMessage {
    static constexpr int32_t Kind = 6;
};

struct MessageSetEndOfFileSF : FileMessage {
    static constexpr int32_t Kind = 7;
    uint64_t size = 0;
    bool read(MessageReader& reader);
};

struct MessageRenameSF : FileMessage {
    static constexpr int32_t Kind = 8;
    std::wstring new_path;
    bool read(MessageReader& reader);
};

struct MessageWriteSF : FileMessage {
    static constexpr int32_t Kind = 9;
    std::span<const uint8_t> data; // in the buffer of the port
    uint64_t offset = 0;
    bool read(MessageReader& reader);
};
