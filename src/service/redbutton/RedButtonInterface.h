// RedButtonInterface.h
// Answers the clients' requests that concern the red button.
#pragma once

#include "protocol/messages/RedButtonMessages.h"
#include "service/Session.h"

class RedButtonManager;

class RedButtonInterface final : public Resource {
public:
    explicit RedButtonInterface(RedButtonManager& manager) : m_manager(manager) {}

    void register_handlers(CPMessageDispatcher<Session>& dispatcher) override;

private:
    void handle_activate(const CPMRBActivateReq& request, Session& session);
    void handle_get_config(const CPMRBGetConfigReq& request, Session& session) const;
    void handle_set_config(const CPMRBSetConfigReq& request, Session& session);
    void handle_wrong_password(const CPMRBActivateWrongPassReq& request, Session& session) const;

    RedButtonManager& m_manager;
};
