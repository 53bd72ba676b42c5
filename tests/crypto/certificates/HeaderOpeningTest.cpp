#include "common/streams/File.h"
#include "common/streams/StreamBuffer.h"
#include "crypto/header/CryptoContainerHeader.h"
#include "crypto/header/HashFilter.h"
#include "crypto/header/SectionStream.h"
#include "tests/support/Keys.h"
#include "tests/support/MadeCertificates.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace {
const CertStoreID Personal(CurrentUserStore, L"MY");

template <typename Protection>
ErrorCode open(const Protection& protection)
{
    KeyMaterial key;
    const KeyMaterial expected = some_key();
    const ErrorCode result = protection.decrypt(Personal, key);
    const bool same = std::equal(key.data(), key.data() + key.length(), expected.data(), expected.data() + expected.length());
    EXPECT_EQ(same, result == Error::Success);
    return result;
}

// The way of every object's header: into the file, and back by what its first bytes say.
CryptoHeaderInfo stored_and_read(const CryptoHeaderInfo& info, const std::wstring& path)
{
    File file;
    EXPECT_EQ(file.create(path, File::ReadWrite, true), Error::Success);
    EXPECT_EQ(CryptoContainerHeader::create_for_version(info.version)->write(info, file), Error::Success);
    EXPECT_EQ(file.close(), Error::Success);

    CryptoHeaderInfo read;
    Version version;
    EXPECT_EQ(file.open(path, File::ReadOnly), Error::Success);
    EXPECT_EQ(CryptoContainerHeader::check_magic(file, version), Error::Success);
    EXPECT_EQ(file.seek(0), Error::Success);
    EXPECT_EQ(CryptoContainerHeader::create_for_version(version)->read(file, read), Error::Success);
    return read;
}

// A header of version 0.3 as it was written before certificates were named by their keys too.
std::vector<uint8_t> old_header(const KeyContainerCert& group, const KeyContainerCert& master)
{
    StreamBuffer file;
    HashFilter filter(&file);
    filter.write("OVK\0\3", 5);
    SectionStream sections(&filter, 1024);
    sections.set_id(4);
    group.write_old(sections);
    sections.write_section();
    sections.set_id(5);
    master.write_old(sections);
    sections.write_section();
    filter.write("\0\6\0\0\0\0\0\0\0\x20", 10);
    uint8_t digest[Gost3411Size];
    filter.get_digest(digest, sizeof digest);
    file.write(digest, sizeof digest);
    return file.bytes();
}
}

TEST(CryptoHeader, OpensWithItsCertificatesAfterItWasStored)
{
    const Cert alpha = imported_cert(L"alpha"), bravo = imported_cert(L"bravo"), charlie = imported_cert(L"charlie");
    const TemporaryFolder folder;
    for (const Version& version : {Version{0, 3}, Version{0, 4}}) {
        SCOPED_TRACE(version.to_string());
        CryptoHeaderInfo info;
        info.version = version;
        ASSERT_EQ(info.certs.encrypt({alpha, bravo}, some_key()), Error::Success);
        ASSERT_EQ(info.master.encrypt({bravo, charlie}, some_key()), Error::Success);
        info = stored_and_read(info, folder / L"object.ovk");

        PersonalStore personal;
        EXPECT_EQ(open(info.certs), Error::NothingAvailable);
        personal.add(charlie);
        EXPECT_EQ(open(info.certs), Error::NothingAvailable);
        EXPECT_EQ(open(info.master), Error::NothingAvailable) << "one administrator of two";
        personal.add(bravo);
        EXPECT_EQ(open(info.certs), Error::Success);
        EXPECT_EQ(open(info.master), Error::Success);

        // Bravo loses the access that alpha keeps.
        KeyContainerCertList kept;
        info.certs.filter_by_ids({alpha.get_cert_id()}, kept);
        info.certs = kept;
        info = stored_and_read(info, folder / L"object.ovk");
        EXPECT_EQ(open(info.certs), Error::NothingAvailable);
        personal.add(alpha);
        EXPECT_EQ(open(info.certs), Error::Success);
    }
}

TEST(CryptoHeader, OpensWithTheCertificatesOfOldHeaders)
{
    const Cert alpha = imported_cert(L"alpha"), bravo = imported_cert(L"bravo");
    KeyContainerCert group, master;
    ASSERT_EQ(group.encrypt({alpha}, some_key()), Error::Success);
    ASSERT_EQ(master.encrypt({alpha, bravo}, some_key()), Error::Success);

    StreamBuffer file(old_header(group, master));
    CryptoHeaderInfo info;
    ASSERT_EQ(CryptoContainerHeader::create_for_version({0, 3})->read(file, info), Error::Success);
    PersonalStore personal;
    personal.add(alpha);
    personal.add(bravo);
    EXPECT_EQ(open(info.certs), Error::Success);
    EXPECT_EQ(open(info.master), Error::Success);

    const TemporaryFolder folder;
    info = stored_and_read(info, folder / L"object.ovk");
    EXPECT_EQ(open(info.certs), Error::Success);
    EXPECT_EQ(open(info.master), Error::Success);
}
