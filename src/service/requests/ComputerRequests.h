// ComputerRequests.h
// Answers what the clients' dialogs ask about this computer, whatever they are going to encrypt: free drive letters,
// algorithms and certificates.
#pragma once

#include "protocol/messages/CertificateMessages.h"
#include "protocol/messages/ServiceMessages.h"
#include "service/Session.h"

class ComputerRequests final : public Resource {
public:
    void register_handlers(CPMessageDispatcher<Session>& dispatcher) override;

private:
    void on_mount_points(const CPMMountPointsReq& request, Session& session);
    void on_list_enc_algorithms(const CPMListEncAlgReq& request, Session& session);
    void on_list_remove_algorithms(const CPMListRemoveAlgReq& request, Session& session);
    void on_cserver_cert_list(const CPMCServerCertListReq& request, Session& session);
};
