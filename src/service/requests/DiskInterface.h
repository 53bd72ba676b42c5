// DiskInterface.h
// Answers every request about encrypted partitions, removable drives and the system partition, and what the
// clients' dialogs ask about this computer: free drive letters, algorithms and certificates.
#pragma once

#include "protocol/messages/DiskMessages.h"
#include "protocol/messages/ServiceMessages.h"
#include "service/objects/flash/FlashCreator.h"
#include "service/requests/ObjectRequests.h"

struct DiskCreateCtx;
struct DiskReprotectCtx;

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
    // No user has rights of their own on a partition.
    const UserToken& storage_rights(const Session&) const override { return m_service; }
    // Who may not overwrite a disk to make a new one may not overwrite one to remove it either: anybody can add it.
    static bool may_create(const Session& session);

    void on_disk_create(const CPMDiskCreateReq& request, Session& session);
    void on_flash_create(const CPMFlashCreateReq& request, Session& session);
    void on_disk_add(const CPMDiskAddReq& request, Session& session);
    void on_remove(const CPMId& request, Session& session);
    void on_remove_and_destroy(const ObjectDestruction& request, Session& session);
    void on_volumes(const CPMVolumesReq& request, Session& session);

    void on_disk_info_by_device_name(const CPMDiskInfoByDeviceNameReq& request, Session& session);
    void on_disk_cert_list_by_device_name(const CPMDiskCertListByDeviceNameReq& request, Session& session);
    void on_object_info_by_guid(const CPMObjectInfoByGuidReq& request, Session& session);
    void on_disk_list_deprecated(const CPMDiskListReqDeprecated& request, Session& session);

    void on_mount_points(const CPMMountPointsReq& request, Session& session);
    void on_list_enc_algorithms(const CPMListEncAlgReq& request, Session& session);
    void on_list_remove_algorithms(const CPMListRemoveAlgReq& request, Session& session);
    void on_cserver_cert_list(const CPMCServerCertListReq& request, Session& session);

    // Orders of the central management, in DiskActions.cpp.
    void on_action(const CPMActionReq& request, Session& session);
    void create_by_action(const DiskCreateCtx& order, Session& session);
    ErrorCode reprotect_by_action(const DiskReprotectCtx& order, Session& session);
    ErrorCode open_key(const std::wstring& old_password, const Session& session, const KeyContainerPassword& password,
                       const KeyContainerCertList& certificates, KeyMaterial& key) const;
    ErrorCode protect_by_serials(const std::vector<std::string>& serials, const Session& session, const KeyMaterial& key,
                                 KeyContainerCertList& certificates) const;

    const FlashCreator& m_flash_creator;
    const UserToken m_service;
};
