// ObjectPeople.h
// Who has to do with an encrypted object, and how. One user may be several of them, but none follows from another: who has
// a disk in the list need not know its key, and who opened it once may have lost the access since. What they may do is
// said in ObjectRights.h.
//
// Has a lock of its own, under which no other is taken: every list request asks every object for its users.
#pragma once

#include "common/threads/SharedMutex.h"
#include "common/users/UserToken.h"
#include "service/objects/CryptoObjectTypes.h"

#include <memory>

class ObjectPeople {
public:
    // The users, who see and use the object. One entry may stand for everybody.
    UserList users() const;
    bool has_user(const UserIdentity& user) const;
    bool has_users(const UserList& users) const;
    void set_user(const UserIdentity& user); // the only one
    ErrorCode add_users(const UserList& users); // Busy when nobody among them is new
    void remove_user(const UserIdentity& user);

    // The one for whom the service works: it reaches the storage with that user's rights. The token is empty, or the
    // service's own, until that user logs on; another logon brings another one.
    void set_served(const UserIdentity& user, const UserToken& token);
    std::shared_ptr<const UserToken> served_token() const; // never null

    // The key holders, who have made the object or opened it with the right key. `has_key_since_start` leaves out
    // whoever did so before this service was started: they may have lost the access.
    void add_key_holder(const UserIdentity& user);
    bool has_key(const UserIdentity& user) const;
    bool has_key_since_start(const UserIdentity& user) const;

    // The opener, who opened it last.
    void set_opener(const UserIdentity& user);
    void forget_opener(); // the service was killed: the scripts' author is the best guess
    UserIdentity opener() const;

    // The scripts' author. They run with the rights of this token only: null unless author, opener and the one who is
    // served are the same user.
    void set_script_author(const UserIdentity& user);
    std::shared_ptr<const UserToken> script_token() const;

    // What is stored with the object.
    void take(const CryptoObjectSettings& settings);
    void give(CryptoObjectSettings& settings) const;

private:
    struct Served {
        UserIdentity user;
        std::shared_ptr<const UserToken> token = std::make_shared<const UserToken>();
    };

    mutable SharedMutex m_lock; // guards what follows
    UserList m_users;
    Served m_served;
    UserList m_key_holders, m_key_holders_since_start;
    UserIdentity m_opener;
    UserIdentity m_script_author;
};
