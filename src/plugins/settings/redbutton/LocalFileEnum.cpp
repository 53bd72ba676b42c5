#include "plugins/settings/redbutton/LocalFileEnum.h"

#include "common/paths/Folders.h"
#include "storage/volumes/DriveLetters.h"

#include <QObject>
#include <windows.h>

namespace {

DriveInfo known_folder(const QString& name, DriveKind kind, FolderKind folder)
{
    std::wstring path;
    folder_path(folder, path);
    return {name.toStdWString(), uint8_t(kind), path + L'\\'};
}

ErrorCode fail(DWORD reason, std::wstring& error)
{
    ErrorCode result = Error::Failure;
    switch (reason) {
    case ERROR_FILE_NOT_FOUND:
    case ERROR_PATH_NOT_FOUND:
    case ERROR_NOT_READY:
    case ERROR_UNRECOGNIZED_VOLUME: result = Error::InputOutput; break;
    case ERROR_ACCESS_DENIED: result = Error::AccessDenied; break;
    }
    error = errorText(folderErrors, result).toStdWString();
    return result;
}

}

ErrorCode LocalFileEnum::getDiskLetters(std::list<DriveInfo>& drives, std::wstring&)
{
    drives = {known_folder(QObject::tr("Desktop"), DriveKind::Desktop, FolderKind::Desktop),
              known_folder(QObject::tr("My Documents"), DriveKind::Documents, FolderKind::Documents)};
    std::vector<DriveLetterEntry> letters;
    const ErrorCode result = list_drive_letters(letters);
    for (const DriveLetterEntry& entry : letters)
        drives.push_back({entry.letter, uint8_t(entry.kind), entry.letter + L":\\"});
    return result;
}

ErrorCode LocalFileEnum::getEntryList(const std::wstring& folder, std::list<FileSystemEntry>& entries, std::wstring& error)
{
    entries.clear();
    WIN32_FIND_DATAW found;
    const HANDLE search = FindFirstFileW((folder + L"*").c_str(), &found);
    if (search == INVALID_HANDLE_VALUE) {
        const DWORD reason = GetLastError();
        return reason == ERROR_FILE_NOT_FOUND ? Error::Success : fail(reason, error);
    }
    do {
        if (found.cFileName != std::wstring_view(L"."))
            entries.push_back({found.cFileName, !(found.dwFileAttributes & FILE_ATTRIBUTE_DIRECTORY)});
    } while (FindNextFileW(search, &found));
    const DWORD reason = GetLastError();
    FindClose(search);
    return reason == ERROR_NO_MORE_FILES ? Error::Success : fail(reason, error);
}
