// ServiceMessages.h
// What clients ask about the service's computer: free drive letters, algorithms and remote files;
// and the remote action, which carries an order of another kind.
#pragma once

#include "protocol/messages/BaseMessages.h"
#include "protocol/records/ActionInfo.h"
#include "protocol/records/RemoteFiles.h"

struct FreeLetters {
    std::vector<std::string> letters; // "A", "B"
    static constexpr auto fields = std::tuple(&FreeLetters::letters);
};
using CPMMountPointsReq = Message<MessageType::MountPointsReq>;
using CPMMountPointsReply = Message<MessageType::MountPointsReply, FreeLetters>;

struct RequestLanguage {
    uint16_t language = 0; // number of QLocale
    static constexpr auto fields = std::tuple(&RequestLanguage::language);
};
using CPMListRemoveAlgReq = Message<MessageType::ListRemoveAlgReq, RequestLanguage>; // for wiping
using CPMListEncAlgReq = Message<MessageType::ListEncAlgReq, RequestLanguage>;

struct AlgorithmInfo {
    uint16_t id = 0;
    std::wstring name;
    std::wstring description;
    static constexpr auto fields =
        std::tuple(&AlgorithmInfo::id, &AlgorithmInfo::name, &AlgorithmInfo::description);
};
struct AlgorithmList {
    std::vector<AlgorithmInfo> algorithms;
    static constexpr auto fields = std::tuple(&AlgorithmList::algorithms);
};
using CPMListAlgReply = Message<MessageType::ListAlgReply, AlgorithmList>;

struct DriveList {
    std::vector<DriveInfo> drives;
    static constexpr auto fields = std::tuple(&DriveList::drives);
};
using CPMRmtDiskListReq = Message<MessageType::RmtDiskListReq>;
using CPMRmtDiskListReply = Message<MessageType::RmtDiskListReply, DriveList>;

struct FolderItemsReq : CPMItemsReq {
    std::wstring path;
    static constexpr auto fields = std::tuple_cat(std::tuple(&FolderItemsReq::path), CPMItemsReq::fields);
};
using CPMRmtDiskEntryListReq = Message<MessageType::RmtDiskEntryListReq, FolderItemsReq>;
using CPMRmtDiskEntryListReply = Message<MessageType::RmtDiskEntryListReply, CPMItemsBaseReply<FileSystemEntry>>;

using CPMActionReq = Message<MessageType::ActionReq, ActionInfo>;
