// VolumeFormatting.h
// Gives new volumes their file system through the system's own format engine.
#pragma once

#include "common/users/UserToken.h"
#include "service/tasks/TaskProgress.h"
#include "storage/driver/DiskDriverControl.h"
#include "storage/volumes/VolumeInformation.h"

#include <functional>
#include <string>

struct FormatParams {
    std::wstring root; // such as "E:\"
    std::wstring label;
    FsType file_system = FsType::None;
    bool quick = true;
    uint32_t cluster_size = 0; // bytes; 0: the engine chooses
};

// For a new object's data of `size` bytes, on the media type that its backend tells. NotFound for an unknown type.
ErrorCode choose_file_system(uint32_t media_type, uint64_t size, FsType& file_system);

// One format runs at a time in the whole process; others wait. The progress counts percent; cancelling it
// stops the engine. Raises std::runtime_error when there is no format engine.
ErrorCode format_volume(const FormatParams& params, TaskProgress& progress);

// Attaches a volume to the disk-encryption driver and tells the driver's number of it.
using AttachVolume = std::function<ErrorCode(const DriverMountParams& params, uint16_t& volume)>;

// What CryptoObject::format does once it knows the file system: attaches the new volume, formats it and detaches
// it again. Its letter serves only meanwhile: when the service or the user has it already, any free one does.
// Nobody may hold the object's lock meanwhile.
ErrorCode format_encrypted_volume(DriverMountParams volume, FsType file_system, const std::wstring& label,
                                  const UserToken& user, const AttachVolume& attach, TaskProgress& progress);

// Lets the driver open the storage with the rights of the token's user. NotConnected without a token.
ErrorCode attach_as(const UserToken& token, const DriverMountParams& params, uint16_t& volume);

// E:\ for E.
std::wstring drive_root_path(char letter);
