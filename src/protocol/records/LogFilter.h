// LogFilter.h
// Says which entries a log query wants. A new filter wants all of them; every value that is set
// is one condition more. Names are compared byte for byte, as UTF-8.
#pragma once

#include "common/values/DateTime.h"

#include <cstdint>
#include <string>

class FormatStream;

class LogFilter {
public:
    // Forgets the conditions; the values stay.
    void reset() { m_flags = 0; }

    void set_user(const std::string& user);
    void set_host(const std::string& host);
    void set_period(const DateTime& from, const DateTime& to); // both ends belong to it
    void set_level(uint32_t level); // this one and the more severe ones
    void set_category(uint32_t category);
    void set_module(uint32_t module);

    // Hand the value out in any case and tell whether it is a condition.
    bool get_user(std::string& user) const;
    bool get_host(std::string& host) const;
    bool get_period(DateTime& from, DateTime& to) const;
    bool get_level(uint32_t& level) const;
    bool get_category(uint32_t& category) const;
    bool get_module(uint32_t& module) const;

    bool operator==(const LogFilter&) const = default;

    void write(FormatStream& stream) const;
    void read(FormatStream& stream);

private:
    enum Flag : uint64_t;

    uint64_t m_flags = 0;
    std::string m_user;
    std::string m_host;
    DateTime m_from;
    DateTime m_to;
    uint32_t m_category = 0;
    uint32_t m_level = 0;
    uint32_t m_module = 0;
};
