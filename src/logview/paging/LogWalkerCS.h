// LogWalkerCS.h
// The log as the service has it in its database.
#pragma once

#include "logview/paging/LogWalker.h"

class ConnectionInterface;

class CSLogManager {
public:
    explicit CSLogManager(ConnectionInterface* connection) : m_connection(connection) {}

    // As LogWalker::fetch. Answers the service's own code, InputOutput when it was not reached.
    ErrorCode getLogList(bool newest_first, const LogFilter& filter, uint32_t first, uint32_t count,
                         std::vector<LogMessage>& entries, uint64_t& total, QString& error) const;

private:
    ConnectionInterface* m_connection; // the program's
};

class LogWalkerCS final : public LogWalker {
public:
    explicit LogWalkerCS(ConnectionInterface* connection) : m_manager(connection) {}

    ErrorCode fetch(bool newest_first, const LogFilter& filter, uint32_t first, uint32_t count,
                    std::vector<LogMessage>& entries, uint64_t& total, QString& error) override
    {
        return m_manager.getLogList(newest_first, filter, first, count, entries, total, error);
    }

private:
    const CSLogManager m_manager;
};
