// LogFilter.cpp
#include "protocol/records/LogFilter.h"

#include "common/streams/FormatStream.h"

// Sent and stored in filters: a value never changes its meaning. 0x8 has none.
enum LogFilter::Flag : uint64_t {
    User = 0x1,
    Host = 0x2,
    Period = 0x4,
    Level = 0x10,
    Category = 0x20,
    Module = 0x40,
};

void LogFilter::set_user(const std::string& user)
{
    m_user = user;
    m_flags |= User;
}

void LogFilter::set_host(const std::string& host)
{
    m_host = host;
    m_flags |= Host;
}

void LogFilter::set_period(const DateTime& from, const DateTime& to)
{
    m_from = from;
    m_to = to;
    m_flags |= Period;
}

void LogFilter::set_level(uint32_t level)
{
    m_level = level;
    m_flags |= Level;
}

void LogFilter::set_category(uint32_t category)
{
    m_category = category;
    m_flags |= Category;
}

void LogFilter::set_module(uint32_t module)
{
    m_module = module;
    m_flags |= Module;
}

bool LogFilter::get_user(std::string& user) const
{
    user = m_user;
    return m_flags & User;
}

bool LogFilter::get_host(std::string& host) const
{
    host = m_host;
    return m_flags & Host;
}

bool LogFilter::get_period(DateTime& from, DateTime& to) const
{
    from = m_from;
    to = m_to;
    return m_flags & Period;
}

bool LogFilter::get_level(uint32_t& level) const
{
    level = m_level;
    return m_flags & Level;
}

bool LogFilter::get_category(uint32_t& category) const
{
    category = m_category;
    return m_flags & Category;
}

bool LogFilter::get_module(uint32_t& module) const
{
    module = m_module;
    return m_flags & Module;
}

void LogFilter::write(FormatStream& stream) const
{
    stream.write_u64(m_flags);
    stream.write_string(m_user);
    stream.write_string(m_host);
    stream.write_string(m_from.to_iso_text());
    stream.write_string(m_to.to_iso_text());
    stream.write_u8(static_cast<uint8_t>(m_category));
    stream.write_u8(static_cast<uint8_t>(m_level));
    stream.write_u8(static_cast<uint8_t>(m_module));
}

void LogFilter::read(FormatStream& stream)
{
    m_flags = stream.read_u64();
    m_user = stream.read_string();
    m_host = stream.read_string();
    m_from.parse_iso(stream.read_string()); // a malformed time leaves the value as it was
    m_to.parse_iso(stream.read_string());
    m_category = stream.read_u8();
    m_level = stream.read_u8();
    m_module = stream.read_u8();
}
