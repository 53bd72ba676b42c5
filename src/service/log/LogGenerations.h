// LogGenerations.h
// Turns a log file over when it has grown to its limit: the live file FILE becomes FILE.0.old,
// what was there before becomes FILE.1.old, and so on; the oldest one goes.
#pragma once

#include "common/results/ErrorCode.h"

#include <cstdint>
#include <string>

// A log that cannot be read any more becomes FILE.damaged, in place of an earlier one.
ErrorCode put_damaged_log_aside(const std::wstring& path);

class LogGenerations {
public:
    // Of old files that are kept. With none the live file is never turned over.
    void set_count(uint32_t count) { m_count = count; }

    // 0 means that the file may grow without limit.
    void set_size_limit(uint32_t megabytes);

    // Whether a live file of this size is to be turned over.
    bool is_due(uint64_t size) const { return m_count > 0 && m_limit > 0 && size >= m_limit && size >= m_next_try; }

    // The live file must be closed. It is moved aside first: when that fails, because another program
    // has it open, no file changes and the turnover is postponed.
    ErrorCode turn_over(const std::wstring& path, uint64_t size);

    // Until the live file has grown by another megabyte.
    void postpone(uint64_t size);

private:
    ErrorCode store_aside(const std::wstring& path, const std::wstring& aside) const;
    ErrorCode free_newest(const std::wstring& path) const;

    uint32_t m_count = 0;
    uint64_t m_limit = 0;    // bytes
    uint64_t m_next_try = 0; // bytes
};
