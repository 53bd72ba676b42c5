// DiskDriverControl.h
// The only road to the disk-encryption driver, which shows an encrypted volume as a drive letter.
// Every call opens the driver's control device, sends one request and closes it again, from any thread.
//
// The control device is opened by the service itself, so the driver lets nobody else in (D:P(A;;GA;;;SY)): whoever can open
// it may close everybody's drives. The request itself comes with the rights of the user on whose behalf it is made, for the
// driver to open a container's file with.
#pragma once

#include "common/results/ErrorCode.h"
#include "common/values/Guid.h"

#include <cstddef>
#include <cstdint>
#include <string>
#include <vector>

enum class DriverVolumeKind : uint32_t { Container = 2, Disk = 3 };

struct DriverMountParams {
    Guid guid; // of the object's header
    DriverVolumeKind kind = DriverVolumeKind::Container;
    std::wstring path; // of the container file, or the partition's device name
    uint32_t cipher_mode = 0;
    uint32_t cipher_id = 0;
    const uint8_t* key = nullptr; // not owned: the bytes of the caller's KeyMaterial
    size_t key_length = 0;
    uint32_t transform_type = 0; // 1 and 3: an in-place conversion is under way
    uint64_t data_offset = 0;    // bytes, like the two below
    uint64_t data_size = 0;
    uint64_t transform_position = 0;
    char drive_letter = 0; // 'A' to 'Z'
    bool user_mount = false; // a user asked for it; false for a short mount, as formatting needs it
};

struct DriverVolumeStatus {
    uint64_t conversion_end = 0;
    uint64_t conversion_position = 0; // at the end the in-place conversion is finished
    bool active = false;
};

namespace DiskDriverControl {

// To be called before the first request. The control device's name is made from it.
void set_driver_name(const std::wstring& name);

// `output_size` is the room on entry and the number of bytes answered on success; null without output.
// DriverNotFound when the driver is not loaded.
ErrorCode ioctl(uint32_t code, const void* input, uint32_t input_size, void* output, uint64_t* output_size);

// `volume` is the driver's number for the attached volume, which the other requests take.
ErrorCode add_volume(const DriverMountParams& params, uint16_t& volume);
ErrorCode remove_volume(uint16_t volume, bool force);
ErrorCode query_volume(uint16_t volume, DriverVolumeStatus& status);

// The ids of the block ciphers that the driver offers.
ErrorCode list_algorithms(std::vector<uint16_t>& ids);

}
