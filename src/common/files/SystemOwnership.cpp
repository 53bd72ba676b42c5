#include "common/files/SystemOwnership.h"

#include "common/system/Privileges.h"
#include "common/system/SecurityDescriptor.h"
#include "common/threads/ScopedHandle.h"
#include "common/users/UserToken.h"

#include <windows.h>

#include <aclapi.h>

namespace {

// Full access for SYSTEM and Administrators, which the files of a folder inherit, and what `others` stands for.
LocalMemory<> system_and(const wchar_t* others)
{
    return make_security_descriptor(std::wstring(L"O:BAD:P(A;OICI;FA;;;SY)(A;OICI;FA;;;BA)") + others);
}

constexpr const wchar_t* users_read_it = L"(A;;FRFX;;;BU)";
constexpr const wchar_t* users_read_its_files = L"(A;OINP;FRFX;;;BU)";

// The entry itself, never the target of a link.
ScopedHandle open_entry(const std::wstring& path)
{
    return ScopedHandle(CreateFileW(path.c_str(), READ_CONTROL | WRITE_DAC | WRITE_OWNER | FILE_READ_ATTRIBUTES,
                                    FILE_SHARE_READ | FILE_SHARE_WRITE | FILE_SHARE_DELETE, nullptr, OPEN_EXISTING,
                                    FILE_FLAG_BACKUP_SEMANTICS | FILE_FLAG_OPEN_REPARSE_POINT, nullptr));
}

ErrorCode take_over(const ScopedHandle& entry, PSECURITY_DESCRIPTOR descriptor)
{
    PSID owner = nullptr;
    PACL access = nullptr;
    BOOL present = FALSE, by_default = FALSE;
    GetSecurityDescriptorOwner(descriptor, &owner, &by_default);
    GetSecurityDescriptorDacl(descriptor, &present, &access, &by_default);
    constexpr SECURITY_INFORMATION all =
        OWNER_SECURITY_INFORMATION | DACL_SECURITY_INFORMATION | PROTECTED_DACL_SECURITY_INFORMATION;
    const DWORD error = SetSecurityInfo(entry.get(), SE_FILE_OBJECT, all, owner, nullptr, access, nullptr);
    return error == ERROR_SUCCESS ? Error::Success : Error::AccessDenied;
}

ErrorCode give_rights(const std::wstring& path, const LocalMemory<>& descriptor)
{
    const ScopedHandle file = open_entry(path);
    return descriptor && file ? take_over(file, descriptor.get()) : Error::AccessDenied;
}

bool is_real_folder(const ScopedHandle& folder)
{
    constexpr DWORD kinds = FILE_ATTRIBUTE_DIRECTORY | FILE_ATTRIBUTE_REPARSE_POINT;
    BY_HANDLE_FILE_INFORMATION information{};
    return GetFileInformationByHandle(folder.get(), &information)
        && (information.dwFileAttributes & kinds) == FILE_ATTRIBUTE_DIRECTORY;
}

struct UserOfToken {
    explicit UserOfToken(const ScopedHandle& token)
    {
        DWORD size = 0;
        if (GetTokenInformation(token.get(), TokenUser, buffer, sizeof buffer, &size))
            sid = reinterpret_cast<TOKEN_USER*>(buffer)->User.Sid;
    }

    alignas(TOKEN_USER) uint8_t buffer[sizeof(TOKEN_USER) + SECURITY_MAX_SID_SIZE];
    PSID sid = nullptr;
};

bool is_own_user(PSID sid)
{
    HANDLE opened = nullptr;
    if (!OpenProcessToken(GetCurrentProcess(), TOKEN_QUERY, &opened))
        return false;
    const UserOfToken own{ScopedHandle(opened)};
    return sid && own.sid && EqualSid(own.sid, sid);
}

bool is_system_or_own(PSID owner)
{
    return owner
        && (IsWellKnownSid(owner, WinLocalSystemSid) || IsWellKnownSid(owner, WinBuiltinAdministratorsSid) || is_own_user(owner));
}

bool is_thread_user(PSID sid)
{
    ScopedHandle token;
    if (open_thread_token(token) != Error::Success || !token)
        return false;
    const UserOfToken user(token);
    return sid && user.sid && EqualSid(user.sid, sid);
}

using OwnerTest = bool (*)(PSID owner);

bool has_trusted_owner(const ScopedHandle& object, SE_OBJECT_TYPE type, OwnerTest is_trusted = is_system_or_own)
{
    PSID owner = nullptr;
    PSECURITY_DESCRIPTOR read = nullptr;
    const DWORD error = GetSecurityInfo(object.get(), type, OWNER_SECURITY_INFORMATION, &owner, nullptr, nullptr, nullptr, &read);
    const LocalMemory<> descriptor(read);
    return error == ERROR_SUCCESS && is_trusted(owner);
}

}

ErrorCode take_folder_for_system(const std::wstring& path, FilesFor files_for)
{
    const LocalMemory<> descriptor = system_and(files_for == FilesFor::Everybody ? users_read_its_files : users_read_it);
    if (!descriptor)
        return Error::OutOfMemory;
    SECURITY_ATTRIBUTES security{sizeof security, descriptor.get(), FALSE};
    if (CreateDirectoryW(path.c_str(), &security))
        return Error::Success;
    if (GetLastError() != ERROR_ALREADY_EXISTS)
        return Error::PathNotFound;

    ScopedHandle folder = open_entry(path);
    if (!folder) {
        // Its owner may have shut the system out; this right opens it all the same.
        enable_privilege("SeRestorePrivilege");
        folder = open_entry(path);
    }
    if (!folder)
        return Error::AccessDenied;
    if (is_real_folder(folder))
        return take_over(folder, descriptor.get());
    folder.close();
    const bool removed = RemoveDirectoryW(path.c_str()) || DeleteFileW(path.c_str());
    return removed && CreateDirectoryW(path.c_str(), &security) ? Error::Success : Error::AccessDenied;
}

ErrorCode let_everybody_read(const std::wstring& path)
{
    return give_rights(path, system_and(users_read_it));
}

ErrorCode hide_from_users(const std::wstring& path)
{
    return give_rights(path, system_and(L""));
}

ErrorCode take_rights_of_folder(const std::wstring& path)
{
    ACL no_own_rights;
    InitializeAcl(&no_own_rights, sizeof no_own_rights, ACL_REVISION);
    std::wstring name = path;
    const DWORD error = SetNamedSecurityInfoW(name.data(), SE_FILE_OBJECT,
                                              DACL_SECURITY_INFORMATION | UNPROTECTED_DACL_SECURITY_INFORMATION, nullptr,
                                              nullptr, &no_own_rights, nullptr);
    return error == ERROR_SUCCESS ? Error::Success : Error::AccessDenied;
}

bool belongs_to_system(const std::wstring& path)
{
    PSID owner = nullptr;
    PSECURITY_DESCRIPTOR read = nullptr;
    const DWORD error = GetNamedSecurityInfoW(path.c_str(), SE_FILE_OBJECT, OWNER_SECURITY_INFORMATION, &owner, nullptr, nullptr,
                                              nullptr, &read);
    const LocalMemory<> descriptor(read);
    return error == ERROR_SUCCESS && is_system_or_own(owner);
}

bool entry_belongs_to_system_or_user(const std::wstring& path)
{
    const ScopedHandle entry(CreateFileW(path.c_str(), READ_CONTROL, FILE_SHARE_READ | FILE_SHARE_WRITE | FILE_SHARE_DELETE, nullptr,
                                         OPEN_EXISTING, FILE_FLAG_BACKUP_SEMANTICS | FILE_FLAG_OPEN_REPARSE_POINT, nullptr));
    const auto is_trusted = [](PSID owner) { return is_system_or_own(owner) || is_thread_user(owner); };
    return entry && has_trusted_owner(entry, SE_FILE_OBJECT, is_trusted);
}

bool acts_for_itself()
{
    ScopedHandle token;
    return open_thread_token(token) == Error::Success && (!token || is_own_user(UserOfToken(token).sid));
}

bool pipe_belongs_to_system(const ScopedHandle& pipe)
{
    return has_trusted_owner(pipe, SE_KERNEL_OBJECT);
}
