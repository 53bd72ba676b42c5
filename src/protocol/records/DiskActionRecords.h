// DiskActionRecords.h
// What the central management orders about disks; packed, they are the payload of an ActionInfo.
#pragma once

#include "common/memory/Password.h"
#include "common/values/Guid.h"
#include "protocol/records/RecordFields.h"

// The codes of the two payloads.
namespace DiskActionData {
inline constexpr uint16_t Create = 1;
inline constexpr uint16_t Reprotect = 3;
}

// Encrypts a partition.
struct DiskCreateCtx {
    std::wstring device; // empty: found from the drive
    Password password;
    std::wstring mount_script;
    std::wstring unmount_script;
    std::wstring drive; // "X:"
    uint8_t mode = 2;   // as in DiskCreation
    uint8_t cipher = 1;
    std::vector<std::string> serials; // hexadecimal, of certificates in the requesting user's store
    uint8_t kind = 3;

    static constexpr auto fields =
        std::tuple(&DiskCreateCtx::device, &DiskCreateCtx::password, &DiskCreateCtx::mount_script,
                   &DiskCreateCtx::unmount_script, &DiskCreateCtx::drive, &DiskCreateCtx::mode, &DiskCreateCtx::cipher,
                   &DiskCreateCtx::serials, &DiskCreateCtx::kind);

    // For those who order. A text that names nothing changes nothing.
    ErrorCode set_drive(const std::wstring& text);
    ErrorCode set_cipher(const std::string& name); // "AES_256", "Blowfish" or "Gost", in any letter case
    void set_format(bool format) { mode = format ? 0 : 2; }
};

bool is_drive_spec(const std::wstring& text);

// Changes what protects a disk's key. What is empty stays as it is.
struct DiskReprotectCtx {
    std::vector<std::string> serials;
    Guid guid; // in the disk's header
    Password old_password;
    Password new_password;

    static constexpr auto fields = std::tuple(&DiskReprotectCtx::serials, &DiskReprotectCtx::guid,
                                              &DiskReprotectCtx::old_password, &DiskReprotectCtx::new_password);
};
