// RedButtonUser.h
// Who armed the red button, and who presses it. Only what both may use is destroyed.
#pragma once

#include "common/users/UserIdentity.h"
#include "protocol/records/RecordFields.h"

#include <optional>

class UserToken;

struct RedButtonUser {
    UserIdentity identity;
    bool may_use_everything = false; // administrators and central management
};

// A listed path that means something only to the user who listed it: to others it may be files of theirs.
struct RedButtonOwnPath {
    std::wstring path;
    UserIdentity user;

    static constexpr auto fields = std::tuple(&RedButtonOwnPath::path, &RedButtonOwnPath::user);
};

// Kept beside the stored settings.
struct RedButtonArmer : RedButtonUser {
    std::vector<RedButtonOwnPath> own_paths;
    std::vector<uint8_t> settings; // digest of those that this user stored: another version may have changed them

    static constexpr auto fields =
        std::tuple(&RedButtonArmer::identity, &RedButtonArmer::may_use_everything,
                   counted_by<uint32_t>(&RedButtonArmer::own_paths), &RedButtonArmer::settings);
};

struct RedButtonPress {
    RedButtonUser presser;
    const UserToken& token; // the presser's
    std::optional<RedButtonArmer> armer = {}; // empty when nobody knows: then the presser alone counts
    bool is_central = false;                  // ordered by central management, with the rights of the service
};
