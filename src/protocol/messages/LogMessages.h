// LogMessages.h
// Pages of the event log, and the logger's settings.
#pragma once

#include "protocol/messages/Message.h"
#include "protocol/records/LogFilter.h"
#include "protocol/records/LogMessage.h"
#include "protocol/records/LoggerSettings.h"

struct LogQuery {
    uint64_t offset = 0; // from 0, within the filtered entries
    uint64_t count = 0;
    LogFilter filter;
    bool newest_first = false;

    static constexpr auto fields =
        std::tuple(&LogQuery::offset, &LogQuery::count, &LogQuery::filter, &LogQuery::newest_first);
};
using CPMGetDBLogsReq = Message<MessageType::GetDBLogsReq, LogQuery>;

struct LogPage {
    uint64_t total = 0; // entries that pass the filter
    std::vector<LogMessage> records;

    static constexpr auto fields = std::tuple(&LogPage::total, counted_by<uint64_t>(&LogPage::records));
};
using CPMGetDBLogsReply = Message<MessageType::GetDBLogsReply, LogPage>;

using CPMGetLoggerSettingsReq = Message<MessageType::GetLoggerSettingsReq>;
using CPMGetLoggerSettingsRepy = Message<MessageType::GetLoggerSettingsRepy, LoggerSettings>;
using CPMSetLoggerSettingsReq = Message<MessageType::SetLoggerSettingsReq, LoggerSettings>;
