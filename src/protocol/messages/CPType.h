// CPType.h
// The type code that leads every message of the control protocol, two bytes on the wire.
// The high byte is the family. Both ends know the codes, so a value never changes its meaning.
#pragma once

#include <cstdint>

using CPType = uint32_t;

namespace MessageType {
inline constexpr CPType None = 0xFFFF; // never sent

inline constexpr CPType SuccessReply = 0;
inline constexpr CPType ErrorReply = 1;
inline constexpr CPType HelloReq = 2;

// General: tasks, algorithms, log, red button, parameters, remote files.
inline constexpr CPType TaskProgressReq = 256;
inline constexpr CPType TaskProgressReply = 257;
inline constexpr CPType TaskCancelReq = 258;
inline constexpr CPType MountPointsReq = 259;
inline constexpr CPType MountPointsReply = 260;
inline constexpr CPType ListRemoveAlgReq = 261;
inline constexpr CPType ListEncAlgReq = 262;
inline constexpr CPType ListAlgReply = 263;
inline constexpr CPType CryptoObjectCertListReply = 264;
inline constexpr CPType GetDBLogsReq = 265;
inline constexpr CPType GetDBLogsReply = 266;
inline constexpr CPType RmtDiskListReq = 270;
inline constexpr CPType RmtDiskListReply = 271;
inline constexpr CPType RBActivateReq = 272;
inline constexpr CPType RBGetConfigReq = 273;
inline constexpr CPType RBGetConfigReply = 274;
inline constexpr CPType RBSetConfigReq = 275;
inline constexpr CPType RBActivateWrongPassReq = 278;
inline constexpr CPType RBActivateWrongPassReply = 279;
inline constexpr CPType TaskReq = 290;
inline constexpr CPType CryptoObjectListReply = 292;
inline constexpr CPType CryptoObjectInfoReply = 293;
inline constexpr CPType GetParamReq = 294;
inline constexpr CPType GetParamReply = 295;
inline constexpr CPType SetParamReq = 296;
inline constexpr CPType ActionReq = 298;
inline constexpr CPType ObjectInfoByGuidReq = 299;
inline constexpr CPType RmtDiskEntryListReq = 416;
inline constexpr CPType RmtDiskEntryListReply = 417;

// Containers.
inline constexpr CPType ContainerIdReply = 513;
inline constexpr CPType ContainerMountByComputerCertsReq = 514;
inline constexpr CPType ContainerUnmountReq = 515;
inline constexpr CPType ContainerAddReq = 516;
inline constexpr CPType ContainerListReqDeprecated = 517;
inline constexpr CPType ContainerListReplyDeprecated = 518;
inline constexpr CPType ContainerRemoveFromListReq = 519;
inline constexpr CPType ContainerRemoveFromDiskReq = 520;
inline constexpr CPType ContainerRemoveAndDestroyReq = 521;
inline constexpr CPType ContainerCertListReq = 525;
inline constexpr CPType FileContainerCertListReq = 526;
inline constexpr CPType ContainerSetFilenameReq = 527;
inline constexpr CPType LetterDriveInfoReq = 528;
inline constexpr CPType ContainerAutoMountReq = 529;
inline constexpr CPType ContainerUnmountAllReq = 530;
inline constexpr CPType ContainerCreateReq = 531;
inline constexpr CPType ContainerMountByKeyMaterialReq = 532;
inline constexpr CPType ContainerKeyContainersReq = 533;
inline constexpr CPType ContainerKeyContainersResp = 534;
inline constexpr CPType ContainerSetScriptsReq = 535;
inline constexpr CPType ContainerChangeProtectionReq = 536;
inline constexpr CPType ContainerSetKeyContainersReq = 537;
inline constexpr CPType AllUsersContainerListReq = 538;
inline constexpr CPType FileContainerInfoReq = 539;
inline constexpr CPType ContainerInfoReq = 540;
inline constexpr CPType ContainerListReq = 541;

// Partitions and removable drives.
inline constexpr CPType DiskIdReply = 771;
inline constexpr CPType DiskMountByComputerCertsReq = 772;
inline constexpr CPType DiskUnmountReq = 773;
inline constexpr CPType DiskListReqDeprecated = 775;
inline constexpr CPType DiskListReplyDeprecated = 776;
inline constexpr CPType DiskRemoveFromListReq = 777;
inline constexpr CPType DiskRemoveReq = 778;
inline constexpr CPType DiskRemoveAndDestroyReq = 779;
inline constexpr CPType DiskCertListReq = 783;
inline constexpr CPType DiskUnmountAllReq = 785;
inline constexpr CPType DiskKeyContainersReq = 787;
inline constexpr CPType DiskKeyContainersResp = 788;
inline constexpr CPType DiskMountByKeyMaterialReq = 789;
inline constexpr CPType DiskSetScriptsReq = 790;
inline constexpr CPType VolumesReq = 791;
inline constexpr CPType VolumesReply = 792;
inline constexpr CPType DiskCreateReq = 793;
inline constexpr CPType DiskAddReq = 794;
inline constexpr CPType DiskCertListByDeviceNameReq = 796;
inline constexpr CPType DiskChangeProtectionReq = 797;
inline constexpr CPType DiskSetKeyContainersReq = 798;
inline constexpr CPType FlashCreateReq = 799;
inline constexpr CPType AllUsersDiskListReq = 800;
inline constexpr CPType DiskInfoByDeviceNameReq = 801;
inline constexpr CPType DiskInfoReq = 802;
inline constexpr CPType DiskListReq = 803;

// The user's master certificates and permissions.
inline constexpr CPType MasterCertsReply = 1289;
inline constexpr CPType PermissionsReq = 1538;
inline constexpr CPType PermissionsReply = 1539;
inline constexpr CPType UserMasterCertsReq = 1540;

// The service's own settings and certificates.
inline constexpr CPType GetLoggerSettingsReq = 2816;
inline constexpr CPType GetLoggerSettingsRepy = 2817;
inline constexpr CPType SetLoggerSettingsReq = 2818;
inline constexpr CPType ControlModeInfoReq = 3072;
inline constexpr CPType ControlModeInfoReply = 3073;
inline constexpr CPType CServerCertListReq = 3329;
inline constexpr CPType CServerCertListReply = 3330;
}
