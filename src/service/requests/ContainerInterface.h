// ContainerInterface.h
// Answers every request about encrypted containers.
#pragma once

#include "protocol/messages/ContainerMessages.h"
#include "protocol/messages/ProtectionMessages.h"
#include "service/requests/ObjectRequests.h"

class ContainerInterface final : public ObjectRequests {
public:
    explicit ContainerInterface(CryptoObjectManager& containers) : ObjectRequests(containers) {}

    void register_handlers(CPMessageDispatcher<Session>& dispatcher) override;

private:
    void on_create(const CPMContainerCreateReq& request, Session& session);
    void on_add(const CPMContainerAddReq& request, Session& session);

    void on_mount_by_computer_certs(const CPMContainerMountByComputerCertsReq& request, Session& session);
    void on_mount_by_key_material(const CPMContainerMountByKeyMaterialReq& request, Session& session);
    void on_unmount(const CPMContainerUnmountReq& request, Session& session);
    void on_unmount_all(const CPMContainerUnmountAllReq& request, Session& session);

    void on_remove_from_list(const CPMContainerRemoveFromListReq& request, Session& session);
    void on_remove_from_disk(const CPMContainerRemoveFromDiskReq& request, Session& session);
    void on_remove_and_destroy(const CPMContainerRemoveAndDestroyReq& request, Session& session);
    void remove(Session& session, uint32_t id, RemovalMethod method, uint32_t wipe_algorithm);

    void on_set_filename(const CPMContainerSetFilenameReq& request, Session& session);
    void on_set_auto_mount(const CPMContainerAutoMountReq& request, Session& session);
    void on_set_scripts(const CPMContainerSetScriptsReq& request, Session& session);
    void on_set_key_containers(const CPMContainerSetKeyContainersReq& request, Session& session);
    void on_change_protection(const CPMContainerChangeProtectionReq& request, Session& session);

    void on_info(const CPMContainerInfoReq& request, Session& session);
    void on_file_info(const CPMFileContainerInfoReq& request, Session& session);
    void on_letter_info(const CPMLetterDriveInfoReq& request, Session& session);
    void on_list(const CPMContainerListReq& request, Session& session);
    void on_list_deprecated(const CPMContainerListReqDeprecated& request, Session& session);
    void on_all_users_list(const CPMAllUsersContainerListReq& request, Session& session);
    void on_cert_list(const CPMContainerCertListReq& request, Session& session);
    void on_file_cert_list(const CPMFileContainerCertListReq& request, Session& session);
    void on_key_containers(const CPMContainerKeyContainersReq& request, Session& session);
};
