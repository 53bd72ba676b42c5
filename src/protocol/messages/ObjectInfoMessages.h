// ObjectInfoMessages.h
// Asking for the descriptions of encrypted disks and containers, one or a page of them.
#pragma once

#include "protocol/messages/ObjectBodies.h"
#include "protocol/records/ObjectInfo.h"

struct ObjectDescription {
    CPCryptoObjectInfo info;
    static constexpr auto fields = std::tuple(&ObjectDescription::info);
};
using CPMCryptoObjectInfoReply = Message<MessageType::CryptoObjectInfoReply, ObjectDescription>;
using CPMCryptoObjectListReply = Message<MessageType::CryptoObjectListReply, CPMItemsBaseReply<CPCryptoObjectInfo>>;
using CPMDiskListReplyDeprecated = Message<MessageType::DiskListReplyDeprecated, CPMItemsBaseReply<DiskInfo>>;
using CPMContainerListReplyDeprecated =
    Message<MessageType::ContainerListReplyDeprecated, CPMItemsBaseReply<ContainerInfo>>;

struct TranslatedItemsReq : CPMItemsReq {
    uint16_t language = 0;
    static constexpr auto fields = std::tuple_cat(std::tuple(&TranslatedItemsReq::language), CPMItemsReq::fields);
};
using CPMDiskListReq = Message<MessageType::DiskListReq, TranslatedItemsReq>;
using CPMDiskListReqDeprecated = Message<MessageType::DiskListReqDeprecated, TranslatedItemsReq>;
using CPMContainerListReq = Message<MessageType::ContainerListReq, TranslatedItemsReq>;
using CPMContainerListReqDeprecated = Message<MessageType::ContainerListReqDeprecated, TranslatedItemsReq>;
using CPMAllUsersDiskListReq = Message<MessageType::AllUsersDiskListReq, CPMItemsReq>;
using CPMAllUsersContainerListReq = Message<MessageType::AllUsersContainerListReq, CPMItemsReq>;

struct ObjectInfoById {
    uint32_t object_id = 0;
    uint16_t language = 0;
    static constexpr auto fields = std::tuple(&ObjectInfoById::object_id, &ObjectInfoById::language);
};
using CPMDiskInfoReq = Message<MessageType::DiskInfoReq, ObjectInfoById>;
using CPMContainerInfoReq = Message<MessageType::ContainerInfoReq, ObjectInfoById>;

struct ObjectInfoByDeviceName {
    std::wstring device_name;
    uint16_t language = 0;
    static constexpr auto fields = std::tuple(&ObjectInfoByDeviceName::device_name, &ObjectInfoByDeviceName::language);
};
using CPMDiskInfoByDeviceNameReq = Message<MessageType::DiskInfoByDeviceNameReq, ObjectInfoByDeviceName>;

using CPMFileContainerInfoReq = Message<MessageType::FileContainerInfoReq, CPMFileContainerReq>;

struct ObjectInfoByGuid {
    Guid guid;
    uint16_t language = 0;
    static constexpr auto fields = std::tuple(&ObjectInfoByGuid::language, &ObjectInfoByGuid::guid);
};
using CPMObjectInfoByGuidReq = Message<MessageType::ObjectInfoByGuidReq, ObjectInfoByGuid>;

struct ContainerAtLetter {
    uint16_t letter = 0; // only the low byte counts
    static constexpr auto fields = std::tuple(&ContainerAtLetter::letter);
};
using CPMLetterDriveInfoReq = Message<MessageType::LetterDriveInfoReq, ContainerAtLetter>;
