// ContainerInterface.h
// Answers every request about encrypted containers.
#pragma once

#include "protocol/messages/ContainerMessages.h"
#include "service/requests/ObjectRequests.h"

class ContainerInterface final : public ObjectRequests {
public:
    explicit ContainerInterface(CryptoObjectManager& containers)
        : ObjectRequests(containers, CryptoObjectKind::Container)
    {
    }

    void register_handlers(CPMessageDispatcher<Session>& dispatcher) override;

private:
    void on_create(const CPMContainerCreateReq& request, Session& session);
    void on_add(const CPMContainerAddReq& request, Session& session);
    void on_set_filename(const CPMContainerSetFilenameReq& request, Session& session);
    void on_set_auto_mount(const CPMContainerAutoMountReq& request, Session& session);

    void on_file_info(const CPMFileContainerInfoReq& request, Session& session);
    void on_file_cert_list(const CPMFileContainerCertListReq& request, Session& session);
    void on_letter_info(const CPMLetterDriveInfoReq& request, Session& session);
    void on_list_deprecated(const CPMContainerListReqDeprecated& request, Session& session);
};
