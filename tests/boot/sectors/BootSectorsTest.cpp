#include "boot/SystemPartition.h"
#include "common/streams/File.h"
#include "common/system/WindowsVersion.h"
#include "service/objects/backends/BootSectors.h"
#include "tests/boot/MemoryDrive.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

namespace {

constexpr uint64_t PartitionOffset = 64 * SectorSize;

class BootSectorsTest : public testing::Test {
protected:
    void SetUp() override
    {
        for (size_t i = 0; i < before.size(); ++i)
            before[i] = uint8_t(i % 251);
        std::fill_n(&before[BootRecord::PartitionTable], 64, 0);
        before[BootRecord::PartitionTable] = 0x80;
        before[BootRecord::PartitionTable + 4] = 7;
        before[BootRecord::PartitionTable + 8] = PartitionOffset / SectorSize;
        before[PartitionOffset + 510] = 0x55;
        before[PartitionOffset + 511] = 0xAA;
        drive.bytes = before;
        header.version = {0, 4};
        header.guid.generate();
        header.cipher_id = 1;
        header.data_type = 1;
        KeyMaterial key;
        key.generate();
        ASSERT_EQ(header.password.encrypt(L"password", key), Error::Success);
    }

    ErrorCode install() { return sectors.install(header, PartitionOffset, backup); }
    template <class T> T at(uint32_t offset) const
    {
        T value;
        std::memcpy(&value, &drive.bytes[offset], sizeof value);
        return value;
    }
    bool is_unchanged(uint32_t first, uint32_t end) const
    {
        return std::equal(before.begin() + first, before.begin() + end, drive.bytes.begin() + first);
    }

    std::vector<uint8_t> before = std::vector<uint8_t>(70 * SectorSize);
    MemoryDrive drive{{}};
    BootSectors sectors{drive};
    CryptoHeaderInfo header;
    TemporaryFolder folder;
    const std::wstring backup = folder / L"mbr_backup.bin";
};

}

TEST_F(BootSectorsTest, PutsEverythingInItsPlaceAndTakesItAway)
{
    for (const uint32_t cipher : {1, 2, 3}) {
        header.cipher_id = cipher;
        ASSERT_EQ(install(), Error::Success);
        EXPECT_EQ(at<uint16_t>(430), os_version_class());
        EXPECT_EQ(at<uint64_t>(432), PartitionOffset);
        EXPECT_TRUE(is_unchanged(440, 512));
        EXPECT_TRUE(is_unchanged(11 * SectorSize, 12 * SectorSize)) << "behind the loader";
        EXPECT_EQ(at<uint16_t>(12 * SectorSize), 0x8B1F) << "packed as gzip does it";
        EXPECT_EQ(std::vector<uint8_t>(&drive.bytes[58 * SectorSize], &drive.bytes[59 * SectorSize]),
                  std::vector<uint8_t>(SectorSize));
        EXPECT_TRUE(is_unchanged(63 * SectorSize, before.size()));
        CryptoHeaderInfo found;
        ASSERT_EQ(sectors.read_header(found), Error::Success);
        EXPECT_EQ(found.guid, header.guid);
        EXPECT_EQ(found.data_offset, 0u);
        ASSERT_EQ(sectors.restore(backup), Error::Success);
        EXPECT_EQ(drive.bytes, before);
    }
}

TEST_F(BootSectorsTest, KeepsThePartitionTableOfToday)
{
    ASSERT_EQ(install(), Error::Success);
    for (uint32_t i = BootRecord::DiskSignature; i < 510; ++i)
        before[i] = drive.bytes[i] = 0x77;
    ASSERT_EQ(sectors.restore(backup), Error::Success);
    EXPECT_EQ(drive.bytes, before);
}

TEST_F(BootSectorsTest, WritesNothingThatIsNotWhole)
{
    header.cipher_id = 4;
    EXPECT_EQ(install(), Error::InvalidArgument);
    header.cipher_id = 2;
    header.description = std::wstring(1800, L'x');
    EXPECT_EQ(install(), Error::NoSpace);
    header.description.clear();
    EXPECT_NE(sectors.install(header, PartitionOffset, folder / L"missing\\backup"), Error::Success);
    EXPECT_EQ(drive.bytes, before);

}

TEST_F(BootSectorsTest, LeavesADriveAloneThatTheBootCodeCouldNotStart)
{
    constexpr uint32_t entry = BootRecord::PartitionTable;
    static constexpr struct { uint32_t byte; uint8_t value; ErrorCode result; const char* what; } drives[] = {
        {entry + 4, 0xEE, Error::UnsupportedFormat, "another partition table"},
        {entry + 8, 1, Error::NoSpace, "a partition that begins too early"},
        {entry, 0, Error::UnsupportedFormat, "no active partition"},
        {entry + 16, 0x80, Error::UnsupportedFormat, "two active partitions"},
        {PartitionOffset + 510, 0, Error::UnsupportedFormat, "no boot sector"}};
    const std::vector<uint8_t> good = before;
    for (const auto& [byte, value, result, what] : drives) {
        before = good;
        before[byte] = value;
        drive.bytes = before;
        EXPECT_EQ(install(), result) << what;
        EXPECT_EQ(drive.bytes, before);
    }
}

TEST_F(BootSectorsTest, KeepsThePasswordThatTheBootCodeAsksFor)
{
    ASSERT_EQ(install(), Error::Success);
    const std::vector<uint8_t> installed = drive.bytes;
    header.password.clear();
    EXPECT_EQ(sectors.write_header(header), Error::NothingAvailable);
    EXPECT_EQ(drive.bytes, installed);
}

TEST_F(BootSectorsTest, PutsBackWhatWasThereWhenTheDriveFails)
{
    for (const int failing : {1, 2}) {
        drive.writes_until_failure = failing;
        EXPECT_EQ(install(), Error::InputOutput);
        EXPECT_EQ(drive.bytes, before) << failing;
    }
}

TEST_F(BootSectorsTest, NeverReplacesTheKeyOfWhatIsEnciphered)
{
    ASSERT_EQ(install(), Error::Success);
    const uint64_t converted = 31744;
    std::memcpy(&drive.bytes[BootArea::Progress * SectorSize], &converted, sizeof converted);
    const std::vector<uint8_t> installed = drive.bytes;
    EXPECT_EQ(install(), Error::AlreadyExists);
    EXPECT_EQ(sectors.restore(backup), Error::NotReady);
    EXPECT_EQ(drive.bytes, installed);
}

TEST_F(BootSectorsTest, AnInterruptedCreationIsNoStateToGoBackTo)
{
    ASSERT_EQ(install(), Error::Success);
    ASSERT_EQ(install(), Error::Success);
    ASSERT_EQ(sectors.restore(backup), Error::Success);
    EXPECT_EQ(drive.bytes, before);
}

TEST_F(BootSectorsTest, RestoresOnlyFromAWholeBackup)
{
    ASSERT_EQ(install(), Error::Success);
    const std::vector<uint8_t> installed = drive.bytes;
    File file;
    ASSERT_EQ(file.create(backup, File::WriteOnly, true), Error::Success);
    ASSERT_EQ(file.write(before.data(), 61 * SectorSize), Error::Success);
    file.close();
    EXPECT_EQ(sectors.restore(backup), Error::MalformedData);
    EXPECT_EQ(drive.bytes, installed);

    ASSERT_EQ(file.create(backup, File::WriteOnly, true), Error::Success);
    ASSERT_EQ(file.write(before.data(), 62 * SectorSize), Error::Success); // as older versions wrote it
    file.close();
    EXPECT_EQ(sectors.restore(backup), Error::Success);
    EXPECT_TRUE(is_unchanged(0, 62 * SectorSize));
}

TEST_F(BootSectorsTest, AHeaderSurvivesThePowerFailureWhileItIsReplaced)
{
    ASSERT_EQ(install(), Error::Success);
    const auto found_type = [&] {
        CryptoHeaderInfo found;
        EXPECT_EQ(sectors.read_header(found), Error::Success);
        return found.data_type;
    };
    for (const uint32_t type : {2, 3}) {
        header.data_type = type;
        header.description.append(500, L'x'); // the second one takes all of its place
        const std::vector<uint8_t> before_write = drive.bytes;
        for (const int writes : {1, 2}) { // the last of them is cut short
            drive.bytes = before_write;
            drive.writes_until_failure = writes;
            EXPECT_EQ(sectors.write_header(header), Error::InputOutput);
            std::fill_n(&drive.bytes[(writes == 1 ? 59 : 48) * SectorSize], 3 * SectorSize, 0xFF);
            found_type();
        }
        ASSERT_EQ(sectors.write_header(header), Error::Success);
        EXPECT_EQ(found_type(), type);
    }
}
