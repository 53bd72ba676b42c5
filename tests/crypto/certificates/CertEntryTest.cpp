#include "common/results/ErrorCodeException.h"
#include "crypto/certificates/CertName.h"
#include "tests/support/MadeCertificates.h"
#include "tests/support/StoredForm.h"

#include <gtest/gtest.h>

namespace {
CertBlob blob(std::vector<uint8_t> bytes)
{
    return CertBlob(std::move(bytes));
}

CertEntry small_entry()
{
    CertEntry entry;
    entry.id.issuer = blob({0x30, 0x00});
    entry.id.serial = blob({5, 4, 3, 2, 1});
    entry.subject = blob({0x31});
    entry.valid_from = {0x01020304, 0x05060708};
    entry.valid_to = {9, 10};
    return entry;
}

const std::vector<uint8_t> SmallEntryOldForm = {
    0, 0, 0, 2, 0x30, 0x00,       // issuer
    0, 0, 0, 5, 5, 4, 3, 2, 1,    // serial
    0, 0, 0, 1, 0x31,             // subject
    1, 2, 3, 4, 5, 6, 7, 8,       // valid from
    0, 0, 0, 9, 0, 0, 0, 10,      // valid to
};

}

TEST(CertEntry, KeepsBothStoredFormsByteForByte)
{
    CertEntry entry = small_entry();
    StreamBuffer old_form;
    FormatStream stream(&old_form);
    entry.write_old(stream);
    EXPECT_EQ(old_form.bytes(), SmallEntryOldForm);

    std::vector<uint8_t> expected = SmallEntryOldForm;
    expected.push_back(0);
    EXPECT_EQ(stored_form(entry), expected);

    entry.key_id = {0xAA, 0xBB};
    EXPECT_EQ(stored_form(entry), expected) << "an identifier without a type";

    entry.key_id_type = KeyIdType::Extension;
    expected.back() = 1;
    expected.insert(expected.end(), {0, 0, 0, 2, 0xAA, 0xBB});
    EXPECT_EQ(stored_form(entry), expected);
    EXPECT_EQ(stored_form(from_stored_form<CertEntry>(expected)), expected);
}

TEST(CertEntry, RefusesWhatIsCutShort)
{
    CertEntry entry = small_entry();
    entry.key_id_type = KeyIdType::Computed;
    entry.key_id = {1, 2, 3};
    const std::vector<uint8_t> whole = stored_form(entry);
    for (size_t length = 0; length < whole.size(); ++length)
        EXPECT_THROW(from_stored_form<CertEntry>({whole.begin(), whole.begin() + length}), ErrorCodeException) << length;
}

TEST(CertEntry, RefusesUnknownKindsOfKeyIdentifiers)
{
    std::vector<uint8_t> bytes = SmallEntryOldForm;
    bytes.push_back(3);
    try {
        from_stored_form<CertEntry>(bytes);
        FAIL() << "was read";
    } catch (const ErrorCodeException& failure) {
        EXPECT_EQ(failure.code(), Error::MalformedData);
        EXPECT_STREQ(failure.what(), "Error: wrong KeyIdType value");
    }
}

TEST(CertEntry, OldFormLeavesTheKeyIdentifier)
{
    CertEntry entry;
    entry.key_id = {7};
    entry.key_id_type = KeyIdType::Extension;
    StreamBuffer buffer(SmallEntryOldForm);
    FormatStream stream(&buffer);
    entry.read_old(stream);
    EXPECT_EQ(entry.id, small_entry().id);
    EXPECT_EQ(entry.key_id, std::vector<uint8_t>{7});
    EXPECT_EQ(entry.key_id_type, KeyIdType::Extension);
}

TEST(CertEntry, TakesTheKeyIdentifierOfACertificate)
{
    CertEntry entry;
    entry.assign_from_cert(made_cert(L"alpha"));
    EXPECT_EQ(entry.key_id_type, KeyIdType::Extension);
    EXPECT_EQ(entry.key_id.size(), 20u);
    EXPECT_EQ(entry.subject_cn(), L"Alpha");

    const Cert without_extension = made_cert(L"bravo");
    uint8_t computed[] = {1, 2, 3, 4}; // as Windows derives it from the key
    CRYPT_DATA_BLOB property{sizeof computed, computed};
    CertSetCertificateContextProperty(without_extension.context(), CERT_KEY_IDENTIFIER_PROP_ID, 0, &property);
    entry.assign_from_cert(without_extension);
    EXPECT_EQ(entry.key_id_type, KeyIdType::Computed);
    EXPECT_EQ(entry.key_id, std::vector<uint8_t>({1, 2, 3, 4}));
}

TEST(CertID, DiffersByATrailingZeroOfTheSerialNumber)
{
    CertID first, second;
    first.serial = blob({1, 2});
    second.serial = blob({1, 2, 0});
    EXPECT_FALSE(first == second);
    second.serial = first.serial;
    EXPECT_EQ(first, second);
}

TEST(CertID, DescribesTheIssuerAndTheSerialNumber)
{
    EXPECT_EQ(made_cert(L"alpha").get_cert_id().description(), L"CA: DE, \"Beta, Inc.\", Alpha\nSN: 0123 4567 89");
    EXPECT_EQ(CertID().description(), L"CA: \nSN: ");
    EXPECT_EQ(made_cert(L"bravo").get_cert_id().issuer_cn(), L"Браво");
}

TEST(CertName, TakesTheLastCommonName)
{
    const std::pair<const wchar_t*, const wchar_t*> cases[] = {
        {L"CN=Alpha; O=Beta; CN=Gamma", L"Gamma"},
        {L"O=Beta; CN=Alpha; C=DE", L"Alpha"},
        {L"O=Beta", L""},
        {L"CN=Petrov, Ivan; O=Beta", L"Petrov, Ivan"},
        {L"CN=Alpha; O=Beta, CN=Gamma", L"Alpha"},
    };
    for (const auto& [text, name] : cases) {
        BYTE encoded[256];
        DWORD size = sizeof encoded;
        ASSERT_TRUE(CertStrToNameW(X509_ASN_ENCODING, text, CERT_X500_NAME_STR | CERT_NAME_STR_SEMICOLON_FLAG, nullptr, encoded, &size, nullptr)) << text;
        EXPECT_EQ(cert_common_name({size, encoded}), name);
    }
    EXPECT_EQ(cert_common_name({}), L"");
}
