#include "logview/paging/LogWalkerCS.h"

#include "client/requests/SendRequest.h"
#include "protocol/messages/LogMessages.h"

#include <QObject>

namespace {

const CodeTexts refusals = {
    {Error::MalformedData, QT_TRANSLATE_NOOP("QObject", "Error get logs: wrong database format.")},
    {Error::Busy, QT_TRANSLATE_NOOP("QObject", "Error get logs: database file is locked.")},
    {Error::AccessDenied, QT_TRANSLATE_NOOP("QObject", "Error get logs: database access denied.")},
    {Error::OutOfMemory, QT_TRANSLATE_NOOP("QObject", "Error get logs: not enough memory.")},
    {Error::NoSpace, QT_TRANSLATE_NOOP("QObject", "Error get logs: insertion failed because database is full.")},
    {Error::InputOutput, QT_TRANSLATE_NOOP("QObject", "Error get logs: input/output error.")},
    {Error::NotConnected,
     QT_TRANSLATE_NOOP("QObject", "Log system is not started.\nPlease, switch this option in settings dialog.")},
    {Error::ReadOnlyFile, QT_TRANSLATE_NOOP("QObject", "Error get logs: attempt to write a readonly database.")},
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Error get logs.\nError code: %1.")},
};

}

ErrorCode CSLogManager::getLogList(bool newest_first, const LogFilter& filter, uint32_t first, uint32_t count,
                                   std::vector<LogMessage>& entries, uint64_t& total, QString& error) const
{
    entries.clear();
    total = 1;
    CPMGetDBLogsReq request;
    request.offset = first;
    request.count = count;
    request.filter = filter;
    request.newest_first = newest_first;
    CPMGetDBLogsReply reply;
    const ErrorCode result = sendRequest(m_connection, request, reply, refusals, error);
    if (result != Error::Success)
        return result;
    entries = std::move(reply.records);
    total = reply.total;
    return Error::Success;
}
