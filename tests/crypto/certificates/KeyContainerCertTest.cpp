#include "common/results/ErrorCodeException.h"
#include "common/streams/StreamBuffer.h"
#include "crypto/keys/Cipher.h"
#include "crypto/keys/KeyContainerCertList.h"
#include "tests/support/Keys.h"
#include "tests/support/MadeCertificates.h"
#include "tests/support/MemoryWatch.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace {
const CertStoreID Personal(CurrentUserStore, L"MY");

bool opens(const KeyContainerCert& group)
{
    KeyMaterial key;
    const KeyMaterial expected = some_key();
    return group.decrypt(Personal, key) == Error::Success && std::equal(key.data(), key.data() + key.length(), expected.data(), expected.data() + expected.length());
}

std::vector<uint8_t> current_form(const KeyContainerCert& group)
{
    StreamBuffer buffer;
    group.write(buffer);
    return buffer.bytes();
}
}

TEST(KeyContainerCert, NeedsAllCertificatesOfTheGroup)
{
    const Cert alpha = imported_cert(L"alpha"), bravo = imported_cert(L"bravo"), charlie = imported_cert(L"charlie");
    KeyContainerCert group;
    ASSERT_EQ(group.encrypt({alpha, bravo, charlie}, some_key()), Error::Success);
    EXPECT_EQ(group.entries().size(), 3u);

    PersonalStore personal;
    personal.add(charlie);
    personal.add(alpha);
    KeyMaterial key;
    EXPECT_EQ(group.decrypt(Personal, key), Error::NothingAvailable);
    personal.add(made_cert(L"bravo"));
    EXPECT_EQ(group.decrypt(Personal, key), Error::NothingAvailable) << "without the private key";
    personal.clear();
    for (const Cert& cert : {alpha, bravo, charlie})
        personal.add(cert);
    EXPECT_TRUE(opens(group));
}

TEST(KeyContainerCert, OpensWithTheComputersStore)
{
    PersonalStore computer(CERT_SYSTEM_STORE_LOCAL_MACHINE);
    const Cert alpha = imported_cert(L"alpha");
    computer.add(alpha);
    KeyContainerCert group;
    ASSERT_EQ(group.encrypt({made_cert(L"alpha")}, some_key()), Error::Success);
    KeyMaterial key;
    EXPECT_EQ(group.decrypt(CertStoreID(LocalMachineStore, L"MY"), key), Error::Success);
}

TEST(KeyContainerCert, OpensWithACertificateThatWasRenewed)
{
    KeyContainerCert group;
    ASSERT_EQ(group.encrypt({made_cert(L"alpha")}, some_key()), Error::Success);
    PersonalStore personal;
    personal.add(imported_cert(L"renewed"));
    EXPECT_TRUE(opens(group));

    StreamBuffer old_form;
    group.write_old(old_form);
    KeyContainerCert without_identifier;
    without_identifier.read_old(old_form);
    EXPECT_FALSE(opens(without_identifier));
}

TEST(KeyContainerCert, DoesNotOpenWithASignatureKey)
{
    const Cert signer = imported_cert(L"signer", AT_SIGNATURE);
    EXPECT_TRUE(signer.has_key_spec(Cert::SignatureKey));
    EXPECT_FALSE(signer.has_key_spec(Cert::ExchangeKey));
    PersonalStore personal;
    personal.add(signer);
    KeyContainerCert group;
    ASSERT_EQ(group.encrypt({signer}, some_key()), Error::Success);
    KeyMaterial key;
    EXPECT_EQ(group.decrypt(Personal, key), Error::NothingAvailable);

    SecretBytes data(256);
    EXPECT_EQ(Cipher::create(signer)->unwrap(data), Error::NothingAvailable);
}

TEST(KeyContainerCert, NeverHoldsAKeyThatIsNotWrapped)
{
    const Cert good = made_cert(L"alpha"), bad = made_cert(L"curve");
    for (const CertList& certs : {CertList{bad}, CertList{good, bad}, CertList{bad, good}}) {
        KeyContainerCert group;
        ASSERT_EQ(group.encrypt({good}, some_key()), Error::Success);
        EXPECT_EQ(group.encrypt(certs, some_key()), Error::UnsupportedCertificate);
        EXPECT_TRUE(group.empty());
        EXPECT_TRUE(group.entries().empty());
    }

    KeyContainerCert group;
    ASSERT_EQ(group.encrypt({good}, some_key()), Error::Success);
    EXPECT_EQ(group.encrypt({}, some_key()), Error::NothingAvailable);
    EXPECT_FALSE(group.empty());
}

TEST(KeyContainerCert, LeavesNoKeyInMemory)
{
    const Cert alpha = imported_cert(L"alpha"), bravo = imported_cert(L"bravo"), curve = made_cert(L"curve");
    PersonalStore personal;
    personal.add(alpha);
    personal.add(bravo);
    const KeyMaterial key = some_key();
    for (const size_t part : {size_t{0}, key.length() - 8}) {
        const SecretWatch watch(key.data() + part, 8);
        KeyContainerCert group;
        EXPECT_EQ(group.encrypt({curve}, key), Error::UnsupportedCertificate);
        ASSERT_EQ(group.encrypt({alpha, bravo}, key), Error::Success);
        EXPECT_TRUE(opens(group));
        EXPECT_EQ(watch.times_found(), 0u);
    }
}

TEST(KeyContainerCert, DoesNotOpenWithoutAnyCertificate)
{
    KeyMaterial key;
    KeyContainerCert group;
    EXPECT_EQ(group.decrypt(Personal, key), Error::NotConnected);
    StreamBuffer stored({0, 0, 0, 0, 0, 3, 'k', 'e', 'y'});
    group.read(stored);
    EXPECT_FALSE(group.empty());
    PersonalStore personal;
    EXPECT_EQ(group.decrypt(Personal, key), Error::NothingAvailable);
    EXPECT_EQ(key.length(), 0u);
}

TEST(KeyContainerCert, KeepsItsStoredForm)
{
    KeyContainerCert group;
    ASSERT_EQ(group.encrypt({made_cert(L"alpha"), made_cert(L"bravo")}, some_key()), Error::Success);
    const std::vector<uint8_t> whole = current_form(group);
    StreamBuffer buffer(whole);
    KeyContainerCert copy;
    copy.read(buffer);
    EXPECT_EQ(current_form(copy), whole);

    for (size_t length = 0; length < whole.size(); length += 13) {
        StreamBuffer cut({whole.begin(), whole.begin() + length});
        EXPECT_THROW(copy.read(cut), ErrorCodeException) << length;
    }
}

TEST(KeyContainerCertList, OpensWithAnyCertificate)
{
    KeyContainerCertList list;
    ASSERT_EQ(list.encrypt({made_cert(L"alpha"), made_cert(L"bravo"), made_cert(L"charlie")}, some_key()), Error::Success);
    EXPECT_EQ(list.size(), 3u);
    PersonalStore personal;
    KeyMaterial key;
    EXPECT_EQ(list.decrypt(Personal, key), Error::NothingAvailable);
    for (const wchar_t* name : {L"alpha", L"bravo", L"charlie"}) {
        personal.clear();
        personal.add(imported_cert(name));
        EXPECT_EQ(list.decrypt(Personal, key), Error::Success);
        EXPECT_EQ(key.length(), 256u);
    }
    EXPECT_EQ(KeyContainerCertList().decrypt(Personal, key), Error::NothingAvailable);
}

TEST(KeyContainerCertList, LosesNoProtectionWhenOneMoreFails)
{
    const Cert alpha = made_cert(L"alpha"), bravo = made_cert(L"bravo"), curve = made_cert(L"curve");
    KeyContainerCertList list;
    EXPECT_EQ(list.add_certs({}, some_key()), Error::NothingAvailable);
    ASSERT_EQ(list.add_certs({alpha}, some_key()), Error::Success);
    EXPECT_EQ(list.add_certs({bravo, curve}, some_key()), Error::UnsupportedCertificate);
    EXPECT_EQ(list.size(), 1u);
    EXPECT_EQ(list.encrypt({alpha, curve}, some_key()), Error::UnsupportedCertificate);
    EXPECT_TRUE(list.empty());
    EXPECT_EQ(list.encrypt({}, some_key()), Error::Success);
}

TEST(KeyContainerCertList, KeepsTheGroupsThatAreNamed)
{
    const Cert alpha = made_cert(L"alpha"), bravo = made_cert(L"bravo");
    KeyContainerCertList list, kept;
    ASSERT_EQ(list.encrypt({alpha, bravo}, some_key()), Error::Success);
    list.append(KeyContainerCert()); // protects nothing

    list.filter_by_ids({bravo.get_cert_id(), made_cert(L"charlie").get_cert_id()}, kept);
    ASSERT_EQ(kept.size(), 1u);
    EXPECT_EQ(kept.groups()[0].entries()[0].id, bravo.get_cert_id());
    kept.append_groups(list);
    EXPECT_EQ(kept.size(), 3u);

    std::list<CertEntry> entries;
    cert_entry_list_copy(list, entries);
    ASSERT_EQ(entries.size(), 2u);
    EXPECT_EQ(entries.front().key_id, cert_key_identifier(alpha));

    StreamBuffer buffer;
    list.write(buffer);
    kept.read(buffer);
    EXPECT_EQ(kept.size(), 3u);
    list.filter_by_ids({}, kept);
    EXPECT_TRUE(kept.empty());
}

TEST(KeyContainerCertList, ProtectsByCertificatesOfAStore)
{
    PersonalStore personal;
    const Cert alpha = made_cert(L"alpha");
    personal.add(alpha);
    KeyContainerCertList list;
    EXPECT_EQ(list.encrypt_by_ids({{Personal, alpha.get_cert_id()}}, some_key()), Error::Success);
    EXPECT_EQ(list.size(), 1u);
    EXPECT_EQ(list.encrypt_by_ids({{Personal, made_cert(L"bravo").get_cert_id()}}, some_key()), Error::NothingAvailable);
    EXPECT_EQ(list.encrypt_by_ids({{CertStoreID(CurrentUserStore, L"No such store"), alpha.get_cert_id()}}, some_key()), Error::Failure);
}
