// ObjectInfo.h
// How the service describes one encrypted disk or container to its clients. DiskInfo and
// ContainerInfo are the older, smaller descriptions, which old clients still ask for.
#pragma once

#include "common/values/Guid.h"
#include "protocol/records/RecordFields.h"

struct CPCryptoObjectInfo {
    // `kind` and `state` have the values of the crypto objects; these two mean that there is no object.
    static constexpr uint16_t NoKind = 6;
    static constexpr uint16_t NoState = 9;

    enum ProtectionFlags : uint16_t { Unprotected = 0, ByCertificates = 1, ByPassword = 2 };

    uint32_t object_id = 0; // disks and containers are numbered separately
    Guid guid;
    uint16_t kind = NoKind;
    uint16_t state = NoState;
    std::wstring location; // path of a container, device name of a disk
    uint16_t version = 0;  // of the header: major number in the high byte
    uint64_t created = 0;  // seconds since 1970 UTC, 0 when unknown
    std::wstring description;
    uint16_t cipher_mode = 0;
    uint16_t algorithm_id = 0;
    std::wstring algorithm_name; // in the language of the request
    uint16_t protection = Unprotected;
    uint16_t data_state = 0; // 0 plain, 1 being encrypted, 2 encrypted, 3 being decrypted
    uint64_t data_size = 0;  // bytes
    uint64_t data_done = 0;  // bytes that are encrypted or decrypted so far
    uint16_t letter = 0;     // character code, 0 for none
    std::wstring volume_label;
    bool auto_mount = false;
    std::wstring mount_script;
    std::wstring unmount_script;

    static constexpr auto fields = std::tuple(
        &CPCryptoObjectInfo::object_id, &CPCryptoObjectInfo::guid, &CPCryptoObjectInfo::kind,
        &CPCryptoObjectInfo::state, &CPCryptoObjectInfo::location, &CPCryptoObjectInfo::version,
        &CPCryptoObjectInfo::created, &CPCryptoObjectInfo::description, &CPCryptoObjectInfo::cipher_mode,
        &CPCryptoObjectInfo::algorithm_id, &CPCryptoObjectInfo::algorithm_name, &CPCryptoObjectInfo::protection,
        &CPCryptoObjectInfo::data_state, &CPCryptoObjectInfo::data_size, &CPCryptoObjectInfo::data_done,
        &CPCryptoObjectInfo::letter, &CPCryptoObjectInfo::volume_label, &CPCryptoObjectInfo::auto_mount,
        &CPCryptoObjectInfo::mount_script, &CPCryptoObjectInfo::unmount_script);
};

// What the two older descriptions share; the values are those of CPCryptoObjectInfo.
struct OldObjectInfo {
    uint32_t object_id = 0;
    uint16_t state = 0;
    std::wstring location;
    uint16_t version = 0;
    uint64_t created = 0;
    std::wstring description;
    uint16_t algorithm_id = 0;
    std::wstring algorithm_name;
    bool has_password = false;
    bool has_certificates = false;
    uint64_t data_size = 0;
    uint16_t letter = 0;
    std::wstring volume_label;
    std::wstring mount_script;
    std::wstring unmount_script;
    Guid guid;

    static constexpr auto first_fields = std::tuple(
        &OldObjectInfo::object_id, &OldObjectInfo::state, &OldObjectInfo::location, &OldObjectInfo::version,
        &OldObjectInfo::created, &OldObjectInfo::description, &OldObjectInfo::algorithm_id,
        &OldObjectInfo::algorithm_name, &OldObjectInfo::has_password, &OldObjectInfo::has_certificates,
        &OldObjectInfo::data_size, &OldObjectInfo::letter, &OldObjectInfo::volume_label);
    static constexpr auto last_fields =
        std::tuple(&OldObjectInfo::mount_script, &OldObjectInfo::unmount_script, &OldObjectInfo::guid);
};

struct DiskInfo : OldObjectInfo {
    bool encrypted = false;
    uint8_t percent_done = 0;

    static constexpr auto fields = std::tuple_cat(
        first_fields, std::tuple(&DiskInfo::encrypted, &DiskInfo::percent_done), last_fields);
};

struct ContainerInfo : OldObjectInfo {
    bool auto_mount = false;

    static constexpr auto fields =
        std::tuple_cat(first_fields, std::tuple(&ContainerInfo::auto_mount), last_fields);
};
