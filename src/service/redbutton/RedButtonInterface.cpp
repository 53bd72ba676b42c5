#include "service/redbutton/RedButtonInterface.h"

#include "common/paths/Paths.h"
#include "common/users/UserToken.h"
#include "protocol/messages/BaseMessages.h"
#include "protocol/records/SecurityPolicy.h"
#include "service/redbutton/ListedPaths.h"
#include "service/redbutton/RedButtonManager.h"

#include <algorithm>

namespace {

RedButtonUser user_of(const Session& session)
{
    const bool may_use_everything = session.user_token().is_administrator()
        || session.security_policy().permissions().test(Permissions::SeeAllObjects);
    return {session.user_identity(), may_use_everything};
}

}

void RedButtonInterface::register_handlers(CPMessageDispatcher<Session>& dispatcher)
{
    dispatcher.add_handler(&RedButtonInterface::handle_activate, *this);
    dispatcher.add_handler(&RedButtonInterface::handle_get_config, *this);
    dispatcher.add_handler(&RedButtonInterface::handle_set_config, *this);
    dispatcher.add_handler(&RedButtonInterface::handle_wrong_password, *this);
}

void RedButtonInterface::handle_activate(const CPMRBActivateReq&, Session& session)
{
    m_manager.activate(user_of(session), session.user_token());
    session.send(CPMSuccessReply());
}

void RedButtonInterface::handle_get_config(const CPMRBGetConfigReq&, Session& session) const
{
    CPMRBGetConfigReply reply;
    m_manager.get_settings(reply.settings, reply.from_central);
    session.send(reply);
}

void RedButtonInterface::handle_set_config(const CPMRBSetConfigReq& request, Session& session)
{
    RedButtonSettings settings = request, stored;
    bool from_central = false;
    RedButtonArmer armer{user_of(session), {}, {}};
    m_manager.get_settings(stored, from_central, &armer.own_paths); // together: another client may change them meanwhile
    std::vector<std::wstring>& paths = settings.actions.files.paths;
    std::vector<std::wstring> own;
    ErrorCode result = check_new_paths(paths, stored.actions.files.paths, session.user_token(), own);
    std::erase_if(paths, [](const std::wstring& path) { return !is_full_path(path); }); // those of older versions

    std::erase_if(armer.own_paths, [&](const RedButtonOwnPath& one) { return std::ranges::find(paths, one.path) == paths.end(); });
    if (!armer.may_use_everything)
        for (const std::wstring& path : own)
            armer.own_paths.push_back({path, armer.identity});
    if (result == Error::Success)
        result = m_manager.set_settings(settings, armer);
    if (result != Error::Success)
        return session.send(CPMErrorReply(result));
    session.send(CPMSuccessReply());
}

void RedButtonInterface::handle_wrong_password(const CPMRBActivateWrongPassReq&, Session& session) const
{
    RedButtonSettings settings;
    bool from_central = false;
    m_manager.get_settings(settings, from_central);
    CPMRBActivateWrongPassReply reply;
    reply.digest = settings.triggers.wrong_password.digest;
    session.send(reply);
}
