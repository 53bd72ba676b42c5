#include "service/redbutton/RedButtonInterface.h"

#include "protocol/messages/BaseMessages.h"
#include "service/redbutton/ListedPaths.h"
#include "service/redbutton/RedButtonManager.h"

void RedButtonInterface::register_handlers(CPMessageDispatcher<Session>& dispatcher)
{
    dispatcher.add_handler(&RedButtonInterface::handle_activate, *this);
    dispatcher.add_handler(&RedButtonInterface::handle_get_config, *this);
    dispatcher.add_handler(&RedButtonInterface::handle_set_config, *this);
    dispatcher.add_handler(&RedButtonInterface::handle_wrong_password, *this);
}

void RedButtonInterface::handle_activate(const CPMRBActivateReq&, Session& session)
{
    m_manager.activate(session.user_token());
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
    m_manager.get_settings(stored, from_central);
    std::vector<std::wstring>& paths = settings.actions.files.paths;
    ErrorCode result = check_new_paths(paths, stored.actions.files.paths, session.user_token());
    std::erase_if(paths, [](const std::wstring& path) { return !is_safe_to_wipe(path); }); // those of older versions
    if (result == Error::Success)
        result = m_manager.set_settings(settings, false);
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
