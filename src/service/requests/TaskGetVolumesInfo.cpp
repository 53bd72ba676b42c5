#include "service/requests/TaskGetVolumesInfo.h"

#include "common/settings/ProductInfo.h"
#include "protocol/messages/DiskMessages.h"
#include "protocol/pipe/NetPacket.h"
#include "service/Session.h"
#include "service/objects/CryptoObjectManager.h"
#include "service/objects/backends/CryptoDiskBackend.h"
#include "service/requests/ShownVolumes.h"

namespace {

// A drive with its own opener has a plain area before its data.
VolumeInfo::Header kind_of(const CryptoHeaderInfo& header)
{
    return header.data_offset != 0 ? VolumeInfo::RemovableDriveHeader : VolumeInfo::PartitionHeader;
}

// The names of volumes are given anew at every start of Windows: that of a disk which is away may be another one's now.
bool is_listed(const CryptoObjectManager& disks, const std::wstring& device, const Guid& guid)
{
    CryptoObjectInfo disk;
    return disks.get_info_by_path(device, English, disk) == Error::Success
        && (disk.state != CryptoObjectState_NoAccess || disk.guid == guid);
}

}

void TaskGetVolumesInfo::run()
{
    const ErrorCode result = list_volumes(m_volumes);
    if (result == Error::Success)
        progress().complete();
    else
        progress().fail(result);
}

void TaskGetVolumesInfo::CpInterfaceGetVolumesInfo::make_reply(const CPMTaskReq& request, Session& session)
{
    NetPacket wrapped;
    CPType type;
    ErrorCode result = wrapped.assign(request.payload.data(), request.payload.size());
    if (result == Error::Success)
        result = CPMessage::peek_type(wrapped, type);
    if (result == Error::Success && type != CPMVolumesReq::code)
        result = Error::Failure;
    if (result == Error::Success && m_task.stages().state() == TaskProgressState::Running)
        result = Error::Busy;
    if (result != Error::Success)
        return session.send(CPMErrorReply(result));
    CPMVolumesReply reply;
    const auto shown = std::make_shared<ShownVolumes>();
    for (const VolumeRecord& record : m_task.m_volumes)
        if (VolumeInfo volume; m_task.describe(record, volume, *shown))
            reply.volumes.push_back(std::move(volume));
    session.shown_volumes = shown;
    session.send(reply);
}

bool TaskGetVolumesInfo::describe(const VolumeRecord& record, VolumeInfo& volume, ShownVolumes& shown) const
{
    CryptoHeaderInfo header;
    const bool has_header = CryptoDiskBackend().read_header(record.name, header) == Error::Success;
    const Guid guid = has_header ? header.guid : Guid();
    volume.listed = is_listed(m_disks, record.name, guid);
    if (!volume.listed && record.incomplete)
        return false;
    shown.add(record, guid);
    volume.volume_name = record.name;
    volume.mount_path = record.mount_path;
    volume.volume_label = record.label;
    volume.volume_size = record.size;
    volume.removable = record.removable;
    volume.dynamic = static_cast<uint8_t>(record.kind);
    volume.system_flags = record.flags;
    volume.fs_type = static_cast<uint8_t>(record.fs_type);
    volume.header_found = has_header ? kind_of(header) : VolumeInfo::NoHeader;
    for (const VolumePartition& partition : record.partitions)
        volume.extents.push_back({static_cast<uint8_t>(partition.disk), static_cast<uint8_t>(partition.number)});
    return true;
}
