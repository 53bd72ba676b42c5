#include "service/objects/drives/NetworkShares.h"

#include "common/system/SecurityDescriptor.h"

#include <memory>
#include <windows.h>
#include <lm.h>
#include <sddl.h>

namespace {

constexpr DWORD ShareLevel = 502;
constexpr SECURITY_INFORMATION AllParts = OWNER_SECURITY_INFORMATION | GROUP_SECURITY_INFORMATION | DACL_SECURITY_INFORMATION
    | SACL_SECURITY_INFORMATION | LABEL_SECURITY_INFORMATION;

struct FreeNet { void operator()(void* memory) const { NetApiBufferFree(memory); } };

std::wstring text_or_empty(const wchar_t* text)
{
    return text ? text : L"";
}

ErrorCode share_info_from_system(const SHARE_INFO_502& record, ShareInfo& share)
{
    share = {text_or_empty(record.shi502_netname), text_or_empty(record.shi502_remark), text_or_empty(record.shi502_path),
             record.shi502_max_uses, record.shi502_permissions, text_or_empty(record.shi502_passwd), {}};
    wchar_t* text = nullptr;
    if (!record.shi502_security_descriptor
        || !ConvertSecurityDescriptorToStringSecurityDescriptorW(record.shi502_security_descriptor, SDDL_REVISION_1, AllParts,
                                                                 &text, nullptr))
        return Error::InvalidArgument;
    const LocalMemory<wchar_t> owner(text);
    share.security_descriptor = text;
    return Error::Success;
}

// The record points into the share and to the descriptor, which both must outlive it.
ErrorCode share_info_to_system(ShareInfo& share, SHARE_INFO_502& record, LocalMemory<>& descriptor)
{
    descriptor = make_security_descriptor(share.security_descriptor);
    if (!descriptor || !IsValidSecurityDescriptor(descriptor.get()))
        return Error::InvalidArgument;
    record = {};
    record.shi502_netname = share.netname.data();
    record.shi502_type = STYPE_DISKTREE;
    record.shi502_remark = share.remark.data();
    record.shi502_permissions = share.permissions;
    record.shi502_max_uses = share.max_uses;
    record.shi502_path = share.path.data();
    record.shi502_passwd = share.password.empty() ? nullptr : share.password.data();
    record.shi502_security_descriptor = descriptor.get();
    return Error::Success;
}

bool is_on_drive(const SHARE_INFO_502& record, char letter)
{
    const wchar_t* path = record.shi502_path;
    return record.shi502_type == STYPE_DISKTREE && path && path[0] == static_cast<wchar_t>(letter) && path[1] == L':';
}

}

std::vector<ShareInfo> add_shares(const std::vector<ShareInfo>& shares)
{
    std::vector<ShareInfo> refused;
    for (ShareInfo share : shares) {
        SHARE_INFO_502 record;
        LocalMemory<> descriptor;
        if (share_info_to_system(share, record, descriptor) != Error::Success
            || NetShareAdd(nullptr, ShareLevel, reinterpret_cast<BYTE*>(&record), nullptr) != NERR_Success)
            refused.push_back(std::move(share));
    }
    return refused;
}

void delete_shares(const std::vector<ShareInfo>& shares)
{
    for (const ShareInfo& share : shares)
        NetShareDel(nullptr, const_cast<wchar_t*>(share.netname.c_str()), 0);
}

ErrorCode list_drive_shares(char letter, std::vector<ShareInfo>& shares)
{
    shares.clear();
    DWORD resume = 0;
    for (;;) {
        BYTE* buffer = nullptr;
        DWORD count = 0, total = 0;
        const NET_API_STATUS status = NetShareEnum(nullptr, ShareLevel, &buffer, MAX_PREFERRED_LENGTH, &count, &total, &resume);
        const std::unique_ptr<BYTE, FreeNet> owner(buffer);
        if (status != NERR_Success && status != ERROR_MORE_DATA)
            return Error::InputOutput;
        const auto records = reinterpret_cast<const SHARE_INFO_502*>(buffer);
        for (DWORD i = 0; i < count; ++i) {
            ShareInfo share;
            if (is_on_drive(records[i], letter) && share_info_from_system(records[i], share) == Error::Success)
                shares.push_back(std::move(share));
        }
        if (status == NERR_Success || count == 0)
            return Error::Success;
    }
}

ErrorCode remove_drive_shares(char letter)
{
    std::vector<ShareInfo> shares;
    const ErrorCode result = list_drive_shares(letter, shares);
    if (result == Error::Success)
        delete_shares(shares);
    return result;
}
