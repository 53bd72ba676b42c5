#include "service/objects/rights/ObjectPeople.h"

#include <algorithm>
#include <mutex>
#include <shared_mutex>

UserList ObjectPeople::users() const
{
    const std::shared_lock lock(m_lock);
    return m_users;
}

bool ObjectPeople::has_user(const UserIdentity& user) const
{
    const std::shared_lock lock(m_lock);
    return m_users.contains(user) || m_users.contains_any_user();
}

bool ObjectPeople::has_users(const UserList& users) const
{
    return std::ranges::all_of(users, [this](const UserIdentity& user) { return has_user(user); });
}

void ObjectPeople::set_user(const UserIdentity& user)
{
    const std::unique_lock lock(m_lock);
    m_users.clear();
    m_users.add(user);
}

ErrorCode ObjectPeople::add_users(const UserList& users)
{
    const std::unique_lock lock(m_lock);
    ErrorCode result = Error::Busy;
    for (const UserIdentity& user : users)
        if (m_users.add(user) == Error::Success)
            result = Error::Success;
    return result;
}

void ObjectPeople::remove_user(const UserIdentity& user)
{
    const std::unique_lock lock(m_lock);
    m_users.remove(user);
}

void ObjectPeople::set_served(const UserIdentity& user, const UserToken& token)
{
    const Served served{user, token ? std::make_shared<const UserToken>(token) : std::make_shared<const UserToken>()};
    const std::unique_lock lock(m_lock);
    m_served = served;
}

std::shared_ptr<const UserToken> ObjectPeople::served_token() const
{
    const std::shared_lock lock(m_lock);
    return m_served.token;
}

void ObjectPeople::add_key_holder(const UserIdentity& user)
{
    const std::unique_lock lock(m_lock);
    m_key_holders.add(user);
    m_key_holders_since_start.add(user);
}

bool ObjectPeople::has_key(const UserIdentity& user) const
{
    const std::shared_lock lock(m_lock);
    return m_key_holders.contains(user);
}

bool ObjectPeople::has_key_since_start(const UserIdentity& user) const
{
    const std::shared_lock lock(m_lock);
    return m_key_holders_since_start.contains(user);
}

void ObjectPeople::set_opener(const UserIdentity& user)
{
    const std::unique_lock lock(m_lock);
    m_opener = user;
}

void ObjectPeople::forget_opener()
{
    const std::unique_lock lock(m_lock);
    m_opener = m_script_author;
}

UserIdentity ObjectPeople::opener() const
{
    const std::shared_lock lock(m_lock);
    return m_opener;
}

void ObjectPeople::set_script_author(const UserIdentity& user)
{
    const std::unique_lock lock(m_lock);
    m_script_author = user;
}

std::shared_ptr<const UserToken> ObjectPeople::script_token() const
{
    const std::shared_lock lock(m_lock);
    return m_script_author == m_opener && m_script_author == m_served.user ? m_served.token : nullptr;
}

void ObjectPeople::take(const CryptoObjectSettings& settings)
{
    const std::unique_lock lock(m_lock);
    m_users = settings.owners;
    m_key_holders = settings.key_holders;
    m_script_author = settings.script_owner;
}

void ObjectPeople::give(CryptoObjectSettings& settings) const
{
    const std::shared_lock lock(m_lock);
    settings.owners = m_users;
    settings.key_holders = m_key_holders;
    settings.script_owner = m_script_author;
}
