#include "common/streams/StreamBuffer.h"
#include "common/streams/XorFilter.h"
#include "common/text/Hexadecimal.h"
#include "crypto/certificates/ldap/LDAPDirectorySettings.h"

#include <gtest/gtest.h>

#include <functional>

namespace {
LDAPDirectoryInfo directory(const std::wstring& name)
{
    LDAPDirectoryInfo info;
    info.name = name;
    info.server = L"ldap.example";
    info.search_base = L"dc=corp";
    info.account.login = L"reader";
    info.account.password = L"пароль";
    info.extra_text = L"extra";
    return info;
}

LDAPDirectorySettings settings_with(std::initializer_list<const wchar_t*> names)
{
    LDAPDirectorySettings settings;
    for (const wchar_t* name : names)
        settings.directories.insert(directory(name));
    settings.priority = 1;
    settings.account.login = L"everybody";
    settings.account.password = L"secret";
    return settings;
}

std::vector<uint8_t> masked_blob(const std::function<void(FormatStream&)>& write_options)
{
    StreamBuffer buffer;
    FormatStream(&buffer).write_u16(2);
    XorFilter masked(buffer);
    FormatStream stream(&masked);
    write_options(stream);
    return buffer.bytes();
}
}

TEST(LDAPDirectorySettings, ReplaceWhatWasSetBefore)
{
    std::vector<uint8_t> blob;
    const LDAPDirectorySettings sent = settings_with({L"corp", L"Corp"});
    ASSERT_EQ(LDAPDirectorySettings::encode(sent, blob), Error::Success);
    LDAPDirectorySettings received;
    received.directories.insert(directory(L"old"));
    ASSERT_EQ(LDAPDirectorySettings::decode(received, blob), Error::Success);
    EXPECT_EQ(received.directories, sent.directories);
    EXPECT_EQ(received.priority, 1);
    EXPECT_EQ(received.account, sent.account);
    EXPECT_EQ(std::string(blob.begin(), blob.end()).find("secret"), std::string::npos);

    for (size_t length = 1; length < blob.size(); ++length)
        EXPECT_NE(LDAPDirectorySettings::decode(received, {blob.begin(), blob.begin() + length}), Error::Success) << length;
}

TEST(LDAPDirectorySettings, AreStoredByteForByte)
{
    LDAPDirectorySettings settings;
    settings.priority = 1;
    settings.account = {L"u", L"w"};
    settings.directories.insert({L"n", L"s", L"b", {L"l", L"p"}, L"x"});
    std::vector<uint8_t> blob;
    ASSERT_EQ(LDAPDirectorySettings::encode(settings, blob), Error::Success);
    EXPECT_EQ(bytes_to_hex_string(blob.data(), blob.size()),
              "0002A7A6A7A6A7A5A7A7A7A6D2A7A7A7A6D0A7A4A7A7A7A6A7A7A7A6C9A7A7A7A6D4A7A7A7A6C5A7A7A7A6CBA7A7A7A6D7A7A7A7A6DFA7A7");
}

TEST(LDAPDirectorySettings, AreEmptyWithoutADirectory)
{
    std::vector<uint8_t> blob = {1, 2, 3};
    EXPECT_EQ(LDAPDirectorySettings::encode(settings_with({}), blob), Error::Success);
    EXPECT_TRUE(blob.empty());
    LDAPDirectorySettings received = settings_with({L"old"});
    EXPECT_EQ(LDAPDirectorySettings::decode(received, blob), Error::Success);
    EXPECT_TRUE(received.directories.empty());
    EXPECT_EQ(received.priority, 1);
    EXPECT_EQ(received.account.login, L"everybody");
}

TEST(LDAPDirectorySettings, TakeOptionsInAnyOrderButNoUnknownOnes)
{
    LDAPDirectorySettings received;
    EXPECT_EQ(LDAPDirectorySettings::decode(received, masked_blob([](FormatStream& stream) {
                  stream.write_u16(3);
                  settings_with({L"a", L"b"}).directories.write(stream);
                  stream.write_u16(1);
                  stream.write_u16(7);
                  stream.write_u16(0);
              })), Error::Success);
    EXPECT_EQ(received.directories.size(), 2u);
    EXPECT_EQ(received.priority, 7);

    EXPECT_EQ(LDAPDirectorySettings::decode(received, masked_blob([](FormatStream& stream) { stream.write_u16(4); })),
              Error::UnsupportedVersion);
    EXPECT_EQ(LDAPDirectorySettings::decode(received, {0, 3}), Error::UnsupportedVersion);

    EXPECT_EQ(LDAPDirectorySettings::decode(received, masked_blob([](FormatStream& stream) {
                  stream.write_u16(3);
                  stream.write_u32(2);
                  directory(L"twice").write(stream);
                  directory(L"twice").write(stream);
                  stream.write_u16(0);
              })), Error::Busy);
    EXPECT_EQ(received.directories.size(), 1u);
}

TEST(LDAPDirectoryList, NeverHoldsANameTwice)
{
    LDAPDirectoryList list = settings_with({L"a", L"b"}).directories;
    EXPECT_EQ(list.insert(directory(L"a")), Error::Busy);
    EXPECT_EQ(list.update(L"a", directory(L"b")), Error::Busy);
    EXPECT_EQ(list.update(L"a", directory(L"c")), Error::Success);
    EXPECT_EQ(list.update(L"a", directory(L"d")), Error::NotFound);
    LDAPDirectoryInfo found;
    EXPECT_EQ(list.find(L"c", found), Error::Success);
    EXPECT_EQ(found, directory(L"c"));
    list.remove(L"c");
    list.remove(L"c");
    EXPECT_EQ(list.find(L"c", found), Error::NotFound);
    EXPECT_EQ(list.size(), 1u);
}

TEST(LDAPAddress, NamesAServerWithoutAPort)
{
    for (const wchar_t* valid : {L"LDAP://host.corp/dc=corp", L"host", L"ldap://host-1", L""})
        EXPECT_TRUE(is_valid_ldap_url(valid));
    for (const wchar_t* invalid : {L"ldap://host:389", L"my host", L"http://host", L"host?x", L"ldap://a,b"})
        EXPECT_FALSE(is_valid_ldap_url(invalid));
}
