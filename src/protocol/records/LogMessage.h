// LogMessage.h
// One entry of the service's log. Its texts are UTF-8 in fields of fixed size, so that logging
// copies an entry in one piece and never asks for more memory than that.
#pragma once

#include "common/values/DateTime.h"
#include "protocol/records/LogMessageCode.h"

#include <cstdarg>
#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>

class FormatStream;

struct LogMessage {
    // Bytes, without the terminating zero.
    static constexpr size_t MaximumHost = 255;
    static constexpr size_t MaximumUser = 128;
    static constexpr size_t MaximumText = 1024;

    uint32_t id = 0; // counts the entries of one run of the service; 0 in those read from the database
    uint32_t code = 0;
    DateTime time;
    char host[MaximumHost + 1] = "";
    char user[MaximumUser + 1] = "";
    char text[MaximumText + 1] = ""; // a single line

    void clear() { *this = {}; }

    // Texts that are too long are cut.
    void set(const DateTime& time, uint32_t id, uint32_t code, std::string_view host, std::string_view user,
             std::string_view text);

    // An entry of this moment. The id stays. A host or user that does not fit leaves its field empty.
    void fill(uint32_t code, const std::wstring& host, const std::wstring& user, const wchar_t* format,
              va_list arguments);

    // The wide printf-style text is cut at 1024 characters. When it does not fit as UTF-8,
    // a text that says so takes its place.
    void set_text_utf8(const wchar_t* format, va_list arguments);

    // To at most `limit` bytes.
    void shorten_text(size_t limit);

    uint32_t level() const { return LogMessageCode(code).level; }
    std::string format_time() const { return time.to_iso_text(); }

    void write(FormatStream& stream) const;
    void read(FormatStream& stream);
};

// Makes a single line of `length` characters: line breaks go from the end and become blanks inside.
// The text is terminated where it ends then.
void normalise_log_text(char* text, size_t length);
