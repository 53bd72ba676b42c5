// OrdinaryUser.h
// This program's own user without the rights of an administrator.
#pragma once

#include "common/threads/ScopedHandle.h"
#include "common/users/UserToken.h"

#include <gtest/gtest.h>
#include <windows.h>

// While one lives, its thread acts as that user.
class OrdinaryUser {
public:
    OrdinaryUser()
    {
        UserToken own;
        EXPECT_EQ(own.open_current(), Error::Success);
        uint8_t administrators[SECURITY_MAX_SID_SIZE];
        DWORD size = sizeof administrators;
        CreateWellKnownSid(WinBuiltinAdministratorsSid, nullptr, administrators, &size);
        SID_AND_ATTRIBUTES left_out{administrators, 0};
        HANDLE ordinary = nullptr;
        EXPECT_TRUE(CreateRestrictedToken(own.handle(), 0, 1, &left_out, 0, nullptr, 0, nullptr, &ordinary));
        const ScopedHandle owner(ordinary);
        EXPECT_TRUE(ImpersonateLoggedOnUser(ordinary));
    }
    ~OrdinaryUser() { RevertToSelf(); }
    OrdinaryUser(const OrdinaryUser&) = delete;
    OrdinaryUser& operator=(const OrdinaryUser&) = delete;
};

inline UserToken ordinary_user()
{
    const OrdinaryUser acting;
    UserToken user;
    EXPECT_EQ(user.open_current(), Error::Success);
    return user;
}
