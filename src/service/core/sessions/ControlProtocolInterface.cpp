#include "service/core/sessions/ControlProtocolInterface.h"

#include "common/users/UserToken.h"
#include "service/core/OptionsFile.h"
#include "service/core/TovexOptions.h"
#include "service/objects/ObjectsUpdater.h"
#include "service/users/UserManager.h"

#include <iterator>

namespace {

enum ParameterKind : uint8_t { InData = 0, InNumber = 1 };

OptionsFile options_file()
{
    return OptionsFile(TovexOptionsGlobal::instance().options_file);
}

}

void ControlProtocolInterface::register_handlers(CPMessageDispatcher<Session>& dispatcher)
{
    dispatcher.add_handler(&ControlProtocolInterface::on_permissions, *this);
    dispatcher.add_handler(&ControlProtocolInterface::on_user_master_certs, *this);
    dispatcher.add_handler(&ControlProtocolInterface::on_control_mode_info, *this);
    dispatcher.add_handler(&ControlProtocolInterface::on_get_param, *this);
    dispatcher.add_handler(&ControlProtocolInterface::on_set_param, *this);
}

void ControlProtocolInterface::release_updates()
{
    for (; m_acquired_updates > 0; --m_acquired_updates)
        m_updater.release();
}

void ControlProtocolInterface::on_permissions(const CPMPermissionsReq&, Session& session) const
{
    session.send(CPMPermissionsReply(session.security_policy().permissions().bits()));
}

void ControlProtocolInterface::on_user_master_certs(const CPMUserMasterCertsReq& request, Session& session) const
{
    const CertList& certificates = session.security_policy().certificates();
    if (request.start >= certificates.size())
        return session.send(CPMErrorReply(Error::PastEnd));
    CPMMasterCertsReply reply;
    reply.total = uint32_t(certificates.size());
    auto next = std::next(certificates.begin(), request.start);
    reply.certificates.push_back(*next); // an empty page would have clients ask for it for ever
    while (++next != certificates.end() && reply.certificates.size() < request.count
           && add_to_page(reply, reply.certificates, *next)) { }
    session.send(reply);
}

void ControlProtocolInterface::on_control_mode_info(const CPMControlModeInfoReq&, Session& session) const
{
    CPMControlModeInfoReply reply;
    reply.control_mode = uint8_t(m_users.control_mode());
    reply.management_state = m_user->control_connection_state();
    reply.management_address = m_users.control_center();
    session.send(reply);
}

ErrorCode ControlProtocolInterface::read_parameter(const std::wstring& name, ParameterValue& value) const
{
    const UserContext::LdapDirectories prescribed = m_user->ldap_directories();
    if (name == L"ldap_directories_priority") {
        value.number = prescribed.own_first;
        return Error::Success;
    }
    if (name == L"ldap_directories" && !prescribed.own_first && !prescribed.blob.empty()) {
        value.data = prescribed.blob;
        return Error::Success;
    }
    if (name == L"ldap_directories" || name == L"local_ldap_directories")
        return options_file().read_ldap_dirs(value.data);
    return Error::InvalidArgument;
}

void ControlProtocolInterface::on_get_param(const CPMGetParamReq& request, Session& session) const
{
    CPMGetParamReply reply;
    const ErrorCode result = request.group == InData ? read_parameter(request.name, reply) : Error::InvalidArgument;
    if (result != Error::Success)
        return session.send(CPMErrorReply(result));
    session.send(reply);
}

ErrorCode ControlProtocolInterface::write_parameter(const NamedParameter& parameter, const UserToken& client)
{
    // Everybody's: whoever changes them decides whose certificates the others find, and is shown their password.
    if (parameter.group == InData && parameter.name == L"local_ldap_directories")
        return client.is_administrator() ? options_file().write_ldap_dirs(parameter.data) : Error::AccessDenied;
    if (parameter.group != InNumber || parameter.name != L"tovex_objects_data_updating")
        return Error::InvalidArgument;
    m_updater.acquire();
    ++m_acquired_updates;
    return Error::Success;
}

void ControlProtocolInterface::on_set_param(const CPMSetParamReq& request, Session& session)
{
    const ErrorCode result = write_parameter(request, session.user_token());
    if (result != Error::Success)
        return session.send(CPMErrorReply(result));
    session.send(CPMSuccessReply());
}
