#include "service/users/UserContext.h"

#include "common/files/Patiently.h"
#include "common/paths/Folders.h"
#include "common/paths/Paths.h"
#include "common/streams/File.h"
#include "common/system/ComputerNames.h"
#include "common/text/TextConversion.h"
#include "crypto/certificates/CertStore.h"
#include "crypto/certificates/ldap/LDAPDirectorySettings.h"
#include "service/devices/DriverEventsHandler.h"
#include "service/log/Logger.h"
#include "service/redbutton/RedButtonManager.h"
#include "service/users/SecurityPolicyConfig.h"

namespace {

const Permissions default_permissions(Permissions::CreateArchives | Permissions::CreateSelfExtractingArchives
                                      | Permissions::CreateContainers | Permissions::CreateDisks);

ErrorCode read_policy_file(const std::wstring& path, SecurityPolicy& policy)
{
    File file;
    const ErrorCode result = file.open(path, File::ReadOnly);
    return result == Error::Success ? SecurityPolicyConfig::read_security_policy(file, policy) : result;
}

ErrorCode write_policy_file(const std::wstring& path, const SecurityPolicy& policy)
{
    File file;
    ErrorCode result = file.create(path, File::WriteOnly, true);
    if (result == Error::Success)
        result = SecurityPolicyConfig::write_security_policy(file, policy);
    const ErrorCode closed = file.close();
    return result == Error::Success ? closed : result;
}

}

UserContext::UserContext(UserIdentity identity, const ManagedServices& managed, const std::wstring& group)
    : m_identity(std::move(identity)), m_managed(managed), m_group(group), m_policy(std::make_shared<SecurityPolicy>())
{
    m_managed.devices.add_logs_sender(*this);
}

UserContext::~UserContext()
{
    m_managed.devices.remove_logs_sender(*this);
}

void UserContext::log_off()
{
    m_logged_off = true;
    m_managed.devices.remove_logs_sender(*this);
}

std::shared_ptr<const void> UserContext::take_client_place() const
{
    const MutexLock lock(m_lock);
    return m_client_places.use_count() <= MostClients ? m_client_places : nullptr;
}

std::shared_ptr<const SecurityPolicy> UserContext::security_policy() const
{
    const MutexLock lock(m_lock);
    return m_policy;
}

void UserContext::set_policy(const SecurityPolicy& policy)
{
    auto changed = std::make_shared<const SecurityPolicy>(policy);
    const MutexLock lock(m_lock);
    m_policy = std::move(changed);
}

void UserContext::set_default_permissions()
{
    SecurityPolicy policy = *security_policy();
    policy.set_permissions(default_permissions);
    set_policy(policy);
}

ErrorCode UserContext::load_master_certificates(const std::wstring& path)
{
    SecurityPolicy policy;
    CertStore store;
    if (store.load_from_file(path) != 0) {
        Logger::instance().log_service_user(301018, L"File '%ls' not found.", path.c_str());
        set_policy(policy);
        return Error::NothingAvailable;
    }
    for (Cert certificate; store.read(certificate) == CertStore::Found;)
        policy.add_certificate(certificate);
    if (policy.certificates().empty())
        Logger::instance().log_service_user(301019, L"Not enough master certificates in '%ls'.", path.c_str());
    else
        policy.set_permissions(default_permissions);
    set_policy(policy);
    return policy.certificates().empty() ? Error::NothingAvailable : Error::Success;
}

void UserContext::load_security_policy(const std::wstring& path)
{
    MutexLock lock(m_lock);
    m_policy_file = path;
    lock.unlock();
    if (reload_security_policy() != Error::Success)
        set_policy({});
}

ErrorCode UserContext::reload_security_policy()
{
    MutexLock lock(m_lock);
    const std::wstring path = m_policy_file;
    lock.unlock();
    SecurityPolicy policy;
    const ErrorCode result = read_policy_file(path, policy);
    if (result == Error::Success)
        set_policy(policy);
    return result;
}

ErrorCode UserContext::store_security_policy(const SecurityPolicy& policy)
{
    set_policy(policy);
    MutexLock lock(m_lock);
    const std::wstring path = m_policy_file;
    lock.unlock();
    if (path.empty())
        return Error::NotConnected;

    ErrorCode result = create_directories(parent_path(path));
    if (result != Error::Success)
        return result;
    // The old policy stays until the new one is whole: without any the user may do nothing.
    const std::wstring unfinished = path + L".new";
    result = write_policy_file(unfinished, policy);
    if (result != Error::Success)
        return result;
    constexpr DWORD at_once = MOVEFILE_REPLACE_EXISTING | MOVEFILE_WRITE_THROUGH;
    return patiently([&] { return MoveFileExW(unfinished.c_str(), path.c_str(), at_once); }) ? Error::Success : Error::Failure;
}

UserContext::LdapDirectories UserContext::ldap_directories() const
{
    const MutexLock lock(m_lock);
    return m_ldap_directories;
}

ErrorCode UserContext::set_ldap_directories(const std::vector<uint8_t>& blob)
{
    LDAPDirectorySettings settings;
    const ErrorCode result = LDAPDirectorySettings::decode(settings, blob);
    const MutexLock lock(m_lock);
    m_ldap_directories.blob = blob;
    if (result == Error::Success)
        m_ldap_directories.own_first = settings.priority == 1;
    return result;
}

void UserContext::set_control_center(std::shared_ptr<ControlCenterSession> session)
{
    const MutexLock lock(m_lock);
    m_control_center.swap(session);
}

std::shared_ptr<ControlCenterSession> UserContext::control_center() const
{
    const MutexLock lock(m_lock);
    return m_control_center;
}

uint8_t UserContext::control_connection_state() const
{
    static constexpr uint8_t shown[] = {0, 1, 0, 1, 1, 2};
    const auto session = control_center();
    const uint32_t state = session ? session->state() : 0;
    return state < std::size(shown) ? shown[state] : 0;
}

std::wstring UserContext::computer_name() const
{
    std::wstring name;
    return computer_dns_name(name) == Error::Success ? name : L"";
}

ErrorCode UserContext::set_red_button_settings(const std::vector<uint8_t>& record, bool from_central)
{
    RedButtonSettings settings;
    const ErrorCode result = settings.from_bytes(record);
    if (result != Error::Success)
        return result;
    return from_central ? m_managed.red_button.set_central_settings(settings)
                        : m_managed.red_button.set_settings(settings, {{m_identity}, {}, {}});
}

void UserContext::set_device_policy(const DevicePolicy& policy)
{
    m_managed.devices.set_device_policy(policy);
}

void UserContext::file_created(const std::wstring& path, const std::wstring& device, uint32_t time)
{
    log_file_access(501026, "create", path, device, time);
}

void UserContext::file_read(const std::wstring& path, const std::wstring& device, uint32_t time)
{
    log_file_access(501028, "read", path, device, time);
}

void UserContext::file_modified(const std::wstring& path, const std::wstring& device, uint32_t time)
{
    log_file_access(501027, "modify", path, device, time);
}

void UserContext::file_removed(const std::wstring& path, const std::wstring& device, uint32_t time)
{
    log_file_access(501029, "remove", path, device, time);
}

void UserContext::log_file_access(uint32_t code, const char* verb, const std::wstring& path, const std::wstring& device,
                                  uint32_t time) const
{
    const auto session = control_center();
    std::string path_text, device_text, name, domain;
    if (!session || wide_to_utf8(path, path_text) != 0 || wide_to_utf8(device, device_text) != 0
        || wide_to_utf8(m_identity.name, name) != 0 || wide_to_utf8(m_identity.domain, domain) != 0)
        return;
    LogMessage message;
    message.set(DateTime(time), 0, code, domain, name,
                "File '" + path_text + "' was " + verb + " on device '" + device_text + '\'');
    session->write_log(message);
}
