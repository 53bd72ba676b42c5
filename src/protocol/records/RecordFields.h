// RecordFields.h
// Writes and reads records that list their fields once, in wire order:
//
//     static constexpr auto fields = std::tuple(&DriveInfo::name, &DriveInfo::kind, &DriveInfo::path);
//
// The type of a member decides how it travels. A list is a 16-bit count and its items, plain
// bytes a 32-bit length and the bytes. Where a member travels in another form, its entry is
// an object with the functions `write` (stream, record) and `read` (stream, record).
#pragma once

#include "common/streams/FormatStream.h"

#include <concepts>
#include <string>
#include <tuple>
#include <type_traits>
#include <vector>

template <class Record>
concept ListsItsFields = requires { Record::fields; };

template <class Record>
concept StreamsItself = std::derived_from<Record, IOStreamable>;

inline void write_value(FormatStream& stream, bool value) { stream.write_bool(value); }
inline void write_value(FormatStream& stream, uint8_t value) { stream.write_u8(value); }
inline void write_value(FormatStream& stream, uint16_t value) { stream.write_u16(value); }
inline void write_value(FormatStream& stream, uint32_t value) { stream.write_u32(value); }
inline void write_value(FormatStream& stream, uint64_t value) { stream.write_u64(value); }
inline void write_value(FormatStream& stream, const std::string& value) { stream.write_string(value); }
inline void write_value(FormatStream& stream, const std::wstring& value) { stream.write_wstring(value); }
inline void write_value(FormatStream& stream, const std::vector<uint8_t>& value) { stream.write_bytes(value); }
template <StreamsItself Record> void write_value(FormatStream& stream, const Record& value);
template <ListsItsFields Record> void write_value(FormatStream& stream, const Record& value);
template <class Item> void write_value(FormatStream& stream, const std::vector<Item>& items);

inline void read_value(FormatStream& stream, bool& value) { value = stream.read_bool(); }
inline void read_value(FormatStream& stream, uint8_t& value) { value = stream.read_u8(); }
inline void read_value(FormatStream& stream, uint16_t& value) { value = stream.read_u16(); }
inline void read_value(FormatStream& stream, uint32_t& value) { value = stream.read_u32(); }
inline void read_value(FormatStream& stream, uint64_t& value) { value = stream.read_u64(); }
inline void read_value(FormatStream& stream, std::string& value) { value = stream.read_string(); }
inline void read_value(FormatStream& stream, std::wstring& value) { value = stream.read_wstring(); }
inline void read_value(FormatStream& stream, std::vector<uint8_t>& value) { value = stream.read_bytes(); }
template <StreamsItself Record> void read_value(FormatStream& stream, Record& value);
template <ListsItsFields Record> void read_value(FormatStream& stream, Record& value);
template <class Item> void read_value(FormatStream& stream, std::vector<Item>& items);

template <class Record, class Field> void write_field(FormatStream& stream, const Record& record, const Field& field)
{
    if constexpr (std::is_member_object_pointer_v<Field>)
        write_value(stream, record.*field);
    else
        field.write(stream, record);
}

template <class Record, class Field> void read_field(FormatStream& stream, Record& record, const Field& field)
{
    if constexpr (std::is_member_object_pointer_v<Field>)
        read_value(stream, record.*field);
    else
        field.read(stream, record);
}

template <ListsItsFields Record> void write_value(FormatStream& stream, const Record& record)
{
    std::apply([&](const auto&... field) { (write_field(stream, record, field), ...); }, Record::fields);
}

template <ListsItsFields Record> void read_value(FormatStream& stream, Record& record)
{
    std::apply([&](const auto&... field) { (read_field(stream, record, field), ...); }, Record::fields);
}

template <StreamsItself Record> void write_value(FormatStream& stream, const Record& record)
{
    record.write(*stream.backend());
}

template <StreamsItself Record> void read_value(FormatStream& stream, Record& record)
{
    record.read(*stream.backend());
}

template <class Item> void write_value(FormatStream& stream, const std::vector<Item>& items)
{
    stream.write_count16(items.size());
    for (const Item& item : items)
        write_value(stream, item);
}

template <class Item> void read_value(FormatStream& stream, std::vector<Item>& items)
{
    items.clear();
    for (uint16_t count = stream.read_u16(); count > 0; --count)
        read_value(stream, items.emplace_back());
}

// A number that travels in fewer bytes than it is kept in; only its low part is sent.
template <class Wire, class Record, class Value> struct Narrowed {
    Value Record::*member;

    void write(FormatStream& stream, const Record& record) const
    {
        write_value(stream, static_cast<Wire>(record.*member));
    }
    void read(FormatStream& stream, Record& record) const
    {
        Wire value{};
        read_value(stream, value);
        record.*member = value;
    }
};

template <class Wire, class Record, class Value> constexpr Narrowed<Wire, Record, Value> sent_as(Value Record::*member)
{
    return {member};
}
