#include "storage/filesystems/NTFSVolume.h"

#include "common/threads/ScopedHandle.h"
#include "storage/filesystems/SectorAccess.h"

#include <algorithm>
#include <windows.h>

namespace {

constexpr size_t LongestCommandLine = 32767;
constexpr size_t LongestVolumePath = 259;

// Offsets in the boot sector.
constexpr size_t SystemName = 3;
constexpr size_t BytesPerSector = 11;
constexpr size_t TotalSectors = 40;

constexpr int CheckDone = 11;
using CheckCallback = BOOLEAN(WINAPI*)(int command, DWORD sub_action, void* argument);
using CheckFunction = void(WINAPI*)(const wchar_t* volume, const wchar_t* file_system, BOOL fix_errors, BOOL verbose,
                                    BOOL only_if_dirty, BOOL scan_surface, void*, void*, CheckCallback callback);

// The engine gives its callback no context, but calls it on the thread that asked for the check.
thread_local bool check_succeeded;

BOOLEAN WINAPI on_check(int command, DWORD, void* argument)
{
    if (command == CheckDone)
        check_succeeded = *static_cast<const BOOLEAN*>(argument) != FALSE;
    return TRUE;
}

}

ErrorCode NTFSVolume::shrink(int64_t bytes, uint64_t& new_size)
{
    if (bytes != 0)
        return Error::Failure;
    new_size = 0;
    return Error::Success;
}

ErrorCode get_ntfs_volume_size(BlockIODevice& volume, uint64_t& bytes)
{
    uint8_t boot[512];
    uint64_t length = 0;
    ErrorCode result = volume.length(length);
    if (result == Error::Success)
        result = read_at(volume, 0, boot, sizeof boot);
    if (result != Error::Success)
        return result;
    constexpr char Name[] = "NTFS    ";
    if (!std::equal(Name, Name + 8, boot + SystemName))
        return Error::UnsupportedFormat;
    const uint64_t sectors = read_le<uint64_t>(boot + TotalSectors);
    const uint64_t sector_size = read_le<uint16_t>(boot + BytesPerSector);
    if (sectors == 0 || sector_size == 0 || sectors > length / sector_size)
        return Error::UnsupportedFormat;
    bytes = sectors * sector_size;
    return Error::Success;
}

ErrorCode run_ntfsresize(const std::wstring& tool_folder, const std::wstring& device, uint32_t bytes)
{
    const std::wstring program = tool_folder + NtfsResizeProgram;
    std::wstring line = L"\"" + program + L"\" -d" + device + L" -s" + std::to_wstring(bytes);
    if (line.size() > LongestCommandLine)
        return Error::InvalidArgument;
    STARTUPINFOW startup{};
    startup.cb = sizeof startup;
    PROCESS_INFORMATION started{};
    if (!CreateProcessW(program.c_str(), line.data(), nullptr, nullptr, FALSE, CREATE_NO_WINDOW, nullptr, nullptr, &startup,
                        &started))
        return Error::Failure;
    const ScopedHandle process(started.hProcess), thread(started.hThread);
    DWORD exit_code = 1;
    WaitForSingleObject(process.get(), INFINITE);
    return GetExitCodeProcess(process.get(), &exit_code) && exit_code == 0 ? Error::Success : Error::Failure;
}

ErrorCode run_chkdsk_ntfs(const std::wstring& volume_path)
{
    const HMODULE engine = LoadLibraryA("fmifs.dll"); // stays loaded
    const FARPROC found = engine ? GetProcAddress(engine, "Chkdsk") : nullptr;
    if (!found)
        return Error::Failure;
    const auto check = reinterpret_cast<CheckFunction>(reinterpret_cast<void*>(found));
    if (volume_path.size() > LongestVolumePath)
        return Error::OutOfMemory;
    const std::wstring volume = volume_path.ends_with(L'\\') ? volume_path.substr(0, volume_path.size() - 1) : volume_path;
    check_succeeded = false;
    check(volume.c_str(), L"NTFS", TRUE, FALSE, FALSE, FALSE, nullptr, nullptr, on_check);
    return check_succeeded ? Error::Success : Error::Failure;
}
