// LogWalker.h
// Goes page by page through the log that the service has in its database. It remembers where it is and what the user
// wants to see; the entries are its caller's.
#pragma once

#include "common/results/ErrorCode.h"
#include "protocol/records/LogFilter.h"
#include "protocol/records/LogMessage.h"

#include <QString>
#include <vector>

class ConnectionInterface;

struct LogPageView {
    std::vector<LogMessage> entries;
    uint64_t number = 1; // from 1
    uint64_t count = 1;  // of all pages, never 0
};

class LogWalker {
public:
    static constexpr uint32_t page_size = 40;

    explicit LogWalker(ConnectionInterface* connection) : m_connection(connection) {}

    // They answer the service's own code, InputOutput when it was not reached. After a failure the walker is where it was,
    // and `error` says why in the user's words.
    ErrorCode firstPage(LogPageView& view, QString& error) { return load(0, view, error); }
    ErrorCode backPage(LogPageView& view, QString& error) { return load(m_page > 0 ? m_page - 1 : 0, view, error); }
    ErrorCode nextPage(LogPageView& view, QString& error) { return load(m_page + 1, view, error); }
    ErrorCode lastPage(LogPageView& view, QString& error) { return load(UINT64_MAX, view, error); }
    ErrorCode gotoPage(uint64_t number, LogPageView& view, QString& error); // from 1

    // Both count from the next page on.
    void setFilter(const LogFilter& filter) { m_filter = filter; }
    void setNewestFirst(bool newest_first) { m_newest_first = newest_first; }
    bool newestFirst() const { return m_newest_first; }

    static uint64_t pageCount(uint64_t total);

private:
    ErrorCode load(uint64_t page, LogPageView& view, QString& error);
    ErrorCode fetch(uint64_t page, std::vector<LogMessage>& entries, uint64_t& total, QString& error) const;

    ConnectionInterface* const m_connection; // the program's
    LogFilter m_filter;
    uint64_t m_page = 0; // from 0
    uint64_t m_page_count = 1;
    bool m_newest_first = true;
};
