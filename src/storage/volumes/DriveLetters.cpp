#include "storage/volumes/DriveLetters.h"

#include "storage/volumes/VolumeInformation.h"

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

void list_free_drive_letters(std::vector<std::string>& letters)
{
    letters.clear();
    const DWORD used = GetLogicalDrives();
    for (int place = 0; place < Letters; ++place)
        if (!(used & (1u << place)))
            letters.emplace_back(1, static_cast<char>('A' + place));
}

char last_free_drive_letter()
{
    std::vector<std::string> letters;
    list_free_drive_letters(letters);
    return letters.empty() ? 0 : letters.back().front();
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
