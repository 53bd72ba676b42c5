// What the boot code would read while the pattern for the filter driver converts a partition, and after power failures.
#include "boot/Conversion.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cstring>
#include <memory>
#include <vector>

namespace {

constexpr uint32_t Start = 64, Sectors = 150;
constexpr uint32_t Block = 8; // sectors that a drive may write as a whole

struct Drive {
    std::vector<uint8_t> bytes = std::vector<uint8_t>((Start + Sectors) * SectorSize);
    std::vector<std::vector<uint8_t>>* moments = nullptr; // at which the power may fail

    bool read(uint64_t sector, void* data, uint32_t count)
    {
        std::memcpy(data, &bytes.at(sector * SectorSize), count * SectorSize);
        return true;
    }
    bool write(uint64_t sector, const void* data, uint32_t count)
    {
        if (moments && sector < Start) {
            moments->push_back(bytes);
            std::fill_n(&moments->back()[sector / Block * Block * SectorSize], Block * SectorSize, 0xFF);
        }
        std::memcpy(&bytes.at(sector * SectorSize), data, count * SectorSize);
        if (moments)
            moments->push_back(bytes);
        return true;
    }
};

Drive plain_drive()
{
    Drive drive;
    for (size_t i = Start * SectorSize; i < drive.bytes.size(); ++i)
        drive.bytes[i] = uint8_t(i / SectorSize + i % 7);
    for (const uint32_t place : BootArea::States)
        std::fill_n(&drive.bytes[(place + 1) * SectorSize], sizeof PartitionState::header, 'H');
    return drive;
}

// It holds the only key, and shares its blocks with the progress.
bool has_header(const std::vector<uint8_t>& drive)
{
    return std::any_of(std::begin(BootArea::States), std::end(BootArea::States), [&](uint32_t place) {
        const auto header = drive.begin() + (place + 1) * SectorSize;
        return std::all_of(header, header + sizeof PartitionState::header, [](uint8_t byte) { return byte == 'H'; });
    });
}

BootKey make_key()
{
    BootKey key;
    key.cipher_id = AesSectorCipher::Id;
    key.partition_offset = Start * SectorSize;
    key.partition_size = Sectors * SectorSize;
    std::fill(std::begin(key.key), std::end(key.key), 0x5A);
    std::fill_n(key.key, 32, 0xC3);
    return key;
}

ConversionProgress read_progress(const Drive& drive)
{
    ConversionProgress newest{};
    bool found = false;
    for (const uint32_t place : BootArea::States) {
        ConversionProgress copy;
        std::memcpy(&copy, &drive.bytes[place * SectorSize], sizeof copy);
        if (copy.is_whole() && (!found || copy.counter > newest.counter))
            newest = copy;
        found = found || copy.is_whole();
    }
    EXPECT_TRUE(found);
    return newest;
}

// The partition as the rules of ConversionProgress give it.
std::vector<uint8_t> content(const Drive& drive, const BootKey& key)
{
    AesSectorCipher cipher;
    cipher.set_key(key.key);
    const ConversionProgress progress = read_progress(drive);
    std::vector<uint8_t> partition(drive.bytes.begin() + Start * SectorSize, drive.bytes.end());
    for (uint64_t i = 0; i < Sectors; ++i) {
        uint8_t* const sector = &partition[i * SectorSize];
        const uint64_t mark = i - progress.converted / SectorSize;
        if (i < progress.converted / SectorSize
            || (mark < progress.marked && std::memcmp(sector, progress.marks[mark], sizeof progress.marks[mark]) == 0))
            cipher.decipher(sector, i);
    }
    return partition;
}

void convert_all(Drive& drive, const BootKey& key, bool enciphers)
{
    const auto conversion = std::make_unique<Conversion<Drive>>();
    ASSERT_TRUE(conversion->begin(&drive, key));
    while (conversion->position() != (enciphers ? key.partition_size : 0))
        ASSERT_TRUE(conversion->step(enciphers));
    ASSERT_TRUE(conversion->settle());
    ASSERT_EQ(read_progress(drive).marked, 0u);
}

std::vector<std::vector<uint8_t>> moments_of_conversion(Drive& drive, const BootKey& key, bool enciphers)
{
    std::vector<std::vector<uint8_t>> moments;
    drive.moments = &moments;
    convert_all(drive, key, enciphers);
    drive.moments = nullptr;
    EXPECT_GE(moments.size(), 9u);
    return moments;
}

}

TEST(Conversion, LosesNothingWhenThePowerFailsAtAnyWrite)
{
    const BootKey key = make_key();
    const Drive plain = plain_drive();
    const std::vector<uint8_t> expected = content(plain, key);
    Drive drive = plain;
    for (const bool enciphers : {true, false}) {
        for (const auto& moment : moments_of_conversion(drive, key, enciphers))
            for (const bool goes_on_enciphering : {true, false}) {
                Drive restarted{moment};
                ASSERT_TRUE(has_header(moment));
                ASSERT_EQ(content(restarted, key), expected);
                convert_all(restarted, key, goes_on_enciphering);
                ASSERT_EQ(content(restarted, key), expected);
                ASSERT_EQ(std::equal(restarted.bytes.begin() + Start * SectorSize, restarted.bytes.end(),
                                     plain.bytes.begin() + Start * SectorSize), !goes_on_enciphering);
            }
        ASSERT_EQ(content(drive, key), expected);
    }
}

TEST(Conversion, KeepsWhatABootLoaderWritesBetweenTwoPowerFailures)
{
    const BootKey key = make_key();
    Drive drive = plain_drive();
    for (const bool enciphers : {true, false})
        for (const auto& first_failure : moments_of_conversion(drive, key, enciphers)) {
            Drive restarted{first_failure};
            const ConversionProgress progress = read_progress(restarted);
            for (uint64_t i = 0; i < progress.marked; i += 7) // the boot code leaves what is marked plain
                std::fill_n(&restarted.bytes[(Start + i) * SectorSize + progress.converted], SectorSize, uint8_t(0x80 + i));
            const std::vector<uint8_t> expected = content(restarted, key);

            std::vector<std::vector<uint8_t>> second_failures;
            restarted.moments = &second_failures;
            ASSERT_TRUE(std::make_unique<Conversion<Drive>>()->begin(&restarted, key));
            for (const auto& moment : second_failures) {
                Drive again{moment};
                ASSERT_TRUE(std::make_unique<Conversion<Drive>>()->begin(&again, key));
                ASSERT_EQ(content(again, key), expected);
            }
        }
}
