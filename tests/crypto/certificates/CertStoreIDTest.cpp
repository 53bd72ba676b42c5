#include "crypto/certificates/CertStoreID.h"
#include "tests/support/StoredForm.h"

#include <gtest/gtest.h>

#include <stdexcept>
#include <windows.h>

#include <wincrypt.h>

TEST(CertStoreID, KeepsLocationsByteForByte)
{
    const struct {
        CertStoreID id;
        std::vector<uint8_t> bytes;
    } cases[] = {
        {CertStoreID(), {0, 0, 0, 10, 0, 1, 0, 0, 0, 0, 0, 0}},
        {CertStoreID(7, L"MY"), {0, 0, 0, 10, 0, 1, 0, 0, 0, 0, 0, 2, 'M', 'Y'}},
        {CertStoreID(LocalMachineStore, "MY"), {0, 0, 0, 10, 0, 2, 0, 0, 0, 0, 0, 2, 'M', 'Y'}},
        {CertStoreID(MemoryStore, L"ignored"), {0, 0, 0, 2, 0, 0, 0, 0, 0, 0, 0, 0}},
        {CertStoreID(CurrentUserStore, L"Я"), {0, 0, 0, 10, 0, 1, 0, 0, 0, 0, 0, 2, 0xD0, 0xAF}},
    };
    for (const auto& one : cases) {
        EXPECT_EQ(stored_form(one.id), one.bytes);
        EXPECT_EQ(from_stored_form<CertStoreID>(one.bytes), one.id);
    }
}

TEST(CertStoreID, NamesWhatOpensTheStore)
{
    EXPECT_STREQ(CertStoreID(LocalMachineStore, L"MY").store_para(), L"MY");
    EXPECT_EQ(CertStoreID(MemoryStore).store_para(), nullptr);

    const CertStoreID directory(LdapStore, L"host/cn=Паша");
    EXPECT_STREQ(directory.store_para(), L"ldap://host/cn=Паша?userCertificate");
    EXPECT_THROW(directory.localized_name(), std::logic_error);

    const CertStoreID unknown = from_stored_form<CertStoreID>({0, 0, 0, 8, 0, 0, 0, 0, 0, 0, 0, 0});
    EXPECT_THROW(unknown.store_para(), std::logic_error);
}

TEST(CertStoreID, AsksForAnExistingStoreOnlyWhereThereCanBeOne)
{
    EXPECT_TRUE(CertStoreID(CurrentUserStore, L"MY").open_flags(true) & CERT_STORE_OPEN_EXISTING_FLAG);
    EXPECT_FALSE(CertStoreID(MemoryStore).open_flags(true) & CERT_STORE_OPEN_EXISTING_FLAG);
}

TEST(CertStoreID, CutsLongNamesAlsoWhenTheyAreRead)
{
    const std::wstring name(1500, L'x');
    EXPECT_EQ(CertStoreID(CurrentUserStore, name).name().size(), 1023u);

    std::vector<uint8_t> bytes = {0, 0, 0, 10, 0, 1, 0, 0, 0, 0, 0x05, 0xDC};
    bytes.resize(bytes.size() + 1500, 'x');
    EXPECT_EQ(from_stored_form<CertStoreID>(bytes).name().size(), 1023u);
}
