#include "common/streams/StreamBuffer.h"
#include "common/users/UserIdentity.h"

#include <gtest/gtest.h>

#include <stdexcept>
#include <windows.h>

namespace {

const UserIdentity Bob{L"bob", L"corp", UserIdentity::Dns};

}

TEST(UserIdentity, IsStoredByteForByte)
{
    StreamBuffer buffer;
    FormatStream writer(&buffer);
    UserList users;
    users.add(Bob);
    users.write(writer);
    EXPECT_EQ(buffer.bytes(), (std::vector<uint8_t>{0, 0, 0, 1, 0, 0, 0, 3, 'b', 'o', 'b', 0, 0, 0, 4, 'c', 'o', 'r', 'p', 1}));

    UserList copy;
    FormatStream reader(&buffer);
    copy.read(reader);
    ASSERT_EQ(copy.size(), 1u);
    EXPECT_EQ(*copy.begin(), Bob);

    StreamBuffer unknown_type(std::vector<uint8_t>{0, 0, 0, 0, 0, 0, 0, 0, 3});
    FormatStream broken(&unknown_type);
    EXPECT_THROW(UserIdentity().read(broken), std::runtime_error);
}

TEST(UserIdentity, OnlyTheRightIdentityIsEverybody)
{
    EXPECT_TRUE((UserIdentity{L"anyuser", L"", UserIdentity::Sam}.is_any_user()));
    EXPECT_FALSE((UserIdentity{L"AnyUser", L"", UserIdentity::Dns}.is_any_user()));
    EXPECT_FALSE((UserIdentity{L"AnyUser", L"PC", UserIdentity::Sam}.is_any_user()));
}

TEST(UserIdentity, IsTheSameInEveryLetterCase)
{
    const UserIdentity user{L"\u0418\u0432\u0430\u043D", L"M\u00FCller-PC", UserIdentity::Sam};
    EXPECT_EQ(user, (UserIdentity{L"\u0438\u0412\u0410\u041D", L"M\u00DCLLER-pc", UserIdentity::Sam}));
    EXPECT_FALSE((user == UserIdentity{L"\u0418\u0432\u0430", user.domain, UserIdentity::Sam}));
}

TEST(UserIdentity, ShortensOnlyDnsDomains)
{
    UserIdentity user{L"BOB", L"Corp.Example.com", UserIdentity::Dns};
    user.to_lower();
    EXPECT_EQ(user.name, L"bob");
    EXPECT_EQ(user.short_domain(), L"corp");
    user.location_type = UserIdentity::Sam;
    EXPECT_EQ(user.short_domain(), L"corp.example.com");
}

TEST(UserIdentity, FindsTheAccountInEveryFormThatTheSystemKnows)
{
    // What the system answers for the DNS form and for the SAM form, and what comes of it.
    struct Answer {
        unsigned long dns_error;
        const wchar_t* dns_name;
        unsigned long sam_error;
        const wchar_t* sam_name;
        ErrorCode code;
        UserIdentity user;
    };
    static const Answer* answer;
    const Answer answers[] = {
        {0, L"corp.com\\bob", 1, L"", Error::Success, {L"bob", L"corp.com", UserIdentity::Dns}},
        {0, L"bob", 0, L"PC\\bob", Error::Failure, {}},
        {ERROR_NONE_MAPPED, L"", 0, L"PC\\bob", Error::Success, {L"bob", L"PC", UserIdentity::Sam}},
        {ERROR_NONE_MAPPED, L"", ERROR_ACCESS_DENIED, L"", Error::Failure, {}},
        {ERROR_NO_SUCH_DOMAIN, L"", 0, L"PC\\bob", Error::NoDomain, {}},
        {ERROR_ACCESS_DENIED, L"", 0, L"PC\\bob", Error::Failure, {}},
    };
    for (const Answer& current : answers) {
        answer = &current;
        UserIdentity user;
        const ErrorCode code = user.current([](int form, std::wstring& name) {
            constexpr int DnsForm = 12;
            name = form == DnsForm ? answer->dns_name : answer->sam_name;
            return form == DnsForm ? answer->dns_error : answer->sam_error;
        });
        EXPECT_EQ(code, current.code);
        EXPECT_EQ(user, current.user);
    }

    UserIdentity self;
    EXPECT_EQ(self.current(), Error::Success);
    EXPECT_FALSE(self.name.empty());
}

TEST(UserList, KeepsEachUserOnceInOrder)
{
    const UserIdentity upper{L"Bob", L"CORP", UserIdentity::Dns};
    const UserIdentity local{L"bob", L"corp", UserIdentity::Sam};
    UserList users;
    EXPECT_EQ(users.add(Bob), Error::Success);
    EXPECT_EQ(users.add(upper), Error::Busy);
    EXPECT_EQ(users.add(local), Error::Success);
    UserList more;
    more.add(UserIdentity::any_user());
    more.add(upper);
    users.add_all(more);
    ASSERT_EQ(users.size(), 3u);
    EXPECT_TRUE(users.contains_any_user());
    EXPECT_EQ(*users.at(1), local);
    EXPECT_EQ(users.at(5), users.end());
    users.remove(upper);
    EXPECT_FALSE(users.contains(Bob));
    EXPECT_EQ(users.size(), 2u);
}

TEST(UserList, ReadsLongListsAndEqualEntriesAsStored)
{
    StreamBuffer buffer;
    FormatStream writer(&buffer);
    writer.write_u32(70000);
    for (int i = 0; i < 70000; ++i)
        Bob.write(writer);
    UserList users;
    FormatStream reader(&buffer);
    users.read(reader);
    EXPECT_EQ(users.size(), 70000u);
}
