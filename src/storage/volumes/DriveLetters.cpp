#include "storage/volumes/DriveLetters.h"

#include "common/users/Impersonation.h"
#include "storage/volumes/MountPoints.h"
#include "storage/volumes/VolumeInformation.h"

#include <algorithm>
#include <windows.h>

namespace {

constexpr int Letters = 26;

DriveKind kind_of(UINT drive_type, const std::wstring& device)
{
    if (drive_type == DRIVE_CDROM)
        return DriveKind::CdRom;
    if (drive_type != DRIVE_REMOVABLE)
        return DriveKind::FixedOrOther;
    return device.find(L"\\Floppy") != std::wstring::npos ? DriveKind::Floppy : DriveKind::Removable;
}

}

void list_free_drive_letters(std::vector<std::string>& letters, const UserToken& user)
{
    letters.clear();
    DWORD used = GetLogicalDrives();
    if (const Impersonation as_user(user); as_user.result() == Error::Success)
        used |= GetLogicalDrives();
    for (int place = 0; place < Letters; ++place)
        if (!(used & (1u << place)))
            letters.emplace_back(1, static_cast<char>('A' + place));
}

char last_free_drive_letter(const UserToken& user)
{
    std::vector<std::string> letters;
    list_free_drive_letters(letters, user);
    return letters.empty() ? 0 : letters.back().front();
}

void show_again(const std::wstring& device)
{
    std::vector<std::wstring> paths;
    if (list_mount_paths(device, paths) != Error::Success || !paths.empty())
        return;
    // As Windows chooses. Users give the last letters to network drives, which a service does not see.
    std::vector<std::string> letters;
    list_free_drive_letters(letters);
    const auto first = std::ranges::find_if(letters, [](const std::string& letter) { return letter >= "C"; });
    if (first != letters.end())
        set_mount_point({static_cast<wchar_t>(first->front()), L':', L'\\'}, device);
}

bool is_free_drive_letter(char letter, const UserToken& user)
{
    std::vector<std::string> letters;
    list_free_drive_letters(letters, user);
    return std::ranges::find(letters, std::string(1, letter)) != letters.end();
}

ErrorCode list_drive_letters(std::vector<DriveLetterEntry>& letters)
{
    const DWORD used = GetLogicalDrives();
    if (used == 0)
        return Error::Failure;
    for (int place = 0; place < Letters; ++place) {
        if (!(used & (1u << place)))
            continue;
        const std::wstring letter(1, static_cast<wchar_t>(L'A' + place));
        std::wstring device;
        if (list_dos_devices(letter + L":", device) != Error::Success)
            continue;
        letters.push_back({letter, kind_of(GetDriveTypeW((letter + L":\\").c_str()), device)});
    }
    return Error::Success;
}
