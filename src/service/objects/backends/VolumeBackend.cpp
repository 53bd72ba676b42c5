#include "service/objects/backends/VolumeBackend.h"

#include "crypto/header/CryptoContainerHeader.h"
#include "storage/volumes/MountPoints.h"
#include "storage/volumes/VolumeRecord.h"

#include <algorithm>

Version VolumeBackend::header_version() const
{
    return CryptoContainerHeader::current_version();
}

ErrorCode VolumeBackend::is_present(const std::wstring& path)
{
    return volume_is_present(path) ? Error::Success : Error::AccessDenied;
}

ErrorCode VolumeBackend::probe(const std::wstring& path, const CryptoHeaderInfo& header)
{
    CryptoHeaderInfo found;
    const ErrorCode result = read_header(path, found);
    if (result != Error::Success)
        return result;
    return found.guid == header.guid ? Error::Success : Error::NotFound;
}

ErrorCode VolumeBackend::find_by_guid(const Guid& guid, std::wstring& path)
{
    std::vector<VolumeRecord> volumes;
    const ErrorCode result = list_volumes(volumes);
    if (result != Error::Success)
        return result;
    CryptoHeaderInfo wanted;
    wanted.guid = guid;
    const auto found = std::ranges::find_if(
        volumes, [&](const VolumeRecord& volume) { return probe(volume.name, wanted) == Error::Success; });
    if (found == volumes.end())
        return Error::NotFound;
    path = found->name;
    return Error::Success;
}

ErrorCode VolumeBackend::find_again(const Guid& guid, std::wstring& path)
{
    std::vector<std::wstring> present;
    ErrorCode result = list_volume_names(present);
    if (result != Error::Success)
        return result;
    if (present == m_searched)
        return Error::NotFound;
    result = find_by_guid(guid, path);
    m_searched = result == Error::NotFound ? std::move(present) : std::vector<std::wstring>();
    return result;
}

bool VolumeBackend::is_only_one(const std::wstring& path, const CryptoHeaderInfo& header)
{
    const std::wstring own_name = volume_device_name(path); // which a device may have several of
    std::vector<std::wstring> volumes;
    return list_volume_names(volumes) == Error::Success
        && std::ranges::none_of(volumes, [&](const std::wstring& volume) {
               return volume_device_name(volume) != own_name && probe(volume, header) == Error::Success;
           });
}

ErrorCode VolumeBackend::media_type(const std::wstring& path, uint32_t& type)
{
    bool removable = false;
    const ErrorCode result = volume_is_removable(path, removable);
    if (result == Error::Success)
        type = removable ? Removable : Fixed;
    return result;
}
