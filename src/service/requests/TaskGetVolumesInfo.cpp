#include "service/requests/TaskGetVolumesInfo.h"

#include "protocol/messages/DiskMessages.h"
#include "protocol/pipe/NetPacket.h"
#include "service/Session.h"
#include "service/objects/CryptoObjectManager.h"
#include "service/objects/backends/CryptoDiskBackend.h"

namespace {

// A drive with its own opener has a plain area before its data.
VolumeInfo::Header find_header(const std::wstring& device)
{
    CryptoHeaderInfo header;
    if (CryptoDiskBackend().read_header(device, header) != Error::Success)
        return VolumeInfo::NoHeader;
    return header.data_offset != 0 ? VolumeInfo::RemovableDriveHeader : VolumeInfo::PartitionHeader;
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
    for (const VolumeRecord& record : m_task.m_volumes)
        if (VolumeInfo volume; m_task.describe(record, volume))
            reply.volumes.push_back(std::move(volume));
    session.send(reply);
}

bool TaskGetVolumesInfo::describe(const VolumeRecord& record, VolumeInfo& volume) const
{
    uint32_t id = 0;
    volume.listed = m_disks.find_id_by_path(record.name, id) == Error::Success;
    if (!volume.listed && record.incomplete)
        return false;
    volume.volume_name = record.name;
    volume.mount_path = record.mount_path;
    volume.volume_label = record.label;
    volume.volume_size = record.size;
    volume.removable = record.removable;
    volume.dynamic = static_cast<uint8_t>(record.kind);
    volume.system_flags = record.flags;
    volume.fs_type = static_cast<uint8_t>(record.fs_type);
    volume.header_found = find_header(record.name);
    for (const VolumePartition& partition : record.partitions)
        volume.extents.push_back({static_cast<uint8_t>(partition.disk), static_cast<uint8_t>(partition.number)});
    return true;
}
