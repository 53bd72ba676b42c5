#include "service/users/UserManager.h"

#include "common/settings/ProductInfo.h"
#include "common/users/Impersonation.h"
#include "common/users/TerminalSession.h"
#include "service/log/Logger.h"

#include <algorithm>

namespace {

ControlMode control_mode_for(const std::string& control_center)
{
    if (edition_class(get_product_info().edition) != DeviceControlClass)
        return ControlMode::Local;
    return control_center.empty() ? ControlMode::MasterCertificateFile : ControlMode::CentralManagement;
}

void log_login(uint32_t code, const wchar_t* format, const UserIdentity& user)
{
    Logger::instance().log_service_user(code, format, user.name.c_str(), user.domain.c_str());
}

}

UserManager::UserManager(Observer& observer, const ManagedServices& managed, Identify identify)
    : m_observer(observer), m_managed(managed), m_identify(std::move(identify))
{
}

UserManager::~UserManager()
{
    logout_all();
}

ErrorCode UserManager::init(const std::wstring& master_certificate_file, const std::string& control_center,
                            const std::wstring& group)
{
    const MutexLock lock(m_user_list_lock);
    m_master_certificate_file = master_certificate_file;
    m_control_center = control_center;
    m_group = group;
    m_control_mode = control_mode_for(control_center);
    return follow_sessions();
}

ErrorCode UserManager::follow_sessions()
{
    const MutexLock lock(m_user_list_lock);
    try {
        SessionList sessions;
        const ErrorCode result = sessions.enumerate();
        if (result != Error::Success)
            return result == Error::NotFound ? Error::Success : result; // without terminal services

        const auto is_empty = [](uint32_t id) { return UserToken().open_session(id) != Error::Success; };
        for (LoggedOn& user : m_users)
            std::erase_if(user.terminal_sessions, is_empty);
        log_out_leavers();
        for (const TerminalSession& session : sessions)
            on_logon(session.id());
        return Error::Success;
    } catch (...) {
        return Error::OutOfMemory;
    }
}

ErrorCode UserManager::identify_thread(uint32_t, UserIdentity& user)
{
    return user.current();
}

void UserManager::on_logon(uint32_t terminal_session)
{
    const MutexLock lock(m_user_list_lock);
    const auto token = std::make_shared<UserToken>();
    if (token->open_session(terminal_session) != Error::Success)
        return; // nobody is logged on there
    UserIdentity user;
    {
        Impersonation as_user(*token);
        if (as_user.result() != Error::Success || m_identify(terminal_session, user) != Error::Success
            || as_user.end() != Error::Success)
            return;
    }
    for (LoggedOn& known : m_users) {
        if (known.context->identity() == user) {
            known.terminal_sessions.insert(terminal_session);
            return;
        }
    }

    const std::shared_ptr<UserContext> context = create_context(user);
    {
        const Impersonation as_user(*token);
        if (as_user.result() != Error::Success)
            return;
        try {
            m_observer.on_login(user, token);
        } catch (const std::exception&) {
            // What is wrong with one user's data must keep neither this user from the service nor the others.
        }
    }
    {
        const MutexLock change(m_users_lock);
        m_users.push_back({context, {terminal_session}});
    }
    log_login(501003, L"User %ls@%ls logged in", user);
}

std::shared_ptr<UserContext> UserManager::create_context(const UserIdentity& user) const
{
    auto context = std::make_shared<UserContext>(user, m_managed, m_group);
    if (m_control_mode == ControlMode::MasterCertificateFile)
        context->load_master_certificates(m_master_certificate_file);
    else
        context->set_default_permissions();
    return context;
}

void UserManager::on_logoff(uint32_t terminal_session)
{
    const MutexLock lock(m_user_list_lock);
    for (LoggedOn& user : m_users)
        user.terminal_sessions.erase(terminal_session);
    log_out_leavers();
}

void UserManager::logout_all()
{
    const MutexLock lock(m_user_list_lock);
    for (LoggedOn& user : m_users)
        user.terminal_sessions.clear();
    log_out_leavers();
}

void UserManager::log_out_leavers()
{
    const auto has_left = [](const LoggedOn& user) { return user.terminal_sessions.empty(); };
    for (;;) {
        const auto leaver = std::ranges::find_if(m_users, has_left);
        if (leaver == m_users.end())
            return;
        const UserIdentity user = leaver->context->identity();
        leaver->context->log_off(); // first, or a client could open again what is closed now
        try {
            m_observer.on_logout(user);
        } catch (const std::exception&) {
            // What goes wrong with one user's objects must not keep the next user's open.
        }
        log_login(501004, L"User %ls@%ls logged out", user);
        const MutexLock change(m_users_lock);
        m_users.erase(leaver);
    }
}

std::shared_ptr<UserContext> UserManager::find_context(const UserIdentity& user) const
{
    const MutexLock lock(m_user_list_lock);
    const auto is_user = [&](const LoggedOn& other) { return other.context->identity() == user; };
    const auto found = std::ranges::find_if(m_users, is_user);
    return found == m_users.end() ? nullptr : found->context;
}

std::shared_ptr<UserContext> UserManager::find_context_by_session(uint32_t terminal_session) const
{
    const MutexLock lock(m_user_list_lock);
    const auto is_there = [&](const LoggedOn& user) { return user.terminal_sessions.contains(terminal_session); };
    const auto found = std::ranges::find_if(m_users, is_there);
    return found == m_users.end() ? nullptr : found->context;
}

bool UserManager::has_others_than(const UserIdentity& user) const
{
    const MutexLock lock(m_user_list_lock);
    return std::ranges::any_of(m_users, [&](const LoggedOn& other) { return !(other.context->identity() == user); });
}

void UserManager::get_master_certs(const UserIdentity& requester, CertList& certificates)
{
    certificates.clear();
    const MutexLock lock(m_users_lock);
    for (const LoggedOn& user : m_users) {
        if (user.context->identity() == requester)
            std::ranges::copy(user.context->security_policy()->certificates(), std::back_inserter(certificates));
    }
}

ErrorCode UserManager::protect(const std::vector<std::string>&, const KeyMaterial&, KeyContainerCertList&)
{
    return Error::AccessDenied;
}

ErrorCode UserManager::decrypt(const KeyContainerCertList& certificates, KeyMaterial& key)
{
    return certificates.decrypt(CertStoreID(LocalMachineStore, L"MY"), key);
}
