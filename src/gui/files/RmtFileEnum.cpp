#include "gui/files/RmtFileEnum.h"

#include "client/requests/SendRequest.h"
#include "protocol/messages/ServiceMessages.h"

#include <QObject>

namespace {

const CodeTexts listing_drives = {{AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Error get letters list.\nError code: %1.")}};

}

ErrorCode RmtFileEnum::getDiskLetters(std::list<DriveInfo>& drives, std::wstring& error)
{
    CPMRmtDiskListReply reply;
    const ErrorCode result = ask(CPMRmtDiskListReq(), reply, listing_drives, error);
    if (result == Error::Success)
        drives.assign(reply.drives.begin(), reply.drives.end());
    return result;
}

ErrorCode RmtFileEnum::getEntryList(const std::wstring& path, std::list<FileSystemEntry>& entries, std::wstring& error)
{
    constexpr uint32_t page_size = 100;
    entries.clear();
    CPMRmtDiskEntryListReq request;
    request.path = path;
    request.set_range(0, page_size);
    for (;;) {
        CPMRmtDiskEntryListReply reply;
        const ErrorCode result = ask(request, reply, folderErrors, error);
        if (result != Error::Success)
            return result == Error::PastEnd ? Error::Success : result;
        if (reply.items.empty())
            return Error::Success;
        entries.insert(entries.end(), reply.items.begin(), reply.items.end());
        request.set_range(entries.size() + 1, page_size);
    }
}

ErrorCode RmtFileEnum::ask(const CPMessage& request, CPMessage& reply, CodeTexts refusals, std::wstring& error) const
{
    QString text;
    const ErrorCode result = sendRequest(m_connection, request, reply, refusals, text);
    if (result != Error::Success && result != Error::PastEnd)
        error = text.toStdWString();
    return result;
}
