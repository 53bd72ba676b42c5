#include "common/settings/SettingsFile.h"

#include "common/paths/Paths.h"

#include <windows.h>

SettingsFile::SettingsFile(const std::wstring& path) : QSettings(QString::fromStdWString(path), QSettings::IniFormat)
{
    // A program that was killed while it saved may have left Qt's lock behind, for which everybody would wait
    // half a minute. One that is held cannot be deleted.
    DeleteFileW((path + L".lock").c_str());
}

bool SettingsFile::has_room_to_save() const
{
    constexpr uint64_t Needed = 1048576; // bytes: far more than the file and its lock
    const std::wstring folder = path_folder_w(fileName().toStdWString());
    ULARGE_INTEGER available;
    return !GetDiskFreeSpaceExW(folder.c_str(), &available, nullptr, nullptr) || available.QuadPart >= Needed;
}

ErrorCode SettingsFile::save()
{
    sync();
    return status() == AccessError ? Error::AccessDenied : Error::Success;
}
