#include "storage/dynamicdisks/LdmDatabase.h"
#include "tests/storage/DynamicDisk.h"
#include "tests/storage/MemoryDevice.h"

#include <gtest/gtest.h>

TEST(LdmDatabase, TellsWhatADynamicVolumeIsMadeOf)
{
    MemoryDevice disk(dynamic_disk(spanned));
    std::vector<LdmScanResult> volumes;
    ASSERT_EQ(read_ldm_database(disk, volumes), Error::Success);
    ASSERT_EQ(volumes.size(), 1u);
    EXPECT_EQ(volumes[0].name, "Volume1");
    EXPECT_EQ(volumes[0].size, 3000u * 512);
    EXPECT_EQ(volumes[0].letter_hint, "E:");
    EXPECT_EQ(volumes[0].guid.to_string(), "00112233-4455-6677-8899-AABBCCDDEEFF");
    ASSERT_EQ(volumes[0].disks.size(), 1u);
    const auto& parts = volumes[0].disks[0].partitions;
    ASSERT_EQ(parts.size(), 2u);
    EXPECT_EQ(parts[0].name, "Disk1-01");
    EXPECT_EQ(parts[1].name, "Disk2-03");
    EXPECT_EQ(parts[1].start, 0x123456u * 512);
    EXPECT_EQ(parts[1].size, 2000u * 512);

    disk.bytes = dynamic_disk({volume(31, 3000, false)});
    ASSERT_EQ(read_ldm_database(disk, volumes), Error::Success);
    EXPECT_EQ(volumes.at(0).letter_hint, "");
}

TEST(LdmDatabase, RefusesADamagedOne)
{
    static constexpr struct { const char* what; size_t place; uint64_t value; size_t size; } cases[] = {
        {"no dynamic disk", 6 * 512, 0, 1},
        {"another version", 6 * 512 + 0x0C, 3, 2},
        {"a backup that differs", (Configuration + 1856) * 512 + 0x123, 5, 8},
        {"a database far behind the end", 6 * 512 + 0x12B, UINT64_MAX / 512 + 3, 8},
        {"contents that differ", (Configuration + 2046) * 512 + 0x36, 99, 8},
        {"no database where it should be", Records * 512, 0, 1},
        {"more records than room", Records * 512 + 4, 401, 4},
        {"more records than any disk has", Records * 512 + 4, UINT32_MAX, 4},
        {"records of another size", Records * 512 + 8, 256, 4},
    };
    for (const auto& damage : cases) {
        MemoryDevice disk(dynamic_disk(spanned));
        put(disk.bytes, damage.place, damage.value, damage.size);
        std::vector<LdmScanResult> volumes(3);
        EXPECT_EQ(read_ldm_database(disk, volumes), Error::Failure) << damage.what;
        EXPECT_EQ(volumes.size(), 3u);
    }
}

TEST(LdmDatabase, PassesOverRecordsWithFieldsThatEndOutside)
{
    std::vector<Record> records = {volume(31, 3000, true)};
    for (const Record& good : {component(21, 31), partition("Disk1-01", 11, 21, 63, 1000), volume(32, 3000, true)}) {
        for (const size_t place : good.lengths) {
            for (const size_t length : {LongestRecord - place, size_t(0xFF)}) {
                records.push_back(good);
                records.back()[place] = length;
            }
        }
    }
    MemoryDevice disk(dynamic_disk(records));
    std::vector<LdmScanResult> volumes;
    ASSERT_EQ(read_ldm_database(disk, volumes), Error::Success);
    ASSERT_EQ(volumes.size(), 1u);
    EXPECT_TRUE(volumes[0].disks.empty());
}
