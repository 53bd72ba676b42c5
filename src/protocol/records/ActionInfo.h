// ActionInfo.h
// One remote action, and the record that it carries packed as bytes.
#pragma once

#include "common/streams/StreamBuffer.h"
#include "protocol/records/RecordFields.h"

struct ActionData {
    uint16_t code = 0; // says what the payload holds
    std::vector<uint8_t> payload;

    static constexpr auto fields = std::tuple(&ActionData::code, &ActionData::payload);

    void clear() { *this = {}; }

    void set(uint16_t new_code, std::vector<uint8_t> bytes)
    {
        code = new_code;
        payload = std::move(bytes);
    }

    template <class Record> ErrorCode write_object(uint16_t new_code, const Record& record)
    {
        StreamBuffer buffer;
        FormatStream stream(&buffer);
        write_value(stream, record);
        set(new_code, std::move(buffer.bytes()));
        return Error::Success;
    }

    // UnsupportedFormat when the payload holds something else, NotFound when it is empty.
    // What the record finds wrong is raised.
    template <class Record> ErrorCode read_object(uint16_t expected_code, Record& record) const
    {
        if (code != expected_code)
            return Error::UnsupportedFormat;
        if (payload.empty())
            return Error::NotFound;
        StreamBuffer buffer(payload);
        FormatStream stream(&buffer);
        read_value(stream, record);
        return Error::Success;
    }
};

struct ActionInfo {
    uint8_t object_kind = 0;
    uint8_t action = 0;
    uint64_t value = 0;
    std::wstring text;
    ActionData data;

    static constexpr auto fields = std::tuple(&ActionInfo::object_kind, &ActionInfo::action, &ActionInfo::value,
                                              &ActionInfo::text, &ActionInfo::data);
};
