#include "storage/driver/DiskDriverControl.h"

#include "common/memory/SecretBytes.h"
#include "storage/driver/ControlDevice.h"

#include <algorithm>
#include <cstring>
#include <windows.h>

namespace {

constexpr uint32_t AttachVolume = 0x22E004;
constexpr uint32_t DetachVolume = 0x22E008;
constexpr uint32_t QueryVolume = 0x22E00C;
constexpr uint32_t ListAlgorithms = 0x22E014;

constexpr size_t MostAlgorithms = 32;
constexpr size_t LongestData = 0xFFFF;
constexpr uint32_t UserMount = 4;

std::wstring driver_name = L"BRASK_Driver";

// All records are little-endian and packed.
#pragma pack(push, 1)

// The distance counts from the descriptor's own first byte.
struct DataDescriptor {
    uint16_t size;
    uint32_t distance;
};

struct AttachRecord {
    uint8_t letter; // 0 is A
    uint32_t flags;
    DataDescriptor path;
    uint64_t data_offset;
    uint64_t data_size;
    uint16_t cipher_mode;
    uint16_t cipher_id;
    DataDescriptor key;
    uint32_t is_disk;
    uint8_t converting;
    uint64_t converted;
    uint8_t guid[16];
    // The path, then the key.
};
static_assert(sizeof(AttachRecord) == 66);

struct DetachRecord {
    uint8_t reserved;
    uint8_t force;
    uint16_t volume;
};

struct QueryAnswer {
    uint64_t end;
    uint64_t position;
    uint32_t active;
};

struct AlgorithmsAnswer {
    uint64_t count;
    uint16_t ids[MostAlgorithms];
};

#pragma pack(pop)

// The last three are the driver's own conditions.
constexpr DriverError DriverErrors[] = {
    {ERROR_PATH_NOT_FOUND, Error::NoDevice},
    {ERROR_SHARING_VIOLATION, Error::Busy},
    {ERROR_BUSY, Error::Busy},
    {ERROR_ACCESS_DENIED, Error::AccessDenied},
    {0xE0040002, Error::DriveLetterInUse},
    {0xE0040006, Error::UnsupportedFormat},
    {0xE004000A, Error::CipherNotSupported},
};

SecretBytes attach_record(const DriverMountParams& params)
{
    const size_t path_size = params.path.size() * sizeof(wchar_t);
    AttachRecord fixed{};
    fixed.letter = params.drive_letter - 'A';
    fixed.flags = params.user_mount ? UserMount : 0;
    fixed.path = {static_cast<uint16_t>(path_size), sizeof fixed - offsetof(AttachRecord, path)};
    fixed.data_offset = params.data_offset;
    fixed.data_size = params.data_size;
    fixed.cipher_mode = params.cipher_mode;
    fixed.cipher_id = params.cipher_id;
    fixed.key = {static_cast<uint16_t>(params.key_length),
                 static_cast<uint32_t>(sizeof fixed - offsetof(AttachRecord, key) + path_size)};
    fixed.is_disk = params.kind == DriverVolumeKind::Disk;
    if (fixed.is_disk && (params.transform_type == 1 || params.transform_type == 3)) {
        fixed.converting = 1;
        fixed.converted = params.transform_position;
    }
    params.guid.get(fixed.guid, sizeof fixed.guid);

    SecretBytes record(sizeof fixed + path_size + params.key_length);
    std::memcpy(record.data(), &fixed, sizeof fixed);
    std::memcpy(record.data() + sizeof fixed, params.path.data(), path_size);
    std::copy_n(params.key, params.key_length, record.data() + sizeof fixed + path_size);
    return record;
}

}

void DiskDriverControl::set_driver_name(const std::wstring& name)
{
    driver_name = name;
}

ErrorCode DiskDriverControl::ioctl(uint32_t code, const void* input, uint32_t input_size, void* output, uint64_t* output_size)
{
    return control_driver(driver_name, DriverErrors, code, input, input_size, output, output_size);
}

ErrorCode DiskDriverControl::add_volume(const DriverMountParams& params, uint16_t& volume)
{
    if (params.path.size() * sizeof(wchar_t) > LongestData || params.key_length > LongestData)
        return Error::InvalidArgument;
    SecretBytes record = attach_record(params);
    uint64_t size = record.size();
    const ErrorCode result = ioctl(AttachVolume, record.data(), record.size(), record.data(), &size);
    if (result == Error::Success)
        std::memcpy(&volume, record.data(), sizeof volume);
    return result;
}

ErrorCode DiskDriverControl::remove_volume(uint16_t volume, bool force)
{
    const DetachRecord record{0, force, volume};
    return ioctl(DetachVolume, &record, sizeof record, nullptr, nullptr);
}

ErrorCode DiskDriverControl::query_volume(uint16_t volume, DriverVolumeStatus& status)
{
    QueryAnswer answer{};
    uint64_t size = sizeof answer;
    const ErrorCode result = ioctl(QueryVolume, &volume, sizeof volume, &answer, &size);
    if (result != Error::Success)
        return result;
    if (size != sizeof answer)
        return Error::OutOfMemory;
    status = {answer.end, answer.position, answer.active != 0};
    return Error::Success;
}

ErrorCode DiskDriverControl::list_algorithms(std::vector<uint16_t>& ids)
{
    AlgorithmsAnswer answer{};
    uint64_t size = sizeof answer;
    const ErrorCode result = ioctl(ListAlgorithms, nullptr, 0, &answer, &size);
    if (result == Error::Success)
        ids.assign(answer.ids, answer.ids + std::min<uint64_t>(answer.count, MostAlgorithms));
    return result;
}
