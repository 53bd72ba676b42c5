#include "service/requests/ShownVolumes.h"

#include "service/objects/backends/CryptoDiskBackend.h"

void ShownVolumes::add(const VolumeRecord& volume, const Guid& header)
{
    m_volumes[volume.name] = {volume.size, volume.serial, header};
}

bool ShownVolumes::may_be_the_same(const std::wstring& device) const
{
    const auto shown = m_volumes.find(device);
    if (shown == m_volumes.end())
        return true;
    if (!volume_is_present(device)) // pulled out
        return false;
    VolumeRecord present;
    if (fill_volume_info(device, present) != Error::Success)
        return true;
    CryptoHeaderInfo header;
    const bool has_header = CryptoDiskBackend().read_header(device, header) == Error::Success;
    return shown->second == Content{present.size, present.serial, has_header ? header.guid : Guid()};
}
