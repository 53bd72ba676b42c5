// LogDBManager.h
// Keeps every entry as a row of an SQLite database and answers queries about them.
#pragma once

#include "common/threads/Mutex.h"
#include "protocol/records/LogFilter.h"
#include "service/log/LogGenerations.h"
#include "service/log/LogTarget.h"
#include "service/log/SQLiteDatabase.h"

#include <string>
#include <string_view>
#include <vector>

class LogDBManager final : public LogTarget {
public:
    LogDBManager() : LogTarget(2) {}

    // Creates the file and its tables when they are missing. AlreadyExists when it is open already.
    ErrorCode open() override;
    void close() override;
    void write(const LogMessage& message, uint32_t) override { write_all({&message, 1}); }
    void write_all(std::span<const LogMessage> messages) override; // in one transaction

    // Lets the logger write to this database. Until it is open, and when it cannot be opened, the logger
    // goes on with the one before.
    ErrorCode set_path(const std::wstring& path);
    void set_size_limit(uint32_t megabytes);
    void set_generations(uint32_t count);

    // At most `count` of the wanted entries from position `offset` on, in the order in which they were
    // logged or the newest first. InputOutput when no database is open.
    ErrorCode query_logs(const LogFilter& filter, uint32_t offset, uint32_t count, bool descending,
                         std::vector<LogMessage>& entries);
    ErrorCode count_logs(const LogFilter& filter, uint64_t& total);

private:
    // What the last counting found. The service only ever adds entries, so the next one for the same filter goes
    // on behind it, unless an administrator's tool has changed the database.
    struct Count {
        LogFilter filter;
        int64_t foreign_version = 0;
        uint64_t total = 0;
        int64_t first = 0; // log_id of the first wanted entry, as the next two
        int64_t last = 0;
        int64_t newest = 0; // wanted or not
    };

    // These and the rest with the lock held.
    void close_database();
    bool open_again();
    ErrorCode count_wanted(const LogFilter& filter);

    ErrorCode insert(std::span<const LogMessage> messages);
    ErrorCode insert_row(const LogMessage& message);
    void turn_over();

    const Mutex m_mutex; // guards everything below
    std::wstring m_path;
    SQLiteDatabase m_database;
    uint64_t m_next_opening = 0; // in the system's ticks, while the database is closed
    Count m_count;
    uint64_t m_size = 0; // bytes, after the last entry
    LogGenerations m_generations;
};
