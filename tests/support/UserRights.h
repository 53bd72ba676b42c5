// UserRights.h
// What the access rights of a file let ordinary users do.
#pragma once

#include <cstdint>
#include <filesystem>
#include <windows.h>

#include <aclapi.h>

inline bool users_may_read(const std::filesystem::path& file)
{
    TRUSTEE_W users{};
    uint8_t sid[SECURITY_MAX_SID_SIZE];
    DWORD size = sizeof sid;
    CreateWellKnownSid(WinBuiltinUsersSid, nullptr, sid, &size);
    BuildTrusteeWithSidW(&users, sid);
    ACL* access = nullptr;
    PSECURITY_DESCRIPTOR read = nullptr;
    if (GetNamedSecurityInfoW(file.c_str(), SE_FILE_OBJECT, DACL_SECURITY_INFORMATION, nullptr, nullptr, &access, nullptr, &read)
        != ERROR_SUCCESS)
        return false; // it is gone
    ACCESS_MASK rights = 0;
    GetEffectiveRightsFromAclW(access, &users, &rights);
    for (DWORD i = 0; access && i < access->AceCount; ++i) {
        ACCESS_ALLOWED_ACE* entry = nullptr;
        if (GetAce(access, i, reinterpret_cast<void**>(&entry)) && entry->Header.AceType == ACCESS_ALLOWED_ACE_TYPE
            && (EqualSid(&entry->SidStart, sid) || IsWellKnownSid(&entry->SidStart, WinWorldSid)))
            rights |= entry->Mask;
    }
    LocalFree(read);
    return rights & FILE_READ_DATA;
}
