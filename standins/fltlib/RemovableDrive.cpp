#include "standins/fltlib/RemovableDrive.h"

#include <cstring>
#include <winioctl.h>

namespace {

enum Kind : int64_t { NewVolume = 2, TeardownVolume = 4, CloseFile = 5, DeleteFileKind = 6, SetEndOfFileKind = 7, RenameFile = 8, WriteFileKind = 9 };

// Wine's own way to give a folder a drive letter.
struct DriveRecord {
    uint32_t size;
    uint32_t type;
    uint32_t file_system;
    uint32_t serial;
    uint64_t device;
    wchar_t letter; // lower case
    uint16_t folder_offset; // 0 for none
    uint16_t device_offset;
    uint16_t label_offset;
};
constexpr DWORD DefineDrive = CTL_CODE('m', 32, METHOD_BUFFERED, FILE_READ_ACCESS | FILE_WRITE_ACCESS);

std::string host_path(const std::wstring& folder)
{
    using HostPath = char*(const wchar_t*);
    const auto function = reinterpret_cast<HostPath*>(reinterpret_cast<void*>(
        GetProcAddress(GetModuleHandleW(L"kernel32.dll"), "wine_get_unix_file_name")));
    char* text = function ? function(folder.c_str()) : nullptr;
    const std::string path = text ? text : "";
    HeapFree(GetProcessHeap(), 0, text);
    return path;
}

ScopedHandle open(const std::wstring& path, DWORD disposition)
{
    return ScopedHandle(CreateFileW(path.c_str(), GENERIC_WRITE, FILE_SHARE_READ | FILE_SHARE_WRITE, nullptr, disposition, 0, nullptr));
}

bool move_to(const ScopedHandle& file, uint64_t offset)
{
    LARGE_INTEGER position;
    position.QuadPart = int64_t(offset);
    return SetFilePointerEx(file.get(), position, nullptr, FILE_BEGIN);
}

}

RemovableDrive::RemovableDrive(DeviceFilterStandIn& driver, wchar_t letter, const std::wstring& folder, uint32_t number)
    : m_driver(driver), m_root{letter, L':'}, m_folder(folder), m_number(number)
{
}

void RemovableDrive::show_letter(bool is_there) const
{
    const std::string folder = host_path(m_folder);
    std::vector<char> buffer(sizeof(DriveRecord) + folder.size() + 1);
    DriveRecord record{};
    record.size = uint32_t(buffer.size());
    record.type = is_there ? DRIVE_REMOVABLE : DRIVE_NO_ROOT_DIR;
    record.letter = wchar_t(m_root[0] | 0x20);
    record.folder_offset = is_there ? sizeof record : 0;
    std::memcpy(buffer.data(), &record, sizeof record);
    std::memcpy(buffer.data() + sizeof record, folder.data(), folder.size());
    const ScopedHandle manager(CreateFileW(L"\\\\.\\MountPointManager", GENERIC_READ | GENERIC_WRITE,
                                           FILE_SHARE_READ | FILE_SHARE_WRITE, nullptr, OPEN_EXISTING, 0, nullptr));
    DWORD size = 0;
    DeviceIoControl(manager.get(), DefineDrive, buffer.data(), record.size, nullptr, 0, &size, nullptr);
}

DeviceFilterStandIn::Words RemovableDrive::plug_in()
{
    show_letter(true);
    return m_driver.ask(NewVolume, FilterMessageBody().text(L"\\Device\\HarddiskVolume9").text(m_root).number(m_number));
}

DeviceFilterStandIn::Words RemovableDrive::pull_out()
{
    show_letter(false);
    return m_driver.ask(TeardownVolume, FilterMessageBody().number(m_number));
}

bool RemovableDrive::write(const std::wstring& name, uint64_t offset, const std::string& data)
{
    const ScopedHandle file = open(path(name), OPEN_ALWAYS);
    DWORD written = 0;
    return file
        && is_followed(WriteFileKind, FilterMessageBody().number(m_number).text(path(name)).data(data.data(), data.size()).number(offset))
        && move_to(file, offset) && WriteFile(file.get(), data.data(), DWORD(data.size()), &written, nullptr);
}

bool RemovableDrive::copy_in(const std::wstring& source, const std::wstring& name)
{
    const ScopedHandle file(CreateFileW(source.c_str(), GENERIC_READ, FILE_SHARE_READ, nullptr, OPEN_EXISTING, 0, nullptr));
    std::string piece(65536, '\0');
    DWORD size = 0;
    for (uint64_t offset = 0; ReadFile(file.get(), piece.data(), DWORD(piece.size()), &size, nullptr); offset += size) {
        if (size == 0)
            return close(name);
        if (!write(name, offset, piece.substr(0, size)))
            return false;
    }
    return false;
}

bool RemovableDrive::set_size(const std::wstring& name, uint64_t size)
{
    const ScopedHandle file = open(path(name), OPEN_ALWAYS);
    return file && is_followed(SetEndOfFileKind, FilterMessageBody().number(m_number).number(size).text(path(name)))
        && move_to(file, size) && SetEndOfFile(file.get());
}

bool RemovableDrive::rename(const std::wstring& name, const std::wstring& new_name)
{
    return is_followed(RenameFile, FilterMessageBody().number(m_number).text(path(name)).text(path(new_name)))
        && MoveFileExW(path(name).c_str(), path(new_name).c_str(), MOVEFILE_REPLACE_EXISTING);
}

bool RemovableDrive::remove(const std::wstring& name)
{
    return is_followed(DeleteFileKind, FilterMessageBody().number(m_number).text(path(name))) && DeleteFileW(path(name).c_str());
}

bool RemovableDrive::close(const std::wstring& name)
{
    return is_followed(CloseFile, FilterMessageBody().number(m_number).text(path(name)));
}
