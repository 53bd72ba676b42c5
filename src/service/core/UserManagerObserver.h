// UserManagerObserver.h
// Connects users with their encrypted objects: at logon the objects get the user's token and those marked
// for it are opened, at logoff they are closed.
#pragma once

#include "service/users/UserManager.h"

class CryptoObjectManager;
class ObjectsUpdater;

class UserManagerObserver final : public UserManager::Observer {
public:
    UserManagerObserver(CryptoObjectManager& disks, CryptoObjectManager& containers, ObjectsUpdater& updater,
                        const UserManager& users)
        : m_disks(disks), m_containers(containers), m_updater(updater), m_users(users)
    {
    }

    void on_login(const UserIdentity& user, const std::shared_ptr<const UserToken>& token) override;
    void on_logout(const UserIdentity& user) override;

private:
    class TaskTakeOver;

    // What earlier releases left in the user's folder.
    void take_over(const UserIdentity& user, const UserToken& token);
    void import_legacy_lists(const UserIdentity& user, const UserToken& token);
    void start_auto_mount(const UserToken& token) const;
    void give_token(const UserIdentity& user, const UserToken& token);
    // Of another user of an object, while `user` comes or leaves. What is everybody's has all the others for users.
    bool is_logged_on(const UserIdentity& other, const UserIdentity& user) const
    {
        return other.is_any_user() ? m_users.has_others_than(user) : m_users.find_context(other) != nullptr;
    }

    CryptoObjectManager& m_disks;
    CryptoObjectManager& m_containers;
    ObjectsUpdater& m_updater;
    const UserManager& m_users;
};
