#include "common/results/ErrorCodeException.h"
#include "common/streams/File.h"
#include "common/streams/StreamBuffer.h"
#include "protocol/messages/CertificateMessages.h"
#include "service/users/SecurityPolicyConfig.h"
#include "service/users/UserContext.h"
#include "tests/support/MadeCertificates.h"
#include "tests/support/ManagedParts.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/VirusScanner.h"

#include <gmock/gmock.h>

#include <fstream>

using namespace testing;

namespace {

SecurityPolicy made_policy()
{
    SecurityPolicy policy;
    policy.set_permissions(Permissions(13));
    for (const wchar_t* name : {L"charlie", L"alpha", L"bravo"})
        EXPECT_EQ(policy.add_certificate(made_cert(name)), Error::Success);
    return policy;
}

void expect_equal(const SecurityPolicy& policy, const SecurityPolicy& other)
{
    EXPECT_EQ(policy.permissions(), other.permissions());
    EXPECT_THAT(policy.certificates(), UnorderedElementsAreArray(other.certificates()));
    EXPECT_EQ(policy.changed(), other.changed());
}

std::vector<char> content_of(const std::wstring& path)
{
    std::ifstream file(path.c_str(), std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

ErrorCode read_bytes(const std::wstring& path, const std::vector<char>& bytes, SecurityPolicy& policy)
{
    std::ofstream(path.c_str(), std::ios::binary).write(bytes.data(), std::streamsize(bytes.size()));
    File file(path, File::ReadOnly);
    return SecurityPolicyConfig::read_security_policy(file, policy);
}

}

TEST(SecurityPolicy, KeepsEachCertificateOnceAndRemovesItByItsId)
{
    SecurityPolicy policy = made_policy();
    EXPECT_EQ(policy.add_certificate(made_cert(L"alpha")), Error::Busy);
    EXPECT_EQ(policy.certificates().size(), 3u);
    policy.remove_certificate(made_cert(L"alpha").get_cert_id());
    EXPECT_THAT(policy.certificates(), ElementsAre(made_cert(L"charlie"), made_cert(L"bravo")));
}

TEST(SecurityPolicy, RecordThatWasChangedIsRefused)
{
    StreamBuffer record;
    FormatStream out(&record);
    CPMPolicyUpdateNotification(made_policy()).write(out);
    std::vector<uint8_t> bytes(record.bytes().begin(), record.bytes().end());
    bytes[7] ^= 16; // the last byte of the permissions

    StreamBuffer changed;
    changed.write(bytes.data(), bytes.size());
    FormatStream in(&changed);
    try {
        CPMPolicyUpdateNotification().read(in);
        FAIL() << "more permissions than were given";
    } catch (const ErrorCodeException& error) {
        EXPECT_EQ(error.code(), Error::DigestMismatch);
    }
}

TEST(SecurityPolicyFile, SavedPolicyComesBackAtTheNextStart)
{
    const TemporaryFolder folder;
    const std::wstring path = folder / L"new folder\\policy.pol";
    const SecurityPolicy policy = made_policy();
    ManagedParts managed;
    UserContext user({L"anna", L"office"}, managed);
    EXPECT_EQ(user.store_security_policy(policy), Error::NotConnected); // there is no file for it yet
    user.load_security_policy(path);
    EXPECT_EQ(user.security_policy()->permissions().bits(), 0u);
    ASSERT_EQ(user.store_security_policy({}), Error::Success);
    {
        const VirusScanner scanner(path);
        ASSERT_EQ(user.store_security_policy(policy), Error::Success);
    }

    UserContext later({L"anna", L"office"}, managed);
    later.load_security_policy(path);
    expect_equal(*later.security_policy(), policy);

    std::ofstream(path.c_str(), std::ios::binary) << "damaged";
    EXPECT_EQ(later.reload_security_policy(), Error::UnsupportedFormat);
    expect_equal(*later.security_policy(), policy);
    later.load_security_policy(path);
    EXPECT_EQ(later.security_policy()->permissions().bits(), 0u);
}

TEST(SecurityPolicyFile, IsRefusedWhenItWasChangedOrCutShort)
{
    const TemporaryFolder folder;
    const std::wstring path = folder / L"policy.pol";
    {
        File file;
        ASSERT_EQ(file.create(path, File::WriteOnly, true), Error::Success);
        SecurityPolicy policy;
        policy.set_permissions(Permissions(15));
        ASSERT_EQ(SecurityPolicyConfig::write_security_policy(file, policy), Error::Success);
    }
    const std::vector<char> bytes = content_of(path);
    const size_t digest_section = bytes.size() - 42;
    ASSERT_EQ(std::string(bytes.begin(), bytes.begin() + 7), std::string("\xAA\xBB\xCC\0\1\0\0", 7));
    ASSERT_EQ(bytes[digest_section + 1], 1);
    ASSERT_EQ(bytes[digest_section + 9], 32);

    const struct {
        const char* what;
        size_t changed_byte;
        size_t length;
        ErrorCode result;
    } cases[] = {
        {"untouched", bytes.size(), bytes.size(), Error::Success},
        {"signature", 0, bytes.size(), Error::UnsupportedFormat},
        {"version", 4, bytes.size(), Error::UnsupportedVersion},
        {"unknown section", 6, bytes.size(), Error::MalformedData},
        {"permissions", 22, bytes.size(), Error::DigestMismatch},
        {"digest length", digest_section + 9, bytes.size(), Error::MalformedData},
        {"digest", bytes.size() - 1, bytes.size(), Error::DigestMismatch},
        {"no version", bytes.size(), 4, Error::MalformedData},
        {"only the head", bytes.size(), 5, Error::NotEnoughData},
        {"half a policy", bytes.size(), digest_section / 2, Error::MalformedData},
        {"no digest section", bytes.size(), digest_section, Error::NotEnoughData},
        {"half a digest", bytes.size(), bytes.size() - 16, Error::MalformedData},
    };
    for (const auto& damage : cases) {
        std::vector<char> damaged = bytes;
        if (damage.changed_byte < damaged.size())
            damaged[damage.changed_byte] ^= 0x22;
        damaged.resize(damage.length);
        SecurityPolicy policy;
        EXPECT_EQ(read_bytes(path, damaged, policy), damage.result) << damage.what;
    }
}
