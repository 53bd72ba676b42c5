#include "common/system/SecurityDescriptor.h"

#include <windows.h>

#include <sddl.h>

LocalMemory<> make_security_descriptor(const std::wstring& sddl)
{
    PSECURITY_DESCRIPTOR made = nullptr;
    ConvertStringSecurityDescriptorToSecurityDescriptorW(sddl.c_str(), SDDL_REVISION_1, &made, nullptr);
    return LocalMemory<>(made);
}
