#include "logview/paging/LogWalker.h"

#include "client/requests/SendRequest.h"
#include "protocol/messages/LogMessages.h"

#include <QObject>
#include <algorithm>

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

uint64_t LogWalker::pageCount(uint64_t total)
{
    return std::max<uint64_t>((total + page_size - 1) / page_size, 1);
}

ErrorCode LogWalker::gotoPage(uint64_t number, LogPageView& view, QString& error)
{
    if (number == 0 || number > m_page_count) {
        error = QObject::tr("Page number out of range");
        return Error::Failure;
    }
    return load(number - 1, view, error);
}

// Loads the page, or the last one when the log is shorter. Entries come and go between two requests:
// when the answer shows that another page was meant, that one is fetched too.
ErrorCode LogWalker::load(uint64_t page, LogPageView& view, QString& error)
{
    uint64_t count = m_page_count;
    uint64_t fetched = 0;
    for (int attempt = 0; attempt < 2 && (attempt == 0 || fetched != std::min(page, count - 1)); ++attempt) {
        fetched = std::min(page, count - 1);
        uint64_t total = 0;
        const ErrorCode result = fetch(fetched, view.entries, total, error);
        if (result != Error::Success)
            return result;
        count = pageCount(total);
    }
    m_page = fetched;
    m_page_count = count;
    view.number = m_page + 1;
    view.count = m_page_count;
    return Error::Success;
}

ErrorCode LogWalker::fetch(uint64_t page, std::vector<LogMessage>& entries, uint64_t& total, QString& error) const
{
    entries.clear();
    CPMGetDBLogsReq request;
    request.offset = page * page_size;
    request.count = page_size;
    request.filter = m_filter;
    request.newest_first = m_newest_first;
    CPMGetDBLogsReply reply;
    const ErrorCode result = sendRequest(m_connection, request, reply, refusals, error);
    if (result != Error::Success)
        return result;
    entries = std::move(reply.records);
    total = reply.total;
    return Error::Success;
}
