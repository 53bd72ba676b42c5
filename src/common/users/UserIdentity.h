// UserIdentity.h
// Names a Windows account: who a client is, and whose an encrypted object is.
#pragma once

#include "common/results/ErrorCode.h"
#include "common/streams/FormatStream.h"

#include <cstdint>
#include <string>
#include <vector>

struct UserIdentity {
    enum LocationType : uint32_t {
        Sam = 0, // COMPUTER\account; the service's own identities and "AnyUser" too
        Dns = 1, // account of a DNS domain
        LastLocationType = 2, // kept in stored data, without a meaning here
    };

    std::wstring name;   // the account without its domain
    std::wstring domain; // or the computer
    uint32_t location_type = Dns;

    // The account of the calling thread, also while it impersonates: NotFound and NoDomain when the
    // system knows none, else Failure.
    ErrorCode current();

    // Stands for every user: an object that belongs to it is everybody's.
    static const UserIdentity& any_user();
    bool is_any_user() const { return *this == any_user(); }

    // The service itself, for the log.
    static UserIdentity of_service();

    // Names and domains are compared without case.
    bool operator==(const UserIdentity& other) const;
    bool has_name(const std::wstring& text) const;
    bool has_domain(const std::wstring& text, uint32_t type) const;

    std::wstring short_domain() const; // of a DNS domain only its first part
    void to_lower();

    void write(FormatStream& stream) const;
    void read(FormatStream& stream); // raises std::runtime_error for an unknown location type

    // Asks the system for the account in one of its forms (EXTENDED_NAME_FORMAT);
    // answers the system's error, 0 when `name` was filled.
    using NameQuery = unsigned long (*)(int form, std::wstring& name);
    ErrorCode current(NameQuery query);
};

// In the order in which the users were added. Only `read` lets equal ones in.
class UserList {
public:
    using Iterator = std::vector<UserIdentity>::const_iterator;

    ErrorCode add(const UserIdentity& user); // Busy when it is there already
    void add_all(const UserList& other);
    void remove(const UserIdentity& user);
    bool operator==(const UserList&) const = default;
    void clear() { m_users.clear(); }

    bool contains(const UserIdentity& user) const;
    bool contains_any_user() const { return contains(UserIdentity::any_user()); }

    bool empty() const { return m_users.empty(); }
    size_t size() const { return m_users.size(); }
    Iterator at(size_t index) const; // the end for an index past it
    Iterator begin() const { return m_users.begin(); }
    Iterator end() const { return m_users.end(); }

    void write(FormatStream& stream) const;
    void read(FormatStream& stream);

private:
    std::vector<UserIdentity> m_users;
};
