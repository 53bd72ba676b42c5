#include "common/results/ErrorCodeException.h"
#include "common/streams/StreamBuffer.h"
#include "crypto/certificates/CertStore.h"
#include "crypto/certificates/CryptProvider.h"
#include "tests/support/MadeCertificates.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <stdexcept>

namespace {
template <typename Exception, typename Call>
std::string message_of(Call call)
{
    try {
        call();
    } catch (const Exception& failure) {
        return failure.what();
    }
    return "nothing was raised";
}

std::vector<uint8_t> message_with(const CertList& certs)
{
    StreamBuffer buffer;
    CertStore::save_as_pkcs7(certs, buffer);
    return {buffer.bytes().begin() + 4, buffer.bytes().end()};
}
}

TEST(Cert, CopiesStandOnTheirOwn)
{
    Cert cert = made_cert(L"alpha");
    Cert copy = cert;
    const Cert& same = copy;
    copy = same;
    cert.clear();
    EXPECT_TRUE(cert.is_empty());
    EXPECT_EQ(copy.get_subject_name(), L"Alpha");
    EXPECT_EQ(copy, made_cert(L"alpha"));

    EXPECT_EQ(copy.attach(copy.context()), 0);
    EXPECT_EQ(copy.get_subject_name(), L"Alpha");
    EXPECT_EQ(copy.attach(nullptr), -1);
    EXPECT_TRUE(copy.is_empty());

    copy = made_cert(L"alpha");
    copy = cert;
    EXPECT_TRUE(copy.is_empty());
    EXPECT_EQ(message_of<std::logic_error>([&] { copy.get_subject_name(); }), "Cert: Error: Not inited (find_cert() or load())");
}

TEST(Cert, TellsWhatItsKeyIsGoodFor)
{
    const struct {
        const wchar_t* name;
        CertKeyAlgorithm algorithm;
        bool self_issued;
        bool efs;
        uint32_t usage;
    } cases[] = {
        {L"alpha", CertKeyAlgorithm::Rsa, true, true, CERT_KEY_ENCIPHERMENT_KEY_USAGE | CERT_DATA_ENCIPHERMENT_KEY_USAGE},
        {L"bravo", CertKeyAlgorithm::Rsa, true, false, Cert::NoKeyUsage},
        {L"charlie", CertKeyAlgorithm::Rsa, true, false, Cert::NoKeyUsage}, // names its own key as issuer
        {L"signer", CertKeyAlgorithm::Rsa, false, false, Cert::NoKeyUsage}, // issued by alpha
        {L"curve", CertKeyAlgorithm::Other, true, false, Cert::NoKeyUsage}, // names its own name and number
        {L"gost", CertKeyAlgorithm::GostR3410, true, false, Cert::NoKeyUsage},
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(testing::Message() << std::string(one.name, one.name + wcslen(one.name)));
        const Cert cert = made_cert(one.name);
        EXPECT_EQ(cert.key_algorithm(), one.algorithm);
        EXPECT_EQ(cert.is_self_issued(), one.self_issued);
        EXPECT_EQ(cert.has_efs_usage(), one.efs);
        EXPECT_EQ(cert.get_key_usage(), one.usage);
        EXPECT_FALSE(cert.has_private_key());
        EXPECT_FALSE(cert.has_key_spec(Cert::ExchangeKey));
        EXPECT_FALSE(cert.has_key_spec(Cert::SignatureKey));
        EXPECT_FALSE(cert.is_time_invalid());
    }
    EXPECT_EQ(made_cert(L"alpha").get_public_key_length(), 2048u);
    EXPECT_FALSE(made_cert(L"alpha").is_chain_valid()) << "nobody trusts it";
}

TEST(Cert, ShowsItsNamesInAnyLanguage)
{
    const Cert cert = made_cert(L"signer");
    EXPECT_EQ(cert.get_subject_text(), L"Signer");
    EXPECT_EQ(cert.get_issuer_name(), L"Alpha");
    EXPECT_EQ(cert.get_issuer_text(), L"DE, \"Beta, Inc.\", Alpha");
    EXPECT_TRUE(made_cert(L"bravo").has_subject_name(L"Браво"));
    EXPECT_FALSE(made_cert(L"bravo").has_subject_name(L"браво"));
}

TEST(Cert, IsFoundByItsSerialNumberAsTyped)
{
    const Cert cert = made_cert(L"alpha");
    EXPECT_EQ(cert.get_serial_text(), "0123 4567 89");
    EXPECT_EQ(cert.get_serial_hex(), "0123456789");
    EXPECT_TRUE(cert.has_serial("0123456789"));
    EXPECT_TRUE(made_cert(L"renewed").has_serial("77"));
    for (const char* other : {"", "0123 4567 89", "012345678", "123456789", "0123456788", "01234567 9"})
        EXPECT_FALSE(cert.has_serial(other)) << other;

    const Cert with_letters = made_cert(L"letters");
    EXPECT_TRUE(with_letters.has_serial("1abcdef0"));
    EXPECT_TRUE(with_letters.has_serial("1ABCDEF0"));

    const Cert too_long = made_cert(L"long_serial");
    EXPECT_EQ(too_long.get_serial().size(), 21u);
    EXPECT_EQ(too_long.get_serial_text(), "");
    EXPECT_EQ(too_long.get_serial_hex(), "");
    EXPECT_FALSE(too_long.has_serial("0102030405060708090A0B0C0D0E0F101112131415"));
}

TEST(Cert, ImportsAPfxWithItsPassword)
{
    Cert cert = made_cert(L"bravo");
    EXPECT_EQ(cert.load_pfx_file(made_path(L"missing.pfx"), L"secret"), -1);
    EXPECT_EQ(cert, made_cert(L"bravo"));
    EXPECT_EQ(cert.load_pfx_file(made_path(L"alpha.pfx"), L"wrong"), -1);
    EXPECT_TRUE(cert.is_empty());
    EXPECT_EQ(cert.load_pfx_file(made_path(L"alpha.pfx"), L"secret"), 0);
    EXPECT_TRUE(cert.has_private_key());
    EXPECT_TRUE(cert.has_key_spec(Cert::ExchangeKey));
}

TEST(Cert, DeletesOnlyItsOwnPrivateKey)
{
    Cert kept = imported_cert(L"alpha");
    Cert deleted = imported_cert(L"bravo");
    EXPECT_EQ(deleted.delete_key_container(), 0);
    CryptProvider provider;
    EXPECT_THROW(provider.acquire_for_cert(deleted), ErrorCodeException);
    EXPECT_FALSE(kept.export_public_key().empty());
    EXPECT_EQ(made_cert(L"alpha").delete_key_container(), -1);
    EXPECT_EQ(Cert().delete_key_container(), -1);
}

TEST(Cert, SaysWhyThereIsNoPrivateKey)
{
    const auto code_of = [](const Cert& cert) {
        try {
            cert.export_public_key();
        } catch (const ErrorCodeException& failure) {
            return failure.code();
        }
        return Error::Success;
    };
    EXPECT_EQ(code_of(Cert()), Error::InvalidArgument);
    EXPECT_EQ(code_of(made_cert(L"alpha")), Error::NoPrivateKey);
}

TEST(Cert, TravelsAlone)
{
    StreamBuffer buffer;
    FormatStream stream(&buffer);
    const Cert cert = made_cert(L"alpha");
    cert.write(stream);
    EXPECT_EQ(buffer.bytes()[0] << 8 | buffer.bytes()[1], int(buffer.bytes().size() - 2));
    Cert copy;
    copy.read(stream);
    EXPECT_EQ(copy, cert);

    const auto refusal = [](const std::vector<uint8_t>& message) {
        return message_of<std::runtime_error>([&] { cert_from_pkcs7(message); });
    };
    EXPECT_EQ(refusal({1, 2, 3}), "CertStore::open_pkcs7() failed");
    EXPECT_EQ(refusal(message_with({})), "CertStore::read() failed");
    EXPECT_EQ(refusal(message_with({cert, made_cert(L"bravo")})), "CertStore::read() failed: unwaited certificate");
}

TEST(Cert, IsNotSentWithACutLength)
{
    StreamBuffer buffer;
    FormatStream stream(&buffer);
    const Cert cert = made_cert(L"large");
    EXPECT_THROW(cert.write(stream), ErrorCodeException);
    EXPECT_TRUE(buffer.bytes().empty());
}

TEST(CertList, HoldsEveryCertificateOnce)
{
    const Cert alpha = made_cert(L"alpha"), bravo = made_cert(L"bravo"), charlie = made_cert(L"charlie");
    CertList list;
    EXPECT_EQ(cert_list_add_unique(list, alpha), Error::Success);
    EXPECT_EQ(cert_list_add_unique(list, made_cert(L"alpha")), Error::Busy);
    EXPECT_EQ(cert_list_add_unique(list, bravo), Error::Success);
    EXPECT_THAT(list, testing::ElementsAre(alpha, bravo));

    list = {alpha, bravo, alpha, charlie};
    cert_list_remove_by_id(list, alpha.get_cert_id());
    EXPECT_THAT(list, testing::ElementsAre(bravo, alpha, charlie));
    cert_list_remove_all_of(list, {charlie, made_cert(L"curve"), bravo});
    EXPECT_THAT(list, testing::ElementsAre(alpha));
}
