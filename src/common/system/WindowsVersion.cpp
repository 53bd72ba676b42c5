#include "common/system/WindowsVersion.h"

#include <iterator>
#include <windows.h>

namespace {

struct ReportedVersion {
    DWORD major;
    DWORD minor;

    bool operator==(const ReportedVersion&) const = default;
};

// In the order of their classes.
constexpr ReportedVersion KnownVersions[] = {{5, 1}, {5, 2}, {6, 0}, {6, 1}, {6, 2}, {6, 3}, {6, 4}};

ReportedVersion reported_version()
{
    OSVERSIONINFOA info{};
    info.dwOSVersionInfoSize = sizeof info;
    if (!GetVersionExA(&info))
        return {0, 0};
    return {info.dwMajorVersion, info.dwMinorVersion};
}

}

uint16_t os_version_class()
{
    const ReportedVersion version = reported_version();
    uint16_t version_class = 0;
    while (version_class < std::size(KnownVersions) && KnownVersions[version_class] != version)
        ++version_class;
    return version_class;
}

ErrorCode check_windows_8()
{
    return reported_version() == ReportedVersion{6, 2} ? Error::Success : Error::Failure;
}
