// ControlProtocolInterface.h
// A session's answers about its own user and about parameters of the service.
#pragma once

#include "protocol/messages/CertificateMessages.h"
#include "protocol/messages/SessionMessages.h"
#include "service/Session.h"

class ObjectsUpdater;
class UserContext;
class UserManager;

class ControlProtocolInterface final : public Resource {
public:
    // `user` is null until the session is bound, and no request arrives before.
    ControlProtocolInterface(const std::shared_ptr<UserContext>& user, const UserManager& users,
                             ObjectsUpdater& updater)
        : m_user(user), m_users(users), m_updater(updater)
    {
    }

    void register_handlers(CPMessageDispatcher<Session>& dispatcher) override;

    // What the client asked for with "tovex_objects_data_updating", as often as it asked.
    void release_updates();

private:
    void on_permissions(const CPMPermissionsReq& request, Session& session) const;
    void on_user_master_certs(const CPMUserMasterCertsReq& request, Session& session) const;
    void on_control_mode_info(const CPMControlModeInfoReq& request, Session& session) const;
    void on_get_param(const CPMGetParamReq& request, Session& session) const;
    void on_set_param(const CPMSetParamReq& request, Session& session);
    ErrorCode read_parameter(const std::wstring& name, ParameterValue& value) const;
    ErrorCode write_parameter(const NamedParameter& parameter, const UserToken& client);

    const std::shared_ptr<UserContext>& m_user;
    const UserManager& m_users;
    ObjectsUpdater& m_updater;
    uint32_t m_acquired_updates = 0;
};
