// What the boot code would read while the filter driver's stand-in converts a partition, and after a power failure.
#include "standins/zelt/Conversion.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cstring>
#include <vector>

namespace {

constexpr uint32_t Start = 64, Sectors = 150;

struct Drive {
    std::vector<uint8_t> bytes = std::vector<uint8_t>((Start + Sectors) * SectorSize);
    std::vector<std::vector<uint8_t>>* after_writes = nullptr;

    bool read(uint64_t sector, void* data, uint32_t count)
    {
        std::memcpy(data, &bytes.at(sector * SectorSize), count * SectorSize);
        return true;
    }
    bool write(uint64_t sector, const void* data, uint32_t count)
    {
        std::memcpy(&bytes.at(sector * SectorSize), data, count * SectorSize);
        if (after_writes)
            after_writes->push_back(bytes);
        return true;
    }
};

Drive plain_drive()
{
    Drive drive;
    for (size_t i = Start * SectorSize; i < drive.bytes.size(); ++i)
        drive.bytes[i] = uint8_t(i / SectorSize + i % 7);
    return drive;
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

// The partition as the rules of ConversionProgress give it.
std::vector<uint8_t> content(const Drive& drive, const BootKey& key)
{
    AesSectorCipher cipher;
    cipher.set_key(key.key);
    ConversionProgress progress;
    std::memcpy(&progress, &drive.bytes[BootArea::Progress * SectorSize], sizeof progress);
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
}

}

TEST(Conversion, LosesNothingWhenThePowerFailsAfterAnyWrite)
{
    const BootKey key = make_key();
    const Drive plain = plain_drive();
    const std::vector<uint8_t> expected = content(plain, key);
    Drive drive = plain;
    for (const bool enciphers : {true, false}) {
        std::vector<std::vector<uint8_t>> moments;
        drive.after_writes = &moments;
        convert_all(drive, key, enciphers);
        drive.after_writes = nullptr;
        ASSERT_GE(moments.size(), 9u);
        for (const auto& moment : moments)
            for (const bool goes_on_enciphering : {true, false}) {
                Drive restarted{moment};
                ASSERT_EQ(content(restarted, key), expected);
                convert_all(restarted, key, goes_on_enciphering);
                ASSERT_EQ(content(restarted, key), expected);
                ASSERT_EQ(restarted.bytes == plain.bytes, !goes_on_enciphering);
            }
        ASSERT_EQ(drive.bytes == plain.bytes, !enciphers);
    }
}
