// UserContext.h
// What the service knows about one logged-on user. Client sessions share it with the user manager,
// so it outlives the user's logoff for as long as one of them is still there.
#pragma once

#include "common/threads/Mutex.h"
#include "common/users/UserIdentity.h"
#include "protocol/records/SecurityPolicy.h"
#include "service/devices/FileAccessLog.h"
#include "service/users/ControlCenterSession.h"
#include "service/users/ManagedServices.h"

#include <atomic>
#include <memory>
#include <string>
#include <vector>

class UserContext final : public ControlCenterSession::SysUtilsInterface,
                          public ControlCenterSession::PermissionDeviceInterface,
                          LogsSenderInterface {
public:
    // Directories for certificate searches as central management prescribes them to the user.
    struct LdapDirectories {
        std::vector<uint8_t> blob; // as stored; empty when nothing was prescribed
        bool own_first = true;     // the service's own directories go before these
    };

    // From now on this user's central management is told of the accesses to files on removable devices.
    // `group` is what the service's options call the computer's group.
    UserContext(UserIdentity identity, const ManagedServices& managed, const std::wstring& group = L"");
    ~UserContext();
    UserContext(const UserContext&) = delete;
    UserContext& operator=(const UserContext&) = delete;

    const UserIdentity& identity() const { return m_identity; }

    // From the logoff on nothing is done for the user any more. A new logon makes a new context.
    void log_off();
    bool is_logged_off() const { return m_logged_off; }

    // Held by each of the user's clients. Null when they have taken all places: those of the other users stay free.
    static constexpr long MostClients = 5;
    std::shared_ptr<const void> take_client_place() const;

    // The policy of this moment; a change makes a new one.
    std::shared_ptr<const SecurityPolicy> security_policy() const;

    void set_default_permissions();

    // Without a certificate in the file the user gets an empty policy, and NothingAvailable is answered.
    ErrorCode load_master_certificates(const std::wstring& path);

    // The file that keeps the policy from now on. One that cannot be read gives an empty policy.
    void load_security_policy(const std::wstring& path);
    ErrorCode reload_security_policy(); // a failure changes nothing
    ErrorCode store_security_policy(const SecurityPolicy& policy);

    LdapDirectories ldap_directories() const;

    void set_control_center(std::shared_ptr<ControlCenterSession> session); // null when it has ended
    uint8_t control_connection_state() const; // as clients see it: 0 none, 1 on its way, 2 connected

    // For that session.
    const UserIdentity& user_identity() const override { return m_identity; }
    std::wstring group_name() const override { return m_group; }
    std::wstring computer_name() const override;
    ErrorCode set_security_policy(const SecurityPolicy& policy) override { return store_security_policy(policy); }
    ErrorCode set_red_button_settings(const std::vector<uint8_t>& record, bool from_central) override;
    ErrorCode set_ldap_directories(const std::vector<uint8_t>& blob) override; // kept even if it cannot be decoded
    void set_device_policy(const DevicePolicy& policy) override;

private:
    void file_created(const std::wstring& path, const std::wstring& device, uint32_t time) override;
    void file_read(const std::wstring& path, const std::wstring& device, uint32_t time) override;
    void file_modified(const std::wstring& path, const std::wstring& device, uint32_t time) override;
    void file_removed(const std::wstring& path, const std::wstring& device, uint32_t time) override;
    void log_file_access(uint32_t code, const char* verb, const std::wstring& path, const std::wstring& device, uint32_t time) const;

    std::shared_ptr<ControlCenterSession> control_center() const;
    void set_policy(const SecurityPolicy& policy);

    const UserIdentity m_identity;
    std::atomic<bool> m_logged_off = false;
    const ManagedServices m_managed;
    const std::wstring m_group;

    mutable Mutex m_lock; // guards what follows
    const std::shared_ptr<const void> m_client_places = std::make_shared<char>(); // counts those who hold it
    std::shared_ptr<const SecurityPolicy> m_policy;
    std::wstring m_policy_file;
    LdapDirectories m_ldap_directories;
    std::shared_ptr<ControlCenterSession> m_control_center;
};
