#include "common/system/ComputerNames.h"

#include <windows.h>
#define SECURITY_WIN32
#include <security.h>

namespace {

constexpr ULONG LongestDisplayName = 1024;

}

ErrorCode computer_dns_name(std::wstring& name)
{
    DWORD size = 0;
    GetComputerNameExW(ComputerNameDnsFullyQualified, nullptr, &size);
    std::wstring text(size, L'\0');
    if (size == 0 || !GetComputerNameExW(ComputerNameDnsFullyQualified, text.data(), &size))
        return Error::Failure;
    text.resize(size);
    name = std::move(text);
    return Error::Success;
}

ErrorCode computer_dns_domain(std::string& domain)
{
    DWORD size = 0;
    GetComputerNameExA(ComputerNameDnsDomain, nullptr, &size);
    std::string text(size, '\0');
    if (size == 0 || !GetComputerNameExA(ComputerNameDnsDomain, text.data(), &size) || size == 0)
        return Error::Failure;
    text.resize(size);
    domain = std::move(text);
    return Error::Success;
}

ErrorCode current_user_display_name(std::string& name)
{
    char text[LongestDisplayName] = "";
    ULONG size = LongestDisplayName;
    if (!GetUserNameExA(NameDisplay, text, &size) || !*text)
        return Error::Failure;
    name = text;
    return Error::Success;
}
