#include "common/results/ErrorCodeException.h"
#include "common/streams/StreamBuffer.h"
#include "crypto/certificates/CertStore.h"
#include "tests/support/MadeCertificates.h"
#include "tests/support/TemporaryFolder.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

namespace {
const CertStoreID Personal(CurrentUserStore, L"MY");

CertList content(CertStore& store)
{
    CertList list;
    for (Cert cert; store.read(cert) == CertStore::Found;)
        list.push_back(cert);
    return list;
}
}

TEST(CertStore, FindsCertificatesInThePersonalStore)
{
    PersonalStore personal;
    const Cert alpha = made_cert(L"alpha"), bravo = made_cert(L"bravo");
    personal.add(alpha);
    personal.add(bravo);
    CertStore store;
    ASSERT_EQ(store.open(Personal, false), 0);

    Cert found;
    EXPECT_EQ(store.find_by_id(alpha.get_cert_id(), found), CertStore::Found);
    EXPECT_EQ(found, alpha);
    EXPECT_EQ(store.find_by_id(made_cert(L"charlie").get_cert_id(), found), CertStore::NotFound);
    EXPECT_EQ(store.find_by_cert_info(*bravo.context()->pCertInfo, found), CertStore::Found);
    EXPECT_EQ(found, bravo);
    EXPECT_EQ(store.find_by_key_id(cert_key_identifier(alpha), found), CertStore::Found);
    EXPECT_EQ(found, alpha);
    EXPECT_EQ(store.find_by_key_id({1, 2, 3}, found), CertStore::NotFound);

    CertList list;
    EXPECT_EQ(store.find_by_serial("01020304", list), 0);
    EXPECT_EQ(store.find_by_serial("FF", list), 0);
    EXPECT_EQ(store.find_by_name(L"Alpha", list), 0);
    EXPECT_THAT(list, testing::ElementsAre(bravo, alpha));
}

TEST(CertStore, AnswersFailureWithoutAStore)
{
    CertStore store;
    Cert cert = made_cert(L"alpha");
    CertList list;
    std::vector<uint8_t> message;
    EXPECT_EQ(store.open(CertStoreID(CurrentUserStore, L"No such store"), false), -1);
    EXPECT_EQ(store.read(cert), CertStore::Failed);
    EXPECT_EQ(store.find_by_id(cert.get_cert_id(), cert), CertStore::Failed);
    EXPECT_EQ(store.find_by_serial("01", list), -1);
    EXPECT_EQ(store.add(cert), -1);
    EXPECT_EQ(store.save_pkcs7(message), -1);
    store.remove_by_id(cert.get_cert_id());
}

TEST(CertStore, StartsAgainAfterTheLastCertificate)
{
    const Cert alpha = made_cert(L"alpha"), bravo = made_cert(L"bravo");
    CertStore store;
    ASSERT_EQ(store.open(CertStoreID(MemoryStore), true), 0);
    store.add(alpha);
    store.add(bravo);
    store.add(alpha); // replaces the first
    const CertList all = content(store);
    EXPECT_EQ(all.size(), 2u);
    EXPECT_EQ(content(store), all);

    Cert first;
    store.read(first);
    store.end_enum();
    EXPECT_EQ(content(store), all);

    store.remove_by_id(alpha.get_cert_id());
    EXPECT_THAT(content(store), testing::ElementsAre(bravo));
}

TEST(CertStore, KeepsItsFilesMasked)
{
    const TemporaryFolder folder;
    const std::wstring path = folder / L"store.dat";
    CertStore store, copy;
    ASSERT_EQ(store.open(CertStoreID(MemoryStore), true), 0);
    store.add(made_cert(L"alpha"));
    store.add(made_cert(L"bravo"));
    ASSERT_EQ(store.save_to_file(path), 0);

    EXPECT_EQ(copy.open_file(path), -1) << "readable by everybody";
    EXPECT_EQ(copy.load_from_file(path), 0);
    EXPECT_THAT(content(copy), testing::UnorderedElementsAreArray(content(store)));

    ASSERT_EQ(store.save_file(path), 0);
    EXPECT_EQ(copy.open_file(path), 0);
    EXPECT_THAT(content(copy), testing::UnorderedElementsAreArray(content(store)));
    EXPECT_EQ(copy.load_from_file(path), 0) << "damaged, but there";
    Cert cert;
    EXPECT_EQ(copy.read(cert), CertStore::Failed);
    EXPECT_EQ(copy.load_from_file(folder / L"missing.dat"), -1);
}

TEST(CertStore, CarriesWholeLists)
{
    const CertList sent = {made_cert(L"alpha"), made_cert(L"bravo"), made_cert(L"curve")};
    StreamBuffer buffer;
    CertStore::save_as_pkcs7(sent, buffer);
    CertStore::save_as_pkcs7({}, buffer);
    CertList received = {made_cert(L"charlie")};
    CertStore::load_as_pkcs7(received, buffer);
    EXPECT_THAT(received, testing::UnorderedElementsAreArray(sent));
    CertStore::load_as_pkcs7(received, buffer);
    EXPECT_TRUE(received.empty());

    received = sent;
    StreamBuffer damaged({0, 0, 0, 3, 1, 2, 3});
    EXPECT_THROW(CertStore::load_as_pkcs7(received, damaged), ErrorCodeException);
    EXPECT_EQ(received, sent);
}
