#include "boot/SystemPartition.h"
#include "common/streams/File.h"
#include "common/system/WindowsVersion.h"
#include "service/objects/backends/BootSectors.h"
#include "tests/boot/MemoryDrive.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <filesystem>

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
    // What the filter driver writes when so many sectors are enciphered; the marked ones behind them are enciphered too.
    void convert(uint64_t converted, uint64_t marked)
    {
        ConversionProgress progress{++changes, 0, PartitionOffset, converted * SectorSize, marked, {}};
        for (uint64_t i = 0; i < marked; ++i)
            std::memcpy(progress.marks[i], &drive.bytes[PartitionOffset + (converted + i) * SectorSize], 8);
        put_progress(drive.bytes, progress);
    }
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
    uint32_t changes = 0;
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
        for (const uint32_t place : BootArea::States)
            EXPECT_EQ(std::count(&drive.bytes[place * SectorSize], &drive.bytes[(place + 1) * SectorSize], 0), SectorSize);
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
        {entry + 4, 0xEE, Error::GuidPartitionTable, "another partition table"},
        {entry + 4, 0x42, Error::UnsupportedFormat, "a dynamic disk"},
        {entry + 8, 1, Error::NoSpace, "a partition that begins too early"},
        {entry, 0, Error::UnsupportedFormat, "no active partition"},
        {entry + 16, 0x80, Error::UnsupportedFormat, "two active partitions"},
        {PartitionOffset + 510, 0, Error::UnsupportedFormat, "no boot sector"},
        {PartitionOffset + 3, '-', Error::EncryptedByWindows, "BitLocker"}};
    std::memcpy(&before[PartitionOffset + 3], "NFVE-FS-", 8);
    const std::vector<uint8_t> good = before;
    std::memcpy(&before[0x180], "GRUB ", 5);
    drive.bytes = before;
    EXPECT_EQ(install(), Error::OtherBootManager);
    EXPECT_EQ(drive.bytes, before);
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
    for (const int failing : {1, 2, 3}) {
        drive.writes_until_failure = failing;
        EXPECT_EQ(install(), Error::InputOutput);
        EXPECT_EQ(drive.bytes, before) << failing;
    }
}

TEST_F(BootSectorsTest, NeverReplacesTheKeyOfWhatIsEnciphered)
{
    ASSERT_EQ(install(), Error::Success);
    convert(20, 0);
    std::fill_n(&drive.bytes[BootArea::States[0] * SectorSize], SectorSize, 0xFF); // a power failure spoilt one copy
    const std::vector<uint8_t> installed = drive.bytes;
    EXPECT_EQ(install(), Error::AlreadyExists);
    EXPECT_EQ(sectors.restore(backup), Error::NotReady);
    EXPECT_EQ(drive.bytes, installed);

    convert(0, 2); // the last step of the decryption was cut short
    drive.bytes[PartitionOffset] ^= 1;
    EXPECT_EQ(sectors.restore(backup), Error::NotReady) << "the second sector is still enciphered";
    drive.bytes[PartitionOffset + SectorSize] ^= 1;
    EXPECT_EQ(sectors.restore(backup), Error::Success);
}

TEST_F(BootSectorsTest, ForgetsTheEncryptionOfAWindowsThatIsGone)
{
    ASSERT_EQ(install(), Error::Success);
    header.data_type = 2;
    ASSERT_EQ(sectors.write_header(header), Error::Success);
    EXPECT_EQ(install(), Error::AlreadyExists);
    convert(70, 0);
    EXPECT_EQ(install(), Error::AlreadyExists);

    std::copy_n(before.begin(), SectorSize, drive.bytes.begin()); // the new one's boot record, and its boot sector
    const uint8_t start[] = {0xEB, 0x52, 0x90, 'N', 'T', 'F', 'S', ' ', ' ', ' ', ' ', 0, 2};
    std::copy(std::begin(start), std::end(start), &drive.bytes[PartitionOffset]);
    EXPECT_EQ(install(), Error::Success);
}

TEST_F(BootSectorsTest, AnInterruptedCreationIsNoStateToGoBackTo)
{
    ASSERT_EQ(install(), Error::Success);
    ASSERT_EQ(install(), Error::Success);
    ASSERT_EQ(sectors.restore(backup), Error::Success);
    EXPECT_EQ(drive.bytes, before);
}

TEST_F(BootSectorsTest, TakesTheBootCodeAwayWithAnyBackupOrNone)
{
    const auto write_backup = [&](uint32_t count) {
        File file;
        ASSERT_EQ(file.create(backup, File::WriteOnly, true), Error::Success);
        ASSERT_EQ(file.write(before.data(), count * SectorSize), Error::Success);
    };
    ASSERT_EQ(install(), Error::Success);
    write_backup(62); // as older versions wrote it
    EXPECT_EQ(sectors.restore(backup), Error::Success);
    EXPECT_TRUE(is_unchanged(0, 62 * SectorSize));

    for (const uint32_t count : {61, 0}) {
        drive.bytes = before;
        ASSERT_EQ(install(), Error::Success);
        count ? write_backup(count) : void(std::filesystem::remove(backup));
        EXPECT_EQ(sectors.restore(backup), Error::Success);
        EXPECT_TRUE(is_unchanged(BootRecord::DiskSignature, SectorSize));
        EXPECT_TRUE(is_unchanged(BootArea::Sectors * SectorSize, before.size()));
        EXPECT_EQ(std::count(&drive.bytes[SectorSize], &drive.bytes[BootArea::Sectors * SectorSize], 0),
                  (BootArea::Sectors - 1) * SectorSize);
        const std::vector<uint8_t> plain = drive.bytes;
        ASSERT_EQ(install(), Error::Success);
        ASSERT_EQ(sectors.restore(backup), Error::Success);
        EXPECT_EQ(drive.bytes, plain);
    }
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
            std::fill_n(&drive.bytes[(writes == 1 ? 59 : 49) * SectorSize], 3 * SectorSize, 0xFF);
            found_type();
        }
        ASSERT_EQ(sectors.write_header(header), Error::Success);
        EXPECT_EQ(found_type(), type);
    }
}

// Windows converts a drive while it runs. What it needs then lies among the sectors of the boot code.
TEST_F(BootSectorsTest, LeavesAloneWhatWindowsNeedsOfAConvertedDrive)
{
    constexpr uint32_t type = BootRecord::PartitionTable + 4, private_header = 6 * SectorSize;
    ASSERT_EQ(install(), Error::Success);
    const std::vector<uint8_t> installed = drive.bytes;
    static constexpr struct { uint8_t type; ErrorCode result; } conversions[] = {
        {0xEE, Error::GuidPartitionTable}, {0x42, Error::UnsupportedFormat}};
    for (const auto& [value, result] : conversions) {
        drive.bytes = installed;
        drive.bytes[type] = value;
        std::fill_n(&drive.bytes[private_header], SectorSize, 0x77);
        const std::vector<uint8_t> converted = drive.bytes;
        bool was_changed = false;
        EXPECT_EQ(sectors.mend(PartitionOffset, was_changed), result);
        EXPECT_FALSE(was_changed);
        EXPECT_EQ(drive.bytes, converted);
        EXPECT_EQ(sectors.restore(backup), Error::Success);
        if (value == 0xEE) {
            EXPECT_EQ(drive.bytes, converted);
            EXPECT_FALSE(sectors.is_installed()) << "it would come back into the list";
            continue;
        }
        std::fill_n(&before[private_header], SectorSize, 0x77);
        before[type] = value;
        EXPECT_EQ(drive.bytes, before);
    }
}

// Whoever put something among the boot code would lock everybody out.
TEST_F(BootSectorsTest, PutsTheBootCodeBackAsLongAsThePartitionNeedsIt)
{
    ASSERT_EQ(install(), Error::Success);
    const std::vector<uint8_t> installed = drive.bytes;
    const auto mend = [&](std::initializer_list<uint32_t> sectors_of_others) {
        for (const uint32_t sector : sectors_of_others)
            std::fill_n(&drive.bytes[sector * SectorSize], sector ? SectorSize : 100, 0x77);
        bool was_changed = false;
        EXPECT_EQ(sectors.mend(PartitionOffset, was_changed), Error::Success);
        return was_changed;
    };
    EXPECT_FALSE(mend({}));
    EXPECT_FALSE(mend({11, 47})) << "no boot code is there";
    drive.bytes = installed;
    for (const uint32_t sector : {0, 1, 12, 20}) {
        EXPECT_TRUE(mend({sector}));
        EXPECT_EQ(drive.bytes, installed) << sector;
    }
    convert(20, 0);
    const std::vector<uint8_t> encrypting = drive.bytes;
    EXPECT_TRUE(mend({0, 1, 2, 12}));
    EXPECT_EQ(drive.bytes, encrypting);

    // An image of the plain partition was put back, and a new boot record.
    const uint8_t start[] = {0xEB, 0x52, 0x90, 'N', 'T', 'F', 'S', ' ', ' ', ' ', ' ', 0, 2};
    std::copy(std::begin(start), std::end(start), &drive.bytes[PartitionOffset]);
    EXPECT_FALSE(mend({0}));
    drive.bytes = installed;
    header.data_type = 3; // and decrypted
    ASSERT_EQ(sectors.write_header(header), Error::Success);
    convert(0, 0);
    EXPECT_FALSE(mend({0}));
}

TEST_F(BootSectorsTest, StartsWithTheOldRecordUntilTheBootCodeIsWhole)
{
    ASSERT_EQ(install(), Error::Success);
    std::copy_n(before.begin(), 2 * SectorSize, drive.bytes.begin());
    bool was_changed = false;
    drive.writes_until_failure = 2;
    EXPECT_EQ(sectors.mend(PartitionOffset, was_changed), Error::InputOutput);
    EXPECT_TRUE(is_unchanged(0, SectorSize));
    EXPECT_EQ(sectors.mend(PartitionOffset, was_changed), Error::Success);
    EXPECT_FALSE(is_unchanged(0, SectorSize));
}

// A power failure in the middle of the exchange would lock everybody out.
TEST_F(BootSectorsTest, ANewerServiceExchangesNoBootCodeThatIsWhole)
{
    ASSERT_EQ(install(), Error::Success);
    const std::vector<uint8_t> installed = drive.bytes;
    for (const uint32_t sector : {0, 1, 12, 20}) // each is another one in that version
        drive.bytes[sector * SectorSize + 100] ^= 1;
    const uint32_t sum = sum_of_boot_code(drive.bytes);
    std::memcpy(&drive.bytes[BootArea::CodeSum * SectorSize], &sum, sizeof sum);
    const std::vector<uint8_t> older = drive.bytes;
    bool was_changed = false;
    EXPECT_EQ(sectors.mend(PartitionOffset, was_changed), Error::Success);
    EXPECT_FALSE(was_changed);
    EXPECT_EQ(drive.bytes, older);

    drive.bytes[20 * SectorSize] ^= 1; // by another program
    EXPECT_EQ(sectors.mend(PartitionOffset, was_changed), Error::Success);
    EXPECT_TRUE(was_changed);
    EXPECT_EQ(drive.bytes, installed);
}

TEST_F(BootSectorsTest, KnowsAnImageThatWasPutBackDuringTheEncryption)
{
    ASSERT_EQ(install(), Error::Success);
    EXPECT_TRUE(sectors.needs_boot_code(header));
    convert(0, 0); // the driver has only looked
    EXPECT_TRUE(sectors.needs_boot_code(header));
    convert(20, 0);
    EXPECT_TRUE(sectors.needs_boot_code(header));
    const uint8_t start[] = {0xEB, 0x52, 0x90, 'N', 'T', 'F', 'S', ' ', ' ', ' ', ' ', 0, 2};
    std::copy(std::begin(start), std::end(start), &drive.bytes[PartitionOffset]);
    EXPECT_FALSE(sectors.needs_boot_code(header));
}
