// OptionsSettings.cpp
#include "common/settings/OptionsSettings.h"

#include "common/paths/Paths.h"

#include <windows.h>

OptionsSettings::OptionsSettings(const std::wstring& path)
    : QSettings(QString::fromStdWString(path), QSettings::IniFormat)
{
    // A service that was killed while it saved may have left Qt's lock behind, for which everybody would wait
    // half a minute. One that is held cannot be deleted.
    DeleteFileW((path + L".lock").c_str());

    // Qt decodes a group when it is first asked for. All of them must be read before the codec goes,
    // and only without a codec does Qt write escapes.
    setIniCodec("Windows-1251");
    allKeys();
    setIniCodec(static_cast<QTextCodec*>(nullptr));
}

bool OptionsSettings::has_room_to_save() const
{
    constexpr uint64_t Needed = 1048576; // bytes: far more than the file and its lock
    const std::wstring folder = path_folder_w(fileName().toStdWString());
    ULARGE_INTEGER available;
    return !GetDiskFreeSpaceExW(folder.c_str(), &available, nullptr, nullptr) || available.QuadPart >= Needed;
}
