// DiskOrders.h
// Carries out what central management orders about disks.
#pragma once

#include "protocol/messages/ServiceMessages.h"
#include "service/requests/ObjectRequests.h"

struct DiskCreateCtx;
struct DiskReprotectCtx;

class DiskOrders final : public ObjectRequests {
public:
    explicit DiskOrders(CryptoObjectManager& disks) : ObjectRequests(disks, CryptoObjectKind::Disk) {}

    void register_handlers(CPMessageDispatcher<Session>& dispatcher) override;

private:
    void on_action(const CPMActionReq& request, Session& session);
    void create_by_action(const DiskCreateCtx& order, Session& session);
    ErrorCode reprotect_by_action(const DiskReprotectCtx& order, Session& session);
    ErrorCode open_key(const std::wstring& old_password, const Session& session, const KeyContainerPassword& password,
                       const KeyContainerCertList& certificates, KeyMaterial& key) const;
    ErrorCode protect_by_serials(const std::vector<std::string>& serials, const Session& session, const KeyMaterial& key,
                                 KeyContainerCertList& certificates) const;
};
