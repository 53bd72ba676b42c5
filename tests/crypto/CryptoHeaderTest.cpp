#include "common/streams/FormatStream.h"
#include "common/streams/StreamBuffer.h"
#include "crypto/header/CryptoContainerHeader.h"
#include "crypto/header/HashFilter.h"
#include "crypto/header/HeaderCopies.h"
#include "crypto/random/RandomGeneratorISAAC.h"
#include "tests/crypto/FixedGenerator.h"
#include "tests/crypto/Hex.h"
#include "tests/support/MemoryWatch.h"

#include <gtest/gtest.h>

#include <cstring>
#include <functional>

namespace {

using Bytes = std::vector<uint8_t>;
using Payload = std::function<void(FormatStream&)>;

constexpr Version v3{0, 3}, v4{0, 4};

// A certificate group in the form in which it is stored: one entry, then the wrapped key.
void write_group(FormatStream& out, uint8_t number, bool old_form, size_t key_length = 256)
{
    CertEntry entry;
    entry.id.issuer = CertBlob(Bytes(60, number));
    entry.id.serial = CertBlob(Bytes(8, number));
    entry.subject = CertBlob(Bytes(50, number));
    out.write_u16(1);
    if (old_form)
        entry.write_old(out);
    else
        entry.write(out);
    out.write_bytes(Bytes(key_length, number));
}

KeyContainerCert make_group(uint8_t number, size_t key_length = 256)
{
    StreamBuffer stored;
    FormatStream out(&stored);
    write_group(out, number, false, key_length);
    KeyContainerCert group;
    group.read(stored);
    return group;
}

CryptoHeaderInfo make_info(const Version& version)
{
    CryptoHeaderInfo info;
    info.guid = {0x00112233, 0x4455, 0x6677, {1, 2, 3, 4, 5, 6, 7, 8}};
    info.version = version;
    info.created = DateTime(1400000000, 0);
    info.description = L"Бухгалтерия";
    info.cipher_id = 0xFFFE;
    info.cipher_param = 0xFFFFFFFE;
    info.data_type = 1;
    info.data_size = 1ull << 40;
    info.transform_second = 4096;
    if (version == v4) {
        info.cipher_mode = 5;
        info.data_type = 3;
        info.data_offset = 32768;
        info.transform_first = 1ull << 33;
        info.transform_second = 1ull << 34;
    }
    KeyMaterial key;
    key.fill(0x42);
    Random::register_generator(new RandomGeneratorISAAC, Random::flag_owned);
    info.password.encrypt(L"secret", key);
    Random::release_generators();
    for (const uint8_t number : {1, 2, 3})
        info.certs.append(make_group(number));
    info.master = make_group(4);
    return info;
}

Bytes encode(const CryptoHeaderInfo& info)
{
    StreamBuffer file;
    const auto header = CryptoContainerHeader::create_for_version(info.version);
    EXPECT_EQ(header->write(info, file), Error::Success);
    return file.bytes();
}

ErrorCode decode(const Bytes& header, CryptoHeaderInfo& info, const Version& version)
{
    StreamBuffer file(header);
    return CryptoContainerHeader::create_for_version(version)->read(file, info);
}

ErrorCode decode(const Bytes& header, const Version& version)
{
    CryptoHeaderInfo info;
    return decode(header, info, version);
}

// A whole header with any sections, whether the system would write them or not.
Bytes build(const Version& version, const std::vector<std::pair<uint16_t, Payload>>& sections,
            uint64_t digest_length = 32)
{
    StreamBuffer file;
    HashFilter filter(&file);
    FormatStream out(&filter);
    out.write("OVK", 3);
    version.write(out);
    for (const auto& [id, write_payload] : sections) {
        StreamBuffer payload;
        FormatStream payload_out(&payload);
        write_payload(payload_out);
        out.write_u16(id);
        out.write_u64(payload.bytes().size());
        out.write(payload.bytes().data(), payload.bytes().size());
    }
    out.write_u16(6);
    out.write_u64(digest_length);
    uint8_t digest[Gost3411Size];
    filter.get_digest(digest, sizeof digest);
    file.write(digest, sizeof digest);
    return file.bytes();
}

std::vector<int> section_ids(const Bytes& header)
{
    std::vector<int> ids;
    StreamBuffer file(Bytes(header.begin() + 5, header.end()));
    FormatStream in(&file);
    do {
        ids.push_back(in.read_u16());
        in.read_announced(in.read_u64());
    } while (ids.back() != 6);
    return ids;
}

}

TEST(CryptoHeader, GivesTheKnownHeaderOfAnEmptyObject)
{
    CryptoHeaderInfo info;
    info.version = CryptoContainerHeader::current_version();
    info.data_type = 2;
    const Bytes header = encode(info);
    ASSERT_EQ(header.size(), 163u);
    EXPECT_EQ(to_hex(Bytes(header.end() - 32, header.end())),
              "7a28ba9248859865b358f39a6a8f5104f3a0549794156aabfaaef8896af78a3b");
    EXPECT_EQ(section_ids(header), (std::vector<int>{10, 9, 2, 1, 14, 15, 6}));
}

TEST(CryptoHeader, StoresEachValueInItsPlace)
{
    CryptoHeaderInfo info;
    info.guid = {0x00112233, 0x4455, 0x6677, {0x88, 0x99, 0xAA, 0xBB, 0xCC, 0xDD, 0xEE, 0xFF}};
    info.created = DateTime(0x0102030405, 3600);
    info.description = L"Я";
    info.cipher_id = 0x99991112;
    info.cipher_param = 0x9999999921222324;
    info.cipher_mode = 5;
    info.data_type = 3;
    info.data_offset = 0x3132333435363738;
    info.data_size = 0x4142434445464748;
    info.transform_first = 0x5152535455565758;
    info.transform_second = 0x6162636465666768;

    const std::string guid = "000a00000000000000120010" "3322110055447766" "8899aabbccddeeff";
    const std::string created = "00090000000000000008" "0000000102030405";
    const std::string description = "00020000000000000006" "00000002d0af";
    const std::string cipher = "00010000000000000006" "1112" "21222324";
    const std::string digest = "00060000000000000020";
    const struct { Version version; std::string expected; } cases[] = {
        {v4, "4f564b0004" + guid + created + description + cipher + "000e00000000000000020005"
                 + "000f00000000000000120003" "3132333435363738" "4142434445464748"
                 + "00100000000000000010" "5152535455565758" "6162636465666768" + digest},
        {v3, "4f564b0003" + cipher + description + "00070000000000000008" "4142434445464748" + created + guid
                 + "00080000000000000004" "65666768" + digest},
    };
    for (const auto& test : cases) {
        info.version = test.version;
        const Bytes header = encode(info);
        EXPECT_EQ(to_hex(Bytes(header.begin(), header.end() - 32)), test.expected);
    }
}

TEST(CryptoHeader, KeepsEverythingThatItsVersionStores)
{
    for (const Version& version : {v3, v4}) {
        SCOPED_TRACE(version.to_string());
        const CryptoHeaderInfo info = make_info(version);
        const Bytes header = encode(info);
        EXPECT_EQ(section_ids(header), version == v3
                                           ? (std::vector<int>{1, 2, 7, 9, 10, 3, 12, 12, 12, 13, 8, 6})
                                           : (std::vector<int>{10, 9, 2, 1, 14, 15, 16, 3, 12, 12, 12, 13, 6}));
        CryptoHeaderInfo read;
        ASSERT_EQ(decode(header, read, version), Error::Success);
        EXPECT_EQ(read.guid, info.guid);
        EXPECT_EQ(read.version, version);
        EXPECT_EQ(read.created, info.created);
        EXPECT_EQ(read.description, info.description);
        EXPECT_EQ(read.cipher_id, info.cipher_id);
        EXPECT_EQ(read.cipher_param, info.cipher_param);
        EXPECT_EQ(read.cipher_mode, info.cipher_mode);
        EXPECT_EQ(read.data_type, info.data_type);
        EXPECT_EQ(read.data_offset, info.data_offset);
        EXPECT_EQ(read.data_size, info.data_size);
        EXPECT_EQ(read.transform_first, info.transform_first);
        EXPECT_EQ(read.transform_second, info.transform_second);
        KeyMaterial key;
        EXPECT_EQ(read.password.decrypt(L"secret", key), Error::Success);
        ASSERT_EQ(read.certs.size(), 3u);
        EXPECT_EQ(read.certs.groups()[2].wrapped_key(), Bytes(256, 3));
        EXPECT_EQ(read.master.wrapped_key(), Bytes(256, 4));
        EXPECT_EQ(encode(read), header);
    }
}

TEST(CryptoHeader, DoesNotMixTwoObjectsInOneRecord)
{
    for (const Version& version : {v3, v4}) {
        CryptoHeaderInfo info;
        const Bytes full = encode(make_info(version));
        ASSERT_EQ(decode(full, info, version), Error::Success);
        ASSERT_EQ(decode(full, info, version), Error::Success);
        EXPECT_EQ(info.certs.size(), 3u);

        ASSERT_EQ(decode(build(version, {}), info, version), Error::Success);
        EXPECT_TRUE(info.certs.empty());
        EXPECT_TRUE(info.password.empty());
        EXPECT_TRUE(info.master.empty());
        EXPECT_EQ(info.data_type, version == v3 ? 2u : 0u);
    }
}

TEST(CryptoHeader, ReadsWhatOldVersionsWrote)
{
    const Payload group = [](FormatStream& out) { write_group(out, 7, true); };
    const Payload unit = [](FormatStream& out) { out.write_u32(5); };
    CryptoHeaderInfo info;
    ASSERT_EQ(decode(build(v3, {{4, group}, {5, group}, {8, unit}}), info, v3), Error::Success);
    ASSERT_EQ(info.certs.size(), 1u);
    EXPECT_EQ(info.certs.groups()[0].wrapped_key(), Bytes(256, 7));
    EXPECT_EQ(info.master.wrapped_key(), Bytes(256, 7));
    EXPECT_EQ(info.data_type, 1u);
    EXPECT_EQ(info.transform_second, 5u);
    EXPECT_EQ(section_ids(encode(info)), (std::vector<int>{1, 2, 7, 9, 10, 12, 13, 8, 6})) << "in today's forms";
}

TEST(CryptoHeader, RefusesWhatItsVersionDoesNotKnow)
{
    const Payload nothing = [](FormatStream&) {};
    const Payload six = [](FormatStream& out) { out.write_u16(6); };
    const Payload mode_and_more = [](FormatStream& out) { out.write_u32(0x00050000); };
    const Payload size = [](FormatStream& out) { out.write_u64(1); };
    const Payload data_of_type_4 = [](FormatStream& out) {
        out.write_u16(4);
        out.write_u64(0);
        out.write_u64(0);
    };
    Bytes other_magic = build(v4, {});
    other_magic[2] = 'X';
    const struct { const char* what; Bytes header; Version reader; ErrorCode expected; } cases[] = {
        {"longer section", build(v4, {{14, mode_and_more}}), v4, Error::Success},
        {"unused section", build(v4, {{11, nothing}}), v4, Error::UnsupportedFormat},
        {"later section", build(v4, {{17, nothing}}), v4, Error::UnsupportedFormat},
        {"section of the old version", build(v4, {{7, size}}), v4, Error::UnsupportedFormat},
        {"section of the new version", build(v3, {{14, mode_and_more}}), v3, Error::UnsupportedFormat},
        {"new header, old reader", build(v4, {}), v3, Error::UnsupportedVersion},
        {"old header, new reader", build(v3, {}), v4, Error::UnsupportedVersion},
        {"magic", other_magic, v4, Error::UnsupportedFormat},
        {"no header", {}, v4, Error::UnsupportedFormat},
        {"cipher mode", build(v4, {{14, six}}), v4, Error::MalformedData},
        {"data type", build(v4, {{15, data_of_type_4}}), v4, Error::MalformedData},
        {"short section", build(v4, {{10, six}}), v4, Error::MalformedData},
        {"digest length", build(v4, {}, 31), v4, Error::MalformedData},
    };
    for (const auto& test : cases)
        EXPECT_EQ(decode(test.header, test.reader), test.expected) << test.what;

    StreamBuffer file(build(v3, {}));
    Version version;
    EXPECT_EQ(CryptoContainerHeader::check_magic(file, version), Error::Success);
    EXPECT_EQ(version, v3);
    EXPECT_EQ(CryptoContainerHeader::create_for_version({0, 5}), nullptr);
}

TEST(CryptoHeader, IsNeverLongerThanItsArea)
{
    CryptoHeaderInfo info;
    info.version = v4;
    info.description.assign(CryptoContainerHeader::AreaSize - 163, L'x');
    EXPECT_EQ(encode(info).size(), CryptoContainerHeader::AreaSize);

    info.description += L'x';
    StreamBuffer volume;
    EXPECT_EQ(CryptoContainerHeader::create()->write(info, volume), Error::NoSpace);
    info.description.clear();
    for (int i = 0; i < 60; ++i)
        info.certs.append(make_group(uint8_t(i), 512));
    EXPECT_EQ(CryptoContainerHeader::create()->write(info, volume), Error::TooManyCertificates);
    EXPECT_TRUE(volume.bytes().empty()) << "the old header must stay whole";
}

namespace {

// A drive that loses its power: the block that it was writing is lost, and what should have come later never arrives.
class FailingArea {
public:
    std::vector<uint8_t> bytes = std::vector<uint8_t>(CryptoContainerHeader::AreaSize);
    size_t sectors_left = SIZE_MAX;
    size_t first_block = 0; // the area may begin in the middle of one

    HeaderAreaAccess access()
    {
        return [this](size_t offset, const std::function<ErrorCode(IOStream&)>& work) {
            StreamBuffer stream({bytes.begin() + offset, bytes.end()});
            const std::vector<uint8_t> before = stream.bytes();
            const ErrorCode result = work(stream);
            const std::vector<uint8_t> written(stream.bytes().begin() + before.size(), stream.bytes().end());
            return result == Error::Success ? write(offset, written) : result;
        };
    }

private:
    ErrorCode write(size_t offset, const std::vector<uint8_t>& data)
    {
        for (size_t done = 0; done < data.size(); done += 512, --sectors_left) {
            if (sectors_left == 0) {
                const size_t block = (offset + done + first_block) / 4096 * 4096;
                const size_t start = std::max(block, first_block) - first_block;
                std::fill(bytes.begin() + start, bytes.begin() + std::min(block + 4096 - first_block, bytes.size()), 0xFF);
                return Error::InputOutput;
            }
            std::copy_n(data.begin() + done, std::min<size_t>(512, data.size() - done), bytes.begin() + offset + done);
        }
        return Error::Success;
    }
};

std::wstring stored_description(FailingArea& area)
{
    CryptoHeaderInfo found;
    return read_stored_header(area.access(), found) == Error::Success ? found.description : L"nothing";
}

}

TEST(CryptoHeader, SurvivesAPowerCutWhileItIsChanged)
{
    Random::register_generator(new RandomGeneratorISAAC, Random::flag_owned);
    CryptoHeaderInfo info;
    info.version = v4;
    info.description.assign(6000, L'o');
    FailingArea old;
    StreamBuffer encoded; // as older versions have left it: without a copy
    ASSERT_EQ(CryptoContainerHeader::create()->write(info, encoded), Error::Success);
    std::ranges::copy(encoded.bytes(), old.bytes.begin());
    const std::wstring old_description = std::exchange(info.description, L"new");
    for (const size_t first_block : {0, 512, 2048})
        for (size_t sectors = 0; sectors < CryptoContainerHeader::AreaSize / 512; ++sectors) {
            FailingArea area = old;
            area.first_block = first_block;
            area.sectors_left = sectors;
            EXPECT_EQ(write_stored_header(area.access(), area.access(), info), Error::InputOutput);
            const std::wstring found = stored_description(area);
            EXPECT_TRUE(found == old_description || found == L"new") << sectors;
            area.sectors_left = SIZE_MAX;
            EXPECT_EQ(write_stored_header(area.access(), area.access(), info), Error::Success);
            EXPECT_EQ(stored_description(area), L"new");
        }
    Random::release_generators();
}

TEST(CryptoHeader, SurvivesAPowerCutWhileItIsPutRightAfterAnother)
{
    Random::register_generator(new RandomGeneratorISAAC, Random::flag_owned);
    constexpr size_t AreaSectors = CryptoContainerHeader::AreaSize / 512;
    // Of different lengths, so that neither the headers nor their copies lie at the same place.
    const std::vector<std::wstring> descriptions = {std::wstring(9000, L'a'), L"b", std::wstring(5000, L'c')};
    CryptoHeaderInfo info;
    info.version = v4;
    info.description = descriptions[0];
    FailingArea old;
    ASSERT_EQ(write_stored_header(old.access(), old.access(), info), Error::Success);
    for (size_t first = 0; first < AreaSectors; ++first) {
        FailingArea torn = old;
        torn.sectors_left = first;
        info.description = descriptions[1];
        EXPECT_EQ(write_stored_header(torn.access(), torn.access(), info), Error::InputOutput);
        info.description = descriptions[2];
        for (size_t second = 0; second < AreaSectors; ++second) {
            FailingArea area = torn;
            area.sectors_left = second;
            EXPECT_EQ(write_stored_header(area.access(), area.access(), info), Error::InputOutput);
            ASSERT_TRUE(std::count(descriptions.begin(), descriptions.end(), stored_description(area))) << first << ' ' << second;
        }
    }
    Random::release_generators();
}

TEST(CryptoHeader, SurvivesAPowerCutHoweverManyCertificatesItHas)
{
    Random::register_generator(new RandomGeneratorISAAC, Random::flag_owned);
    KeyMaterial key;
    key.generate();
    CryptoHeaderInfo info;
    info.version = v4;
    ASSERT_EQ(info.password.encrypt(L"password", key), Error::Success);
    const auto with_certificates = [&](int count) {
        CryptoHeaderInfo header = info;
        for (int i = 0; i < count; ++i) {
            StreamBuffer bytes;
            FormatStream out(&bytes);
            out.write_u16(0);
            out.write_bytes(std::vector<uint8_t>(900));
            KeyContainerCert group;
            group.read(bytes);
            header.certs.append(std::move(group));
        }
        return header;
    };
    for (const auto& [before, after] : {std::pair{2, 13}, {13, 24}, {24, 25}, {25, 2}, {24, 12}}) {
        FailingArea old;
        old.first_block = 512;
        ASSERT_EQ(write_stored_header(old.access(), old.access(), with_certificates(before)), Error::Success);
        for (size_t sectors = 0; sectors < CryptoContainerHeader::AreaSize / 512; ++sectors) {
            FailingArea area = old;
            area.sectors_left = sectors;
            EXPECT_EQ(write_stored_header(area.access(), area.access(), with_certificates(after)), Error::InputOutput);
            CryptoHeaderInfo found;
            ASSERT_EQ(read_stored_header(area.access(), found), Error::Success) << before << ' ' << after << ' ' << sectors;
            ASSERT_FALSE(found.password.empty());
        }
    }
    Random::release_generators();
}

TEST(CryptoHeader, FillsItsWholeAreaAndKeepsItsVersion)
{
    Random::register_generator(new RandomGeneratorISAAC, Random::flag_owned);
    for (const Version& version : {v3, v4}) {
        CryptoHeaderInfo info;
        info.version = version;
        for (const size_t length : {7, 8000, 15000}) { // the last one leaves no room for a copy
            info.description.assign(length, L'x');
            FailingArea area;
            EXPECT_EQ(write_stored_header(area.access(), area.access(), info), Error::Success);
            EXPECT_NE(std::vector<uint8_t>(area.bytes.end() - 16, area.bytes.end()), std::vector<uint8_t>(16));
            StreamBuffer plain(area.bytes);
            CryptoHeaderInfo found;
            EXPECT_EQ(read_container_header(plain, found), Error::Success) << "for readers that know nothing of copies";
            EXPECT_EQ(found.version, version);
            EXPECT_EQ(found.description, info.description);
        }
    }
    CryptoHeaderInfo later;
    later.version = {0, 5};
    FailingArea area;
    EXPECT_EQ(write_stored_header(area.access(), area.access(), later), Error::UnsupportedVersion);
    EXPECT_EQ(area.bytes, FailingArea().bytes);
    Random::release_generators();
}

TEST(CryptoHeader, IsErasedWithoutTheFilesThatLieInItsAreaByNow)
{
    CryptoHeaderInfo own = make_info(v4), file = own;
    Random::register_generator(new RandomGeneratorISAAC, Random::flag_owned);
    file.guid.generate();
    const Bytes container = encode(file); // one of the files
    constexpr size_t Place = 8192;
    FailingArea area;
    ASSERT_EQ(write_stored_header(area.access(), area.access(), own), Error::Success);
    std::ranges::copy(container, area.bytes.begin() + Place);
    const Bytes before = area.bytes;
    ASSERT_EQ(erase_headers_among_files(area.access(), area.access()), Error::Success);
    EXPECT_EQ(stored_description(area), L"nothing") << "nor is there a copy";
    EXPECT_TRUE(std::equal(area.bytes.begin() + 4096, area.bytes.begin() + Place + container.size(), before.begin() + 4096));
    Random::release_generators();
}

TEST(CryptoHeader, IsNotReplacedByOneThatCannotBeRead)
{
    for (uint32_t CryptoHeaderInfo::*value : {&CryptoHeaderInfo::cipher_mode, &CryptoHeaderInfo::data_type}) {
        CryptoHeaderInfo info;
        info.version = v4;
        info.*value = 6;
        StreamBuffer volume;
        EXPECT_EQ(CryptoContainerHeader::create()->write(info, volume), Error::MalformedData);
        EXPECT_TRUE(volume.bytes().empty());
    }
}

TEST(CryptoHeader, ReportsThatTheDiskFailed)
{
    class BrokenDisk final : public IOStream {
    public:
        ErrorCode write(const void*, uint64_t) override { return ++writes == 1 ? Error::Success : Error::Failure; }
        ErrorCode read(void*, uint64_t, uint64_t&) override { return Error::InputOutput; }
        ErrorCode flush() override { return Error::WriteProtected; }
        int writes = 0;
    } disk;
    CryptoHeaderInfo info = make_info(v4);
    EXPECT_EQ(CryptoContainerHeader::create()->write(info, disk), Error::WriteProtected);
    EXPECT_EQ(disk.writes, 1) << "written in one piece";
    EXPECT_EQ(CryptoContainerHeader::create()->read(disk, info), Error::InputOutput);
}

TEST(CryptoHeader, RefusesEveryAlteredByteAndEveryCut)
{
    for (const Version& version : {v3, v4}) {
        const Bytes good = encode(make_info(version));
        for (size_t i = 0; i < good.size(); ++i) {
            Bytes altered = good;
            altered[i] ^= 1 << i % 8;
            EXPECT_NE(decode(altered, version), Error::Success) << "byte " << i;
            EXPECT_NE(decode(Bytes(good.begin(), good.begin() + i), version), Error::Success) << "cut at " << i;
        }
    }
}

TEST(CryptoHeader, DoesNotTakeTheEncryptedDataForASection)
{
    // A container: the header's first section claims all the gigabytes that follow.
    class Container final : public IOStream {
    public:
        ErrorCode write(const void*, uint64_t) override { return Error::AccessDenied; }
        ErrorCode read(void* buffer, uint64_t size, uint64_t& count) override
        {
            start.read(buffer, size, count);
            if (count == 0 && taken < 1 << 30)
                std::memset(buffer, 0, count = size);
            taken += count;
            return Error::Success;
        }
        StreamBuffer start{from_hex("4f564b0004000a00000000ffffffff")};
        uint64_t taken = 0;
    } container;
    CryptoHeaderInfo info;
    EXPECT_EQ(CryptoContainerHeader::create()->read(container, info), Error::MalformedData);
    EXPECT_LT(container.taken, 2u * 1024 * 1024);
}

TEST(CryptoHeader, SurvivesThousandsOfDamagedHeaders)
{
    RandomGeneratorISAAC generator{RandomGeneratorISAAC::Seed{}};
    const auto below = [&](size_t bound) {
        uint32_t number;
        generator.fill(&number, sizeof number);
        return number % bound;
    };
    for (const Version& version : {v3, v4}) {
        const Bytes good = encode(make_info(version));
        for (int round = 0; round < 3000; ++round) {
            Bytes damaged = good;
            for (size_t damages = 1 + below(4); damages > 0; --damages) {
                const size_t start = 5 + below(damaged.size() - 5), size = 1 + below(8);
                const auto first = damaged.begin() + start, last = first + std::min(size, damaged.size() - start);
                switch (below(4)) {
                case 0: std::fill(first, last, 0xFF); break; // huge lengths
                case 1: std::fill(first, last, 0); break;
                case 2: damaged.erase(first, last); break;
                default: damaged.insert(first, size, static_cast<uint8_t>(below(256))); break;
                }
            }
            largest_allocation = 0;
            const ErrorCode result = decode(damaged, version);
            // What follows the digest is not part of the header.
            const bool intact = damaged.size() >= good.size() && std::equal(good.begin(), good.end(), damaged.begin());
            EXPECT_EQ(result == Error::Success, intact) << "round " << round;
            ASSERT_LE(largest_allocation, 256u * 1024) << "round " << round;
        }
    }
}
