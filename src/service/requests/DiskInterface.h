// DiskInterface.h
// Answers every request about encrypted partitions, removable drives and the system partition.
#pragma once

#include "protocol/messages/DiskMessages.h"
#include "service/objects/flash/FlashCreator.h"
#include "service/requests/ObjectRequests.h"

// Null for a kind that is no disk.
std::shared_ptr<CryptoObject> make_disk_object(CryptoObjectKind kind, CryptoObject::Observer* observer);

class DiskInterface final : public ObjectRequests {
public:
    DiskInterface(CryptoObjectManager& disks, const FlashCreator& flash_creator)
        : ObjectRequests(disks, CryptoObjectKind::Disk), m_flash_creator(flash_creator)
    {
    }

    void register_handlers(CPMessageDispatcher<Session>& dispatcher) override;

private:
    // NotFound when something else has taken the place of the volume that the client's user has chosen.
    static ErrorCode check_choice(const Session& session, const std::wstring& device);

    void on_disk_create(const CPMDiskCreateReq& request, Session& session);
    void on_flash_create(const CPMFlashCreateReq& request, Session& session);
    void on_disk_add(const CPMDiskAddReq& request, Session& session);
    void on_volumes(const CPMVolumesReq& request, Session& session);

    void on_disk_info_by_device_name(const CPMDiskInfoByDeviceNameReq& request, Session& session);
    void on_disk_cert_list_by_device_name(const CPMDiskCertListByDeviceNameReq& request, Session& session);
    void on_object_info_by_guid(const CPMObjectInfoByGuidReq& request, Session& session);
    void on_disk_list_deprecated(const CPMDiskListReqDeprecated& request, Session& session);

    const FlashCreator& m_flash_creator;
};
