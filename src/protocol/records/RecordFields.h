// RecordFields.h
// Writes, measures and reads records that list their fields once, in wire order:
//
//     static constexpr auto fields = std::tuple(&DriveInfo::name, &DriveInfo::kind, &DriveInfo::path);
//
// The type of a member decides how it travels. A list is a 16-bit count and its items, plain bytes
// are a 32-bit length and the bytes, a record with own functions `write` and `read` uses them.
// Where a member travels in another form, its entry in the list is an object with the functions
// `write` (stream, record) and `read` (stream, record), for example sent_as() below.
// A record may have a function `validate` that raises what is wrong with the values just read.
#pragma once

#include "common/results/ErrorCodeException.h"
#include "common/streams/FormatStream.h"

#include <ranges>
#include <string>
#include <tuple>
#include <type_traits>
#include <vector>

// Lets a record that writes to an IOStream write into the middle of a FormatStream, which may have
// no stream under it when it only measures. All bytes or an ErrorCodeException, in both directions.
class InnerStream final : public IOStream {
public:
    explicit InnerStream(FormatStream& outer) : m_outer(outer) {}

    ErrorCode write(const void* data, uint64_t size) override
    {
        m_outer.write(data, size);
        return Error::Success;
    }
    ErrorCode read(void* buffer, uint64_t size, uint64_t& count) override
    {
        m_outer.read(buffer, size);
        count = size;
        return Error::Success;
    }

private:
    FormatStream& m_outer;
};

inline void write_value(FormatStream& stream, bool value) { stream.write_bool(value); }
inline void write_value(FormatStream& stream, uint8_t value) { stream.write_u8(value); }
inline void write_value(FormatStream& stream, uint16_t value) { stream.write_u16(value); }
inline void write_value(FormatStream& stream, uint32_t value) { stream.write_u32(value); }
inline void write_value(FormatStream& stream, uint64_t value) { stream.write_u64(value); }
inline void write_value(FormatStream& stream, const std::string& value) { stream.write_string(value); }
inline void write_value(FormatStream& stream, const std::wstring& value) { stream.write_wstring(value); }
inline void write_value(FormatStream& stream, const std::vector<uint8_t>& value) { stream.write_bytes(value); }

inline void read_value(FormatStream& stream, bool& value) { value = stream.read_bool(); }
inline void read_value(FormatStream& stream, uint8_t& value) { value = stream.read_u8(); }
inline void read_value(FormatStream& stream, uint16_t& value) { value = stream.read_u16(); }
inline void read_value(FormatStream& stream, uint32_t& value) { value = stream.read_u32(); }
inline void read_value(FormatStream& stream, uint64_t& value) { value = stream.read_u64(); }
inline void read_value(FormatStream& stream, std::string& value) { value = stream.read_string(); }
inline void read_value(FormatStream& stream, std::wstring& value) { value = stream.read_wstring(); }
inline void read_value(FormatStream& stream, std::vector<uint8_t>& value) { value = stream.read_bytes(); }

template <class Value>
    requires std::is_class_v<Value>
void write_value(FormatStream& stream, const Value& value);
template <class Value>
    requires std::is_class_v<Value>
void read_value(FormatStream& stream, Value& value);

template <class Value>
    requires std::is_enum_v<Value>
void write_value(FormatStream& stream, Value value)
{
    write_value(stream, static_cast<std::underlying_type_t<Value>>(value));
}

template <class Value>
    requires std::is_enum_v<Value>
void read_value(FormatStream& stream, Value& value)
{
    std::underlying_type_t<Value> number{};
    read_value(stream, number);
    value = static_cast<Value>(number);
}

template <class Record> void write_fields(FormatStream& stream, const Record& record)
{
    const auto write_one = [&](const auto& field) {
        if constexpr (std::is_member_object_pointer_v<std::remove_cvref_t<decltype(field)>>)
            write_value(stream, record.*field);
        else
            field.write(stream, record);
    };
    std::apply([&](const auto&... field) { (write_one(field), ...); }, Record::fields);
}

template <class Record> void read_fields(FormatStream& stream, Record& record)
{
    const auto read_one = [&](const auto& field) {
        if constexpr (std::is_member_object_pointer_v<std::remove_cvref_t<decltype(field)>>)
            read_value(stream, record.*field);
        else
            field.read(stream, record);
    };
    std::apply([&](const auto&... field) { (read_one(field), ...); }, Record::fields);
}

template <class Value>
    requires std::is_class_v<Value>
void write_value(FormatStream& stream, const Value& value)
{
    if constexpr (requires { value.write(stream); }) {
        value.write(stream);
    } else if constexpr (requires(InnerStream inner) { value.write(inner); }) {
        InnerStream inner(stream);
        value.write(inner);
    } else if constexpr (std::ranges::range<Value>) {
        stream.write_count16(value.size());
        for (const auto& item : value)
            write_value(stream, item);
    } else {
        write_fields(stream, value);
    }
}

// Readers that answer with a code instead of raising it: nothing may pass for an empty record.
template <class Read> void raise_failure(Read read)
{
    if constexpr (std::is_void_v<std::invoke_result_t<Read>>) {
        read();
    } else if (const ErrorCode result = read(); result != Error::Success) {
        throw ErrorCodeException(result, "A record of a message cannot be read");
    }
}

template <class Value>
    requires std::is_class_v<Value>
void read_value(FormatStream& stream, Value& value)
{
    if constexpr (requires { value.read(stream); }) {
        raise_failure([&] { return value.read(stream); });
    } else if constexpr (requires(InnerStream inner) { value.read(inner); }) {
        InnerStream inner(stream);
        raise_failure([&] { return value.read(inner); });
    } else if constexpr (std::ranges::range<Value>) {
        value.clear();
        for (uint16_t count = stream.read_u16(); count > 0; --count)
            read_value(stream, value.emplace_back());
    } else {
        read_fields(stream, value);
        if constexpr (requires { value.validate(); })
            value.validate();
    }
}

// A number that travels in fewer bytes than it is kept in: only its low part is sent.
template <class Wire, class Record, class Value> struct SentAs {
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

template <class Wire, class Record, class Value> constexpr SentAs<Wire, Record, Value> sent_as(Value Record::*member)
{
    return {member};
}

// A list whose number of items takes more than the usual 16 bits.
template <class Count, class Record, class List> struct CountedBy {
    List Record::*member;

    void write(FormatStream& stream, const Record& record) const
    {
        write_value(stream, static_cast<Count>((record.*member).size()));
        for (const auto& item : record.*member)
            write_value(stream, item);
    }
    void read(FormatStream& stream, Record& record) const
    {
        List& list = record.*member;
        list.clear();
        Count count{};
        for (read_value(stream, count); count > 0; --count)
            read_value(stream, list.emplace_back());
    }
};

template <class Count, class Record, class List>
constexpr CountedBy<Count, Record, List> counted_by(List Record::*member)
{
    return {member};
}
