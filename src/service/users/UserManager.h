// UserManager.h
// The users who are logged on to this computer. Encrypted objects get from it what they need of
// their user: master certificates, and the ways to keep, protect and open a key.
#pragma once

#include "common/users/UserToken.h"
#include "service/objects/CryptoObjectInterfaces.h"
#include "service/users/UserContext.h"

#include <functional>
#include <set>

// Who decides about the users of this computer. Clients see the numbers.
enum class ControlMode : uint8_t {
    NotInitialised = 0,
    CentralManagement = 1,
    MasterCertificateFile = 2,
    Local = 3,
};

class UserManager final : public CryptoObject::KeyManagement {
public:
    // Called while the user list is locked: clients of this user are greeted only afterwards.
    class Observer {
    public:
        // The thread acts as the user.
        virtual void on_login(const UserIdentity& user, const std::shared_ptr<const UserToken>& token) = 0;
        virtual void on_logout(const UserIdentity& user) = 0;

    protected:
        ~Observer() = default;
    };

    // Whose terminal session it is; called while the thread acts as that user.
    using Identify = std::function<ErrorCode(uint32_t terminal_session, UserIdentity& user)>;

    explicit UserManager(Observer& observer, const ManagedServices& managed, Identify identify = identify_thread);
    ~UserManager();
    UserManager(const UserManager&) = delete;
    UserManager& operator=(const UserManager&) = delete;

    // Logs in everybody who is at the computer already.
    ErrorCode init(const std::wstring& master_certificate_file, const std::string& control_center,
                   const std::wstring& group = L"");

    // Makes good for logons and logoffs that nobody told of.
    ErrorCode follow_sessions();

    void on_logon(uint32_t terminal_session);
    void on_logoff(uint32_t terminal_session);
    void logout_all();

    // Null when the user is not logged on. Both wait for a logon or logoff that is going on.
    std::shared_ptr<UserContext> find_context(const UserIdentity& user) const;
    std::shared_ptr<UserContext> find_context_by_session(uint32_t terminal_session) const;
    bool has_others_than(const UserIdentity& user) const; // waits too

    ControlMode control_mode() const { return m_control_mode; }
    const std::string& control_center() const { return m_control_center; }

    void get_master_certs(const UserIdentity& requester, CertList& certificates) override;
    ErrorCode protect(const std::vector<std::string>&, const KeyMaterial&, KeyContainerCertList&) override;
    ErrorCode decrypt(const KeyContainerCertList& certificates, KeyMaterial& key) override; // as the computer

private:
    struct LoggedOn {
        std::shared_ptr<UserContext> context;
        std::set<uint32_t> terminal_sessions;
    };

    static ErrorCode identify_thread(uint32_t terminal_session, UserIdentity& user);
    std::shared_ptr<UserContext> create_context(const UserIdentity& user) const;
    void log_out_leavers();

    Observer& m_observer;
    const ManagedServices m_managed;
    const Identify m_identify;
    ControlMode m_control_mode = ControlMode::NotInitialised;
    std::wstring m_master_certificate_file;
    std::string m_control_center;
    std::wstring m_group;

    // Held for the whole of a logon or logoff, in which objects are opened and closed.
    Mutex m_user_list_lock;
    // Held only for a look at the list or its change: tasks must not wait for a logoff that waits for them.
    // Taken after the other one.
    Mutex m_users_lock;
    std::vector<LoggedOn> m_users; // in the order of their first logon
};
