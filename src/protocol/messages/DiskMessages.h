// DiskMessages.h
// Orders about encrypted partitions and removable drives, and the list of the machine's volumes.
#pragma once

#include "protocol/messages/NewKeyProtection.h"
#include "protocol/messages/ObjectBodies.h"
#include "protocol/records/VolumeInfo.h"

using CPMDiskIdReply = Message<MessageType::DiskIdReply, CPMId>;

struct DiskCreation : NewKeyProtection {
    enum CreateMode : uint8_t { HeaderOnly = 0, FillWithRandom = 1, KeepData = 2 };

    uint8_t kind = 0; // as in CPCryptoObjectInfo: 3 or 4
    std::wstring device_name;
    std::wstring description;
    uint16_t algorithm_id = 0;
    uint16_t cipher_param = 0;
    uint8_t create_mode = HeaderOnly;
    uint8_t letter = 0;
    std::wstring volume_label;

    static constexpr auto fields =
        std::tuple(&DiskCreation::kind, &DiskCreation::device_name, &DiskCreation::description,
                   &DiskCreation::volume_label, &DiskCreation::algorithm_id, &DiskCreation::cipher_param,
                   &DiskCreation::password, &DiskCreation::letter, &DiskCreation::create_mode,
                   &DiskCreation::certificates, &DiskCreation::key_bytes);
};
using CPMDiskCreateReq = Message<MessageType::DiskCreateReq, DiskCreation>;

struct FlashCreation : NewKeyProtection {
    std::wstring device_name;
    uint16_t algorithm_id = 0;
    uint16_t cipher_param = 0;
    uint8_t letter = 0; // 0 lets the service choose

    static constexpr auto fields =
        std::tuple(&FlashCreation::device_name, &FlashCreation::algorithm_id, &FlashCreation::cipher_param,
                   &FlashCreation::letter, &FlashCreation::password, &FlashCreation::certificates,
                   &FlashCreation::key_bytes);
};
using CPMFlashCreateReq = Message<MessageType::FlashCreateReq, FlashCreation>;

struct DiskAddition {
    std::wstring device_name;
    uint8_t letter = 0;
    static constexpr auto fields = std::tuple(&DiskAddition::device_name, &DiskAddition::letter);
};
using CPMDiskAddReq = Message<MessageType::DiskAddReq, DiskAddition>;

using CPMDiskMountByComputerCertsReq = Message<MessageType::DiskMountByComputerCertsReq, ObjectAtLetter>;
using CPMDiskUnmountReq = Message<MessageType::DiskUnmountReq, ObjectUnmount>;
using CPMDiskUnmountAllReq = Message<MessageType::DiskUnmountAllReq>;
using CPMDiskSetScriptsReq = Message<MessageType::DiskSetScriptsReq, ObjectScripts>;

// From the mildest on: forget the disk, take its key away as well, wipe it.
using CPMDiskRemoveFromListReq = Message<MessageType::DiskRemoveFromListReq, CPMId>;
using CPMDiskRemoveReq = Message<MessageType::DiskRemoveReq, CPMId>;
using CPMDiskRemoveAndDestroyReq = Message<MessageType::DiskRemoveAndDestroyReq, ObjectDestruction>;

// Starts the enumeration as a task; CPMTaskReq then fetches the reply.
struct VolumeList {
    std::vector<VolumeInfo> volumes;
    static constexpr auto fields = std::tuple(&VolumeList::volumes);
};
using CPMVolumesReq = Message<MessageType::VolumesReq>;
using CPMVolumesReply = Message<MessageType::VolumesReply, VolumeList>;
