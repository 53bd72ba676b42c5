// ProtectionMessages.h
// Reading and changing how an object's key is protected, and mounting with an opened key.
// Disks and containers have the same messages.
#pragma once

#include "common/memory/Password.h"
#include "crypto/certificates/Cert.h"
#include "crypto/keys/KeyContainerPassword.h"
#include "protocol/messages/BaseMessages.h"
#include "protocol/records/KeyBytes.h"
#include "protocol/records/OldCertForms.h"

struct KeyContainers {
    KeyContainerPassword password;
    KeyContainerCertList certs;
    static constexpr auto fields = std::tuple(&KeyContainers::password, &KeyContainers::certs);
};
using CPMDiskKeyContainersReq = Message<MessageType::DiskKeyContainersReq, CPMId>;
using CPMDiskKeyContainersResp = Message<MessageType::DiskKeyContainersResp, KeyContainers>;
using CPMContainerKeyContainersReq = Message<MessageType::ContainerKeyContainersReq, CPMId>;
using CPMContainerKeyContainersResp = Message<MessageType::ContainerKeyContainersResp, KeyContainers>;

// Unlike the reply above this has no key identifiers.
struct NewKeyContainers {
    uint32_t object_id = 0;
    KeyContainerPassword password;
    OldKeyContainerCertList certs;
    static constexpr auto fields =
        std::tuple(&NewKeyContainers::object_id, &NewKeyContainers::password, &NewKeyContainers::certs);
};
using CPMDiskSetKeyContainersReq = Message<MessageType::DiskSetKeyContainersReq, NewKeyContainers>;
using CPMContainerSetKeyContainersReq = Message<MessageType::ContainerSetKeyContainersReq, NewKeyContainers>;

struct ProtectionChange {
    uint32_t object_id = 0;
    bool change_password = false;
    Password password;      // empty takes the password protection away
    std::list<CertID> kept; // every other certificate loses access
    CertList certificates;  // get access
    static constexpr auto fields =
        std::tuple(&ProtectionChange::object_id, &ProtectionChange::change_password, &ProtectionChange::password,
                   &ProtectionChange::kept, &ProtectionChange::certificates);
};
using CPMDiskChangeProtectionReq = Message<MessageType::DiskChangeProtectionReq, ProtectionChange>;
using CPMContainerChangeProtectionReq = Message<MessageType::ContainerChangeProtectionReq, ProtectionChange>;

struct MountWithKey {
    uint32_t object_id = 0;
    uint8_t letter = 0;
    KeyMaterial key;
    static constexpr auto fields = std::tuple(&MountWithKey::object_id, &MountWithKey::letter, &MountWithKey::key);
};
using CPMDiskMountByKeyMaterialReq = Message<MessageType::DiskMountByKeyMaterialReq, MountWithKey>;
using CPMContainerMountByKeyMaterialReq = Message<MessageType::ContainerMountByKeyMaterialReq, MountWithKey>;
