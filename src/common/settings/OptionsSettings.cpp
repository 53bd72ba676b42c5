#include "common/settings/OptionsSettings.h"

#include "common/files/Patiently.h"
#include "common/files/SystemFile.h"
#include "common/files/SystemOwnership.h"

#include <filesystem>

namespace {

// Qt remembers by the file's name what it could not save, and would save it with the next change.
int refused_drafts = 0;

std::filesystem::path draft_of(const std::filesystem::path& file)
{
    const std::wstring name = file.filename().wstring();
    return file.parent_path() / (name + L".drafts") / (refused_drafts ? name + std::to_wstring(refused_drafts) : name);
}

bool keeps_rights(const std::filesystem::path& folder)
{
    const ScopedHandle opened(CreateFileW(folder.c_str(), FILE_READ_ATTRIBUTES, FILE_SHARE_READ | FILE_SHARE_WRITE | FILE_SHARE_DELETE,
                                          nullptr, OPEN_EXISTING, FILE_FLAG_BACKUP_SEMANTICS, nullptr));
    DWORD features = 0;
    return !GetVolumeInformationByHandleW(opened.get(), nullptr, 0, nullptr, nullptr, &features, nullptr, 0)
        || (features & FILE_PERSISTENT_ACLS);
}

ErrorCode begin_draft(const std::wstring& path, const std::filesystem::path& draft)
{
    if (!SettingsFile::has_room_to_save(path))
        return Error::NoSpace;
    const std::filesystem::path folder = draft.parent_path();
    const ErrorCode result = take_folder_for_system(folder);
    if (result != Error::Success && keeps_rights(folder))
        return result;
    if (!path_exists(path))
        return path_exists(draft) ? delete_file(draft) : Error::Success;
    if (!patiently([&] { return CopyFileW(path.c_str(), draft.c_str(), FALSE); }))
        return Error::AccessDenied;
    SetFileAttributesW(draft.c_str(), FILE_ATTRIBUTE_NORMAL); // a read-only copy would be in the way of every later one
    return Error::Success;
}

ErrorCode write_draft(const std::wstring& draft, const std::function<void(QSettings&)>& change)
{
    OptionsSettings settings(draft);
    if (settings.status() != QSettings::NoError)
        return settings.status() == QSettings::FormatError ? Error::MalformedData : Error::AccessDenied;
    if (!settings.has_room_to_save())
        return Error::NoSpace;
    change(settings);
    const ErrorCode result = settings.save();
    if (result != Error::Success)
        ++refused_drafts;
    return result;
}

ErrorCode publish_draft(const std::wstring& draft, const std::wstring& path)
{
    hide_from_users(draft); // not every file system lets files take over the rights of their folder
    constexpr DWORD at_once = MOVEFILE_REPLACE_EXISTING | MOVEFILE_WRITE_THROUGH;
    const bool published = patiently([&] { return MoveFileExW(draft.c_str(), path.c_str(), at_once); });
    return published ? Error::Success : Error::AccessDenied;
}

}

std::recursive_mutex& OneOptionsWriter::mutex()
{
    static std::recursive_mutex mutex;
    return mutex;
}

OptionsSettings::OptionsSettings(const std::wstring& path) : SettingsFile(path)
{
    // Qt decodes a group when it is first asked for. All of them must be read before the codec goes,
    // and only without a codec does Qt write escapes.
    setIniCodec("Windows-1251");
    allKeys();
    setIniCodec(static_cast<QTextCodec*>(nullptr));
}

ErrorCode change_options(const std::wstring& path, const std::function<void(QSettings&)>& change)
{
    const OneOptionsWriter one;
    const std::filesystem::path draft = draft_of(path);
    ErrorCode result = begin_draft(path, draft);
    if (result == Error::Success)
        result = write_draft(draft, change);
    return result == Error::Success ? publish_draft(draft, path) : result;
}
