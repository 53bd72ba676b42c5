// DynamicDisk.h
// Makes a dynamic disk with the database of its volumes.
#pragma once

#include <algorithm>
#include <cstdint>
#include <string>
#include <vector>

// The start of a dynamic disk of 1 MiB, and behind it the megabyte with its database.
inline constexpr size_t DiskSectors = 2048;
inline constexpr size_t Configuration = DiskSectors;
inline constexpr size_t Records = Configuration + 17; // the database's header; its records follow

inline constexpr size_t LongestRecord = 128;

inline void put(std::vector<uint8_t>& bytes, size_t place, uint64_t value, size_t size)
{
    for (size_t i = 0; i < size; ++i)
        bytes[place + i] = static_cast<uint8_t>(value >> 8 * (size - 1 - i));
}

inline void put(std::vector<uint8_t>& bytes, size_t place, const std::string& text)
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

inline Record component(uint64_t id, uint64_t volume)
{
    return Record(0x32, 0x10).number(id).text("Volume1-01").text("ACTIVE").skip(5).number(1, 1).skip(16).number(volume).skip(1)
        .number(128).number(2, 1);
}
inline Record partition(const std::string& name, uint64_t id, uint64_t component, uint64_t start, uint64_t size)
{
    return Record(0x33, 0x08).number(id).text(name).skip(12).fixed(start, 8).fixed(0, 8).number(size, 3).number(component).number(9)
        .number(1, 1);
}
inline Record volume(uint64_t id, uint64_t size, bool letter)
{
    return Record(0x51, letter ? 2 : 0).number(id).text("Volume1").text("gen").skip(22).number(1, 1).skip(16).number(size, 5).skip(5)
        .fixed(0x0011223344556677, 8).fixed(0x8899AABBCCDDEEFF, 8).text("E:");
}

inline std::vector<uint8_t> dynamic_disk(const std::vector<Record>& records)
{
    std::vector<uint8_t> disk((DiskSectors + 2048) * 512);
    disk[446 + 4] = 0x42; // the type of the first partition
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
inline const std::vector<Record> spanned = {partition("Disk1-01", 11, 21, 63, 1000), component(21, 31), Record(0x34, 0),
                                     volume(31, 3000, true), partition("Disk2-03", 12, 21, 0x123456, 2000),
                                     partition("Disk3-01", 13, 99, 63, 1), component(22, 98)};
