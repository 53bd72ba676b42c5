#include "common/settings/SettingsFile.h"

#include "common/files/Patiently.h"
#include "common/paths/Paths.h"

#include <windows.h>

SettingsFile::SettingsFile(const std::wstring& path) : QSettings(QString::fromStdWString(path), QSettings::IniFormat)
{
    // A program that was killed while it saved may have left Qt's lock behind, for which everybody would wait
    // half a minute. One that is held cannot be deleted.
    DeleteFileW((path + L".lock").c_str());
}

bool SettingsFile::has_room_to_save(const std::wstring& path)
{
    const std::wstring folder = path_folder_w(path);
    WIN32_FILE_ATTRIBUTE_DATA file{};
    GetFileAttributesExW(path.c_str(), GetFileExInfoStandard, &file);
    // Bytes. The new file is written beside the old one, and the lock is small.
    const uint64_t needed = 1048576 + (static_cast<uint64_t>(file.nFileSizeHigh) << 32 | file.nFileSizeLow);
    ULARGE_INTEGER available;
    return !GetDiskFreeSpaceExW(folder.c_str(), &available, nullptr, nullptr) || available.QuadPart >= needed;
}

ErrorCode SettingsFile::save()
{
    sync();
    // A virus scanner may just look into the file. This object never forgets the failure, but another one for the same
    // file saves what this one could not.
    const bool is_saved = status() != AccessError
        || within_a_second([this] { return QSettings(fileName(), format()).status() != AccessError; });
    return is_saved ? Error::Success : Error::AccessDenied;
}

ErrorCode SettingsFile::store(const QVariantMap& values)
{
    QVariantMap before;
    for (const QString& key : values.keys())
        before.insert(key, value(key));
    if (before == values)
        return Error::Success;
    if (!has_room_to_save())
        return Error::NoSpace;
    for (auto entry = values.begin(); entry != values.end(); ++entry)
        setValue(entry.key(), entry.value());
    const ErrorCode result = save();
    if (result != Error::Success) {
        for (auto entry = before.begin(); entry != before.end(); ++entry)
            entry.value().isValid() ? setValue(entry.key(), entry.value()) : remove(entry.key());
    }
    return result;
}
