// LogTargetFile.h
// Appends every entry as one line to a text file:
//
//     2015-03-01T10:20:30+03:00 pc 000042 ID:<0-5-01001> <SYSTEM>: TOVEX service started...
#pragma once

#include "common/threads/Mutex.h"
#include "service/log/LogGenerations.h"
#include "service/log/LogTarget.h"

#include <string>

class LogTargetFile final : public LogTarget {
public:
    LogTargetFile() : LogTarget(1) {}
    ~LogTargetFile() override { close(); }

    // AlreadyExists when the file is open already.
    ErrorCode open() override;
    void close() override;
    void write(const LogMessage& message, uint32_t level) override;

    // Like `start`, but a file that cannot be opened now is tried again at every entry.
    ErrorCode start_or_retry();

    // An open target goes on in the new file. An empty path changes nothing.
    ErrorCode set_path(const std::wstring& path);
    void set_size_limit(uint32_t megabytes);
    void set_generations(uint32_t count);

private:
    ErrorCode open_file();
    void close_file();
    void append(const std::string& line);
    void turn_over();

    const Mutex m_mutex; // guards everything below
    std::wstring m_path;
    int m_file = -1;
    uint64_t m_size = 0; // bytes
    LogGenerations m_generations;
};
