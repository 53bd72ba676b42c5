// LogInterface.cpp
#include "service/log/LogInterface.h"

#include "common/files/OpenFile.h"
#include "common/paths/Paths.h"
#include "common/users/Impersonation.h"
#include "protocol/messages/BaseMessages.h"
#include "protocol/pipe/NetPacket.h"
#include "service/log/LogsManager.h"

#include <algorithm>
#include <cstring>
#include <windows.h>

namespace {
// More entries than this do not fit into a reply, however short they are.
constexpr uint64_t MaximumPage = NetPacket::usual_capacity / 44;

// Bytes that go when no text is longer than `limit`.
uint64_t saved_by(const std::vector<size_t>& lengths, size_t limit)
{
    uint64_t saved = 0;
    for (const size_t length : lengths)
        saved += length > limit ? length - limit : 0;
    return saved;
}

// Clients take the next page from where this one should end, so a page that is too large for
// a packet keeps its entries and loses the ends of the longest texts.
void fit_into_packet(CPMGetDBLogsReply& reply)
{
    const uint64_t size = reply.packed_size();
    if (size <= NetPacket::usual_capacity)
        return;

    std::vector<size_t> lengths;
    for (const LogMessage& record : reply.records)
        lengths.push_back(std::strlen(record.text));
    size_t limit = LogMessage::MaximumText;
    while (limit > 0 && saved_by(lengths, limit) < size - NetPacket::usual_capacity)
        --limit;
    for (LogMessage& record : reply.records)
        record.shorten_text(limit);

    // Only reached by pages much longer than those of our own clients.
    while (reply.packed_size() > NetPacket::usual_capacity)
        reply.records.pop_back();
}

// As the database opens it. While the file is open here, it cannot be exchanged.
ScopedHandle open_log(const std::wstring& path, DWORD disposition)
{
    return ScopedHandle(CreateFileW(path.c_str(), GENERIC_READ | GENERIC_WRITE, FILE_SHARE_READ | FILE_SHARE_WRITE, nullptr,
                                    disposition, FILE_ATTRIBUTE_NORMAL, nullptr));
}

bool is_same_file(const ScopedHandle& a, const ScopedHandle& b)
{
    FileIdentity first, second;
    return identify_file(a.get(), first) && identify_file(b.get(), second) && first == second;
}

// The service may write anywhere, so a client has to show that it could write this file itself. And later too the service
// does what the file says: a journal beside it names others to delete, a link may lead elsewhere by then, and a table can
// have conditions whose test never ends. So only administrators choose it.
ErrorCode open_as_client(const std::wstring& path, const UserToken& client, ScopedHandle& file)
{
    if (!is_full_path(path))
        return Error::InvalidArgument;
    if (!client.is_administrator())
        return Error::AccessDenied;
    {
        // It should lie in a folder where nobody can write before that.
        Impersonation as_client(client.confirmed());
        if (as_client.result() != Error::Success)
            return Error::AccessDenied;
        file = open_log(path, OPEN_ALWAYS);
        const ErrorCode ended = as_client.end();
        if (ended != Error::Success)
            return ended;
    }
    // Drive letters may mean something else to a user than to the service.
    return file && is_same_file(file, open_log(path, OPEN_EXISTING)) ? Error::Success : Error::AccessDenied;
}
}

void LogInterface::register_handlers(CPMessageDispatcher<Session>& dispatcher)
{
    dispatcher.add_handler(&LogInterface::on_get_db_logs, *this);
    dispatcher.add_handler(&LogInterface::on_get_logger_settings, *this);
    dispatcher.add_handler(&LogInterface::on_set_logger_settings, *this);
}

void LogInterface::on_get_db_logs(const CPMGetDBLogsReq& request, Session& session) const
{
    CPMGetDBLogsReply reply;
    const auto count = static_cast<uint32_t>(std::min(request.count, MaximumPage));
    ErrorCode result = m_manager.query_logs(request.filter, static_cast<uint32_t>(request.offset), count,
                                            request.newest_first, reply.records);
    if (result == Error::Success)
        result = m_manager.count_logs(request.filter, reply.total);
    if (result != Error::Success)
        return session.send(CPMErrorReply(result));
    fit_into_packet(reply);
    session.send(reply);
}

void LogInterface::on_get_logger_settings(const CPMGetLoggerSettingsReq&, Session& session) const
{
    session.send(CPMGetLoggerSettingsRepy(m_manager.get_settings()));
}

void LogInterface::on_set_logger_settings(const CPMSetLoggerSettingsReq& request, Session& session)
{
    LoggerSettings settings = request;
    const std::wstring& path = settings.local_db_path;
    const std::wstring before = m_manager.get_settings().local_db_path;
    if (path.empty() && !session.user_token().is_administrator())
        settings.local_db_path = before; // or the next start of the service would take the usual one
    ScopedHandle file;
    ErrorCode result = Error::Success;
    if (!path.empty() && path != before)
        result = open_as_client(path, session.user_token(), file);
    if (result == Error::Success)
        result = m_manager.set_settings(settings);
    if (result != Error::Success)
        return session.send(CPMErrorReply(result));
    session.send(CPMSuccessReply());
}
