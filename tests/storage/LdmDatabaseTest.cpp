#include "storage/dynamicdisks/LdmDatabase.h"
#include "tests/storage/MemoryDevice.h"

#include <algorithm>
#include <gtest/gtest.h>

namespace {

// The start of a dynamic disk of 1 MiB, and behind it the megabyte with its database.
constexpr size_t DiskSectors = 2048;
constexpr size_t Configuration = DiskSectors;
constexpr size_t Records = Configuration + 17; // the database's header; its records follow

constexpr size_t LongestRecord = 128;

void put(std::vector<uint8_t>& bytes, size_t place, uint64_t value, size_t size)
{
    for (size_t i = 0; i < size; ++i)
        bytes[place + i] = static_cast<uint8_t>(value >> 8 * (size - 1 - i));
}

void put(std::vector<uint8_t>& bytes, size_t place, const std::string& text)
{
    std::copy(text.begin(), text.end(), bytes.begin() + place);
}

struct Record : std::vector<uint8_t> {
    Record(uint8_t type, uint8_t flags) : std::vector<uint8_t>(0x18)
    {
        put(*this, 0, "VBLK");
        at(0x12) = flags;
        at(0x13) = type;
    }
    Record& number(uint64_t value, size_t size = 2)
    {
        lengths.push_back(this->size());
        push_back(size);
        return fixed(value, size);
    }
    Record& fixed(uint64_t value, size_t size)
    {
        resize(this->size() + size);
        put(*this, this->size() - size, value, size);
        return *this;
    }
    Record& text(const std::string& value)
    {
        lengths.push_back(size());
        push_back(value.size());
        insert(end(), value.begin(), value.end());
        return *this;
    }
    Record& skip(size_t size)
    {
        insert(end(), size, 0xEE);
        return *this;
    }

    std::vector<size_t> lengths; // where the length bytes stand
};

Record component(uint64_t id, uint64_t volume)
{
    return Record(0x32, 0x10).number(id).text("Volume1-01").text("ACTIVE").skip(5).number(1, 1).skip(16).number(volume).skip(1)
        .number(128).number(2, 1);
}
Record partition(const std::string& name, uint64_t id, uint64_t component, uint64_t start, uint64_t size)
{
    return Record(0x33, 0x08).number(id).text(name).skip(12).fixed(start, 8).fixed(0, 8).number(size, 3).number(component).number(9)
        .number(1, 1);
}
Record volume(uint64_t id, uint64_t size, bool letter)
{
    return Record(0x51, letter ? 2 : 0).number(id).text("Volume1").text("gen").skip(22).number(1, 1).skip(16).number(size, 5).skip(5)
        .fixed(0x0011223344556677, 8).fixed(0x8899AABBCCDDEEFF, 8).text("E:");
}

std::vector<uint8_t> dynamic_disk(const std::vector<Record>& records)
{
    std::vector<uint8_t> disk((DiskSectors + 2048) * 512);
    for (const size_t sector : {size_t(6), Configuration + 1856, Configuration + 2047}) {
        put(disk, sector * 512, "PRIVHEAD");
        put(disk, sector * 512 + 0x0C, 0x0002000B, 4);
        put(disk, sector * 512 + 0x11B, 63, 8);
        put(disk, sector * 512 + 0x123, DiskSectors - 63, 8);
        put(disk, sector * 512 + 0x12B, Configuration, 8);
        put(disk, sector * 512 + 0x133, 2048, 8);
    }
    for (const size_t sector : {Configuration + 1, Configuration + 2046}) {
        put(disk, sector * 512, "TOCBLOCK");
        put(disk, sector * 512 + 0x24, "config");
        put(disk, sector * 512 + 0x2E, Records - Configuration, 8);
        put(disk, sector * 512 + 0x36, 100, 8);
        put(disk, sector * 512 + 0x46, "log");
    }
    put(disk, Records * 512, "VMDB");
    put(disk, Records * 512 + 4, records.size(), 4);
    put(disk, Records * 512 + 8, 128, 4);
    for (size_t i = 0; i < records.size(); ++i)
        std::copy(records[i].begin(), records[i].end(), disk.begin() + (Records + 1) * 512 + i * LongestRecord);
    return disk;
}

// A volume on two disks; its parts stand before it. And a part of nothing.
const std::vector<Record> spanned = {partition("Disk1-01", 11, 21, 63, 1000), component(21, 31), Record(0x34, 0),
                                     volume(31, 3000, true), partition("Disk2-03", 12, 21, 0x123456, 2000),
                                     partition("Disk3-01", 13, 99, 63, 1), component(22, 98)};

}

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
