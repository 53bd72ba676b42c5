// Requester.h
// Who asks something of the encrypted objects: the user of a client's session, or who sits at the console. It refers to
// what it was made from, and serves only as long as that call.
#pragma once

#include "common/users/UserIdentity.h"
#include "common/users/UserToken.h"
#include "protocol/records/Permissions.h"

struct Requester {
    const UserIdentity& identity;
    const UserToken& token; // with whose rights the requester's files are reached
    Permissions permissions = Permissions();

    bool is_administrator() const { return token.is_administrator(); }
};
