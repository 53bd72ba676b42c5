#include "common/streams/StreamBuffer.h"
#include "service/objects/backends/CryptoContainerBackend.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <algorithm>

namespace {
using Bytes = std::vector<uint8_t>;

KeyContainerCert group_with(const Bytes& wrapped_key)
{
    StreamBuffer stored;
    FormatStream stream(&stored);
    stream.write_u16(1);
    CertEntry().write(stream);
    stream.write_bytes(wrapped_key);
    KeyContainerCert group;
    group.read(stored);
    return group;
}

bool file_holds(const std::wstring& path, const Bytes& wanted)
{
    File file(path, File::ReadOnly);
    Bytes content(file.size());
    EXPECT_EQ(read_full(file, content.data(), content.size()), Error::Success);
    return std::search(content.begin(), content.end(), wanted.begin(), wanted.end()) != content.end();
}
}

TEST(CryptoContainerBackend, ForgetsAProtectionThatWasTakenAway)
{
    const TemporaryFolder folder;
    const std::wstring path = folder / L"box.ovk";
    const Bytes kept(256, 0x11), taken(256, 0x22);
    CryptoContainerBackend backend;
    CryptoHeaderInfo header;
    header.version = backend.header_version();
    header.data_size = 512;
    header.certs.append(group_with(kept));
    header.certs.append(group_with(taken));
    TaskProgress progress;
    ASSERT_EQ(backend.create(path, CreationMethod::NewRandomVolume, header, progress), Error::Success);
    EXPECT_TRUE(file_holds(path, taken));

    header.certs.clear();
    header.certs.append(group_with(kept));
    ASSERT_EQ(backend.write_header(path, header), Error::Success);
    EXPECT_TRUE(file_holds(path, kept));
    EXPECT_FALSE(file_holds(path, Bytes(64, 0x22))) << "whoever had this access could take it back";
    EXPECT_EQ(backend.read_header(path, header), Error::Success);
}
