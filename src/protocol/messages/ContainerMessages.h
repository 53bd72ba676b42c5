// ContainerMessages.h
// Orders about encrypted container files.
#pragma once

#include "protocol/messages/NewKeyProtection.h"
#include "protocol/messages/ObjectBodies.h"

using CPMContainerIdReply = Message<MessageType::ContainerIdReply, CPMId>;

struct ContainerCreation : NewKeyProtection {
    std::wstring path;
    std::wstring description;
    uint16_t algorithm_id = 0;
    uint16_t cipher_param = 0;
    uint64_t data_size = 0; // bytes
    uint8_t letter = 0;
    bool auto_mount = false;
    std::wstring volume_label;

    static constexpr auto fields =
        std::tuple(&ContainerCreation::path, &ContainerCreation::volume_label, &ContainerCreation::description,
                   &ContainerCreation::algorithm_id, &ContainerCreation::cipher_param, &ContainerCreation::data_size,
                   &ContainerCreation::letter, &ContainerCreation::auto_mount, &ContainerCreation::password,
                   &ContainerCreation::certificates, &ContainerCreation::key_bytes);
};
using CPMContainerCreateReq = Message<MessageType::ContainerCreateReq, ContainerCreation>;

struct ContainerAddition {
    std::wstring path;
    bool auto_mount = false;
    uint8_t letter = 0;
    static constexpr auto fields =
        std::tuple(&ContainerAddition::path, &ContainerAddition::auto_mount, &ContainerAddition::letter);
};
using CPMContainerAddReq = Message<MessageType::ContainerAddReq, ContainerAddition>;

using CPMContainerMountByComputerCertsReq = Message<MessageType::ContainerMountByComputerCertsReq, ObjectAtLetter>;
using CPMContainerUnmountReq = Message<MessageType::ContainerUnmountReq, ObjectUnmount>;
using CPMContainerUnmountAllReq = Message<MessageType::ContainerUnmountAllReq>;
using CPMContainerSetScriptsReq = Message<MessageType::ContainerSetScriptsReq, ObjectScripts>;

struct ContainerLocation {
    uint32_t object_id = 0;
    std::wstring path;
    static constexpr auto fields = std::tuple(&ContainerLocation::object_id, &ContainerLocation::path);
};
using CPMContainerSetFilenameReq = Message<MessageType::ContainerSetFilenameReq, ContainerLocation>;

struct ContainerAutoMount {
    uint32_t object_id = 0;
    bool auto_mount = false;
    static constexpr auto fields = std::tuple(&ContainerAutoMount::object_id, &ContainerAutoMount::auto_mount);
};
using CPMContainerAutoMountReq = Message<MessageType::ContainerAutoMountReq, ContainerAutoMount>;

// From the mildest on: forget the container, delete its file, wipe it.
using CPMContainerRemoveFromListReq = Message<MessageType::ContainerRemoveFromListReq, CPMId>;
using CPMContainerRemoveFromDiskReq = Message<MessageType::ContainerRemoveFromDiskReq, CPMId>;
using CPMContainerRemoveAndDestroyReq = Message<MessageType::ContainerRemoveAndDestroyReq, ObjectDestruction>;
