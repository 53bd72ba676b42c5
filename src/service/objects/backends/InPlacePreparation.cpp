#include "service/objects/backends/InPlacePreparation.h"

#include "crypto/header/CryptoContainerHeader.h"
#include "service/objects/CryptoObjectTypes.h"
#include "service/objects/backends/HeaderArea.h"

#include <algorithm>
#include <vector>

namespace {

constexpr uint64_t LargestReserve = 5242800;
constexpr uint32_t GuardSectors = 2; // before the header

// What the encryption needs for `bytes` of data while it goes on, without the header.
uint64_t reserve_for(uint64_t bytes, uint32_t sector_size)
{
    const uint64_t tenth = std::min(bytes / 100 * 10, LargestReserve);
    return (tenth / sector_size + GuardSectors) * sector_size;
}

}

InPlacePreparation::InPlacePreparation(BlockIODevice& volume, FsType type, int64_t shrink)
    : m_volume(volume), m_type(type), m_shrink(shrink)
{
}

uint64_t InPlacePreparation::room_behind(uint64_t volume_size, uint32_t sector_size)
{
    return reserve_for(volume_size, sector_size) + CryptoContainerHeader::AreaSize;
}

ErrorCode InPlacePreparation::run(CryptoHeaderInfo& header)
{
    const uint32_t sector = m_volume.sector_size();
    uint64_t length = 0, header_place = 0;
    ErrorCode result = m_volume.length(length);
    if (result == Error::Success)
        result = find_header_area(m_volume, header_place);
    if (result == Error::Success)
        result = shrink_file_system();
    // Whatever has happened to the file system since it was measured, nothing is written over it.
    uint64_t file_system = 0;
    if (result == Error::Success)
        result = get_fs_size(m_type, m_volume, file_system);
    if (result == Error::Success && file_system + room_behind(length, sector) > length)
        result = Error::NoSpace;
    if (result == Error::Success)
        result = m_volume.seek(header_place - GuardSectors * sector);
    if (result == Error::Success)
        result = m_volume.write(std::vector<uint8_t>(GuardSectors * sector).data(), GuardSectors * sector);
    if (result != Error::Success)
        return result;

    header.data_type = EncryptingInPlace;
    header.data_size = header_place;
    header.transform_second = reserve_for(header_place, sector);
    return Error::Success;
}

ErrorCode InPlacePreparation::shrink_file_system()
{
    ErrorCode result = Error::Success;
    const auto file_system = FSVolume::create(m_type, result);
    if (!file_system)
        return result;
    result = file_system->open(m_volume);
    if (result != Error::Success)
        return result;
    if (file_system->can_shrink(m_shrink) != Error::Success)
        return Error::NoSpace;
    if (m_shrink == 0)
        return Error::Success;
    uint64_t new_size = 0;
    return file_system->shrink(m_shrink, new_size);
}
