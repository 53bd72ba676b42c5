// CryptoObjectTypes.h
// What the service says and keeps about an encrypted object. The numbers are stored and sent.
#pragma once

#include "common/memory/Password.h"
#include "common/users/UserIdentity.h"
#include "common/values/Guid.h"
#include "crypto/certificates/Cert.h"
#include "crypto/keys/KeyDigest.h"
#include "service/objects/drives/NetworkShares.h"

#include <string>
#include <vector>

enum CryptoObjectState : int32_t {
    CryptoObjectState_Idle = 0,     // just made, or to be dropped
    CryptoObjectState_Creating = 1, // the odd ones and Removing: a task runs
    CryptoObjectState_Closed = 2,   // present and not mounted
    CryptoObjectState_Opening = 3,
    CryptoObjectState_Opened = 4, // mounted under a drive letter
    CryptoObjectState_Closing = 5,
    CryptoObjectState_Removing = 6,
    CryptoObjectState_Updating = 7,
    CryptoObjectState_NoAccess = 8, // the storage is away or its header cannot be read
};

enum class CryptoObjectKind : uint32_t { Container = 2, Disk = 3, SystemDisk = 4 };

// The header's data type: how much of the data area is encrypted.
enum DataTransform : uint32_t { NotEncrypted = 0, EncryptingInPlace = 1, Encrypted = 2, DecryptingInPlace = 3 };

enum class CreationMethod : uint8_t {
    NewVolume = 0,         // the data area is left as it is, then formatted
    NewRandomVolume = 1,   // filled with random bytes first; the only one for containers
    EncryptInPlace = 2,    // the driver converts the existing data later
};

enum class RemovalMethod : uint32_t { FromList = 0, Delete = 1, Destroy = 2 };

// The password of the system partition is typed before Windows starts, whatever keyboard the user has.
bool can_be_typed_at_start(const std::wstring& password);

struct CryptoObjectInfo {
    uint32_t id = 0;
    Guid guid;
    CryptoObjectKind kind = CryptoObjectKind::Container;
    CryptoObjectState state = CryptoObjectState_Idle;
    std::wstring path;
    uint16_t version = 0; // of the header: major number in the high byte
    uint64_t created = 0; // seconds since 1970
    std::wstring description;
    uint32_t cipher_mode = 0;
    uint32_t cipher_id = 0;
    std::wstring cipher_name; // in the requester's language; empty when unknown
    bool has_password = false;
    bool has_certificates = false;
    uint32_t transform = NotEncrypted;
    uint64_t data_size = 0;
    uint64_t converted = 0; // bytes
    char letter = 0;
    std::wstring label;
    bool auto_mount = false;
    std::wstring mount_script;
    std::wstring unmount_script;
};

// One entry of a stored object list.
struct CryptoObjectSettings {
    Guid guid;
    UserList owners;
    CryptoObjectKind kind = CryptoObjectKind::Container;
    std::wstring path;
    char letter = 0;
    std::wstring label;
    bool auto_mount = false;
    std::wstring mount_script;
    std::wstring unmount_script;
    std::vector<ShareInfo> shares;
    UserIdentity script_owner; // who set the scripts: they run for nobody else
    KeyDigest key_digest;
    std::vector<uint8_t> protection_digest; // of the passwords' and certificates' records; empty when nobody has read them
    UserList key_holders; // who have made it, or opened it with the right key

    bool operator==(const CryptoObjectSettings&) const = default;
};

struct CryptoObjectCreateParams {
    CryptoObjectKind kind = CryptoObjectKind::Container;
    std::wstring path; // of the container file, or the partition's device name
    std::wstring description;
    uint16_t cipher_id = 0;
    uint16_t key_length = 0; // as clients send it; the header keeps it
    Password password; // empty: no protection by password
    CertList certificates;
    uint64_t size = 0; // data bytes of a new container
    CreationMethod method = CreationMethod::NewVolume;
    char drive_letter = 0;
    std::wstring label;
    bool auto_mount = false;
    KeyMaterial key; // empty: a new one is drawn
    std::vector<std::string> cert_serials; // hexadecimal, of certificates in the requester's store
    std::wstring mount_script;
    std::wstring unmount_script;
    bool for_everybody = false; // every user of the computer may use it, not only who asked for it

    void wipe_secrets(); // before the end of the record does it
    // NothingAvailable without any protection, InvalidArgument for a password that nobody could type, Failure for a
    // letter outside 'A' to 'Z'.
    ErrorCode validate() const;
};
