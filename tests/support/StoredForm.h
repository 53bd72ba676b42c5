// StoredForm.h
// How the system's records stand in files and messages, byte for byte.
#pragma once

#include "common/streams/FormatStream.h"
#include "common/streams/StreamBuffer.h"

template <class Record> std::vector<uint8_t> stored_form(const Record& record)
{
    StreamBuffer buffer;
    FormatStream stream(&buffer);
    record.write(stream);
    return buffer.bytes();
}

template <class Record> Record from_stored_form(std::vector<uint8_t> bytes)
{
    StreamBuffer buffer(std::move(bytes));
    FormatStream stream(&buffer);
    Record record;
    record.read(stream);
    return record;
}
