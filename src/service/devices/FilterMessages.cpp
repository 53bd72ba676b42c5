#include "service/devices/FilterMessages.h"

bool MessageMoreBuffer::read(MessageReader& reader)
{
    buffer_size = uint64_t(reader.number<uint32_t>()) + HeaderSize;
    return !reader.has_failed() && reader.at_end();
}

bool DeviceMessage::read(MessageReader& reader)
{
    device = reader.number<uint32_t>();
    return !reader.has_failed();
}

bool MessageNewVolumeInfo::read(MessageReader& reader)
{
    reader.text(); // the driver's names of the volume: the disk's number says more
    reader.text();
    return DeviceMessage::read(reader);
}

bool MessageFilesLog::read(MessageReader& reader)
{
    for (uint32_t left = reader.number<uint32_t>(); left > 0 && !reader.has_failed(); --left) {
        FileLogRecord record;
        record.action = reader.number<uint8_t>();
        record.time = reader.number<uint32_t>();
        record.device = reader.number<uint32_t>();
        record.path = reader.path();
        records.push_back(std::move(record));
    }
    return !reader.has_failed();
}

bool FileMessage::read(MessageReader& reader)
{
    device = reader.number<uint32_t>();
    path = reader.path();
    return !reader.has_failed();
}

bool MessageSetEndOfFileSF::read(MessageReader& reader)
{
    device = reader.number<uint32_t>();
    size = reader.number<uint64_t>();
    path = reader.path();
    return !reader.has_failed();
}

bool MessageRenameSF::read(MessageReader& reader)
{
    FileMessage::read(reader);
    new_path = reader.path();
    return !reader.has_failed();
}

bool MessageWriteSF::read(MessageReader& reader)
{
    FileMessage::read(reader);
    data = reader.data();
    offset = reader.number<uint64_t>();
    return !reader.has_failed();
}
