#include "gui/files/RmtFileEnum.h"

#include "protocol/messages/ServiceMessages.h"
#include "protocol/requests/ConnectionInterface.h"
#include "protocol/requests/ErrorExpounder.h"

#include <QObject>

namespace {

ErrorCode fail(const ConnectionInterface& connection, ErrorCode result, const ErrorExpounder& expounder, std::wstring& error)
{
    QString text;
    expounder.expound(result, connection.lastError(), text);
    error = text.toStdWString();
    return connection.lastError();
}

}

ErrorCode RmtFileEnum::getDiskLetters(std::list<DriveInfo>& drives, std::wstring& error)
{
    struct RmtFileManagerErrorExpounder final : ErrorExpounder {
        void expoundServerError(ErrorCode code, QString& text) const override
        {
            text = QObject::tr("Error get letters list.\nError code: %1.").arg(code);
        }
    };
    CPMRmtDiskListReply reply;
    const ErrorCode result = m_connection->request(CPMRmtDiskListReq(), reply);
    if (result != Error::Success)
        return fail(*m_connection, result, RmtFileManagerErrorExpounder(), error);
    drives.assign(reply.drives.begin(), reply.drives.end());
    return Error::Success;
}

ErrorCode RmtFileEnum::getEntryList(const std::wstring& path, std::list<FileSystemEntry>& entries, std::wstring& error)
{
    struct RmtFileManagerErrorExpounder final : ErrorExpounder {
        void expoundServerError(ErrorCode code, QString& text) const override
        {
            switch (code) {
            case Error::AccessDenied:
                text = QObject::tr("Access denied. You does not have permissions to view this directory.");
                break;
            case Error::InputOutput: text = QObject::tr("Drive not ready. Choose another disk."); break;
            default: text = QObject::tr("Error get file list.\nError code: %1.").arg(code);
            }
        }
    };
    constexpr uint32_t page_size = 100;
    entries.clear();
    CPMRmtDiskEntryListReq request;
    request.path = path;
    request.set_range(0, page_size);
    for (;;) {
        CPMRmtDiskEntryListReply reply;
        const ErrorCode result = m_connection->request(request, reply);
        if (result == Error::ErrorReply && m_connection->lastError() == Error::PastEnd)
            return Error::Success;
        if (result != Error::Success)
            return fail(*m_connection, result, RmtFileManagerErrorExpounder(), error);
        if (reply.items.empty())
            return Error::Success;
        entries.insert(entries.end(), reply.items.begin(), reply.items.end());
        request.set_range(entries.size() + 1, page_size);
    }
}
