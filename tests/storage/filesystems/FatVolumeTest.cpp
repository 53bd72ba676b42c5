#include "standins/host/HostProgram.h"
#include "storage/filesystems/FSVolume.h"
#include "storage/filesystems/fat/FatBootSector.h"
#include "tests/storage/MemoryDevice.h"
#include "tests/support/TemporaryFolder.h"

#include <algorithm>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <iterator>

struct FatLayout {
    const char* name;
    int bits;
    int size; // KiB
    int sectors_per_cluster;
    int free; // KiB before the files
    int64_t shrink; // bytes
};

std::ostream& operator<<(std::ostream& out, const FatLayout& layout)
{
    return out << layout.name;
}

namespace {

constexpr uint64_t KiB = 1024;

std::vector<uint8_t> read_file(const std::wstring& path)
{
    std::ifstream file(std::filesystem::path(path), std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

void write_file(const std::wstring& path, const std::vector<uint8_t>& bytes)
{
    std::ofstream(std::filesystem::path(path), std::ios::binary).write(reinterpret_cast<const char*>(bytes.data()), bytes.size());
}

// A volume in memory whose writes go to a log as well.
class LoggedDevice final : public BlockIODevice {
public:
    LoggedDevice(std::vector<uint8_t> content, const std::wstring& log)
        : memory(std::move(content)), m_log(std::filesystem::path(log), std::ios::binary)
    {
    }
    ErrorCode read(void* buffer, uint32_t size) override { return memory.read(buffer, size); }
    ErrorCode write(const void* data, uint32_t size) override
    {
        uint64_t position = 0;
        memory.tell(position);
        m_log.write(reinterpret_cast<const char*>(&position), sizeof position);
        m_log.write(reinterpret_cast<const char*>(&size), sizeof size);
        m_log.write(static_cast<const char*>(data), size);
        return memory.write(data, size);
    }
    ErrorCode seek(uint64_t offset, uint64_t* previous) override { return memory.seek(offset, previous); }
    ErrorCode length(uint64_t& bytes) override { return memory.length(bytes); }
    void close_log() { m_log.close(); }

    MemoryDevice memory;

private:
    std::ofstream m_log;
};

ErrorCode shrink(BlockIODevice& device, int64_t bytes, uint64_t& new_size)
{
    ErrorCode result = Error::Success;
    const auto volume = FSVolume::create(FsType::Fat, result);
    result = volume->open(device);
    return result == Error::Success ? volume->shrink(bytes, new_size) : result;
}

class FatImages : public testing::Test {
protected:
    void judge(const std::string& command)
    {
        std::string output;
        EXPECT_EQ(run_on_host("'" FAT_JUDGE "' " + command, &output), 0) << output;
    }
    std::vector<uint8_t> make(const FatLayout& layout)
    {
        judge("make " + image() + ' ' + std::to_string(layout.bits) + ' ' + std::to_string(layout.size) + ' '
              + std::to_string(layout.sectors_per_cluster) + ' ' + std::to_string(layout.free));
        return read_file(m_image);
    }
    std::string image() const { return '\'' + host_path(m_image) + '\''; }

    const TemporaryFolder m_folder;
    const std::wstring m_image = m_folder / L"volume";
};

class FatVolumes : public FatImages, public testing::WithParamInterface<FatLayout> {};

void put(std::vector<uint8_t>& bytes, size_t place, uint32_t value, size_t size)
{
    std::memcpy(&bytes.at(place), &value, size);
}

// Where the first entry with this short name stands.
size_t find_entry(const std::vector<uint8_t>& bytes, const std::string& name)
{
    const auto found = std::search(bytes.begin(), bytes.end(), name.begin(), name.end());
    EXPECT_NE(found, bytes.end());
    return found - bytes.begin();
}

}

INSTANTIATE_TEST_SUITE_P(Types, FatVolumes,
                         testing::Values(FatLayout{"Fat12", 12, 1440, 1, 1000, 900'000},
                                         FatLayout{"Fat12Full", 12, 300, 1, 150, 174'080},
                                         FatLayout{"Fat16", 16, 3500, 1, 3200, 1'200'000},
                                         FatLayout{"Fat16Large", 16, 40000, 8, 38000, 10'000'000},
                                         FatLayout{"Fat32", 32, 36000, 1, 35000, 1'500'000}),
                         [](const auto& layout) { return std::string(layout.param.name); });

TEST_P(FatVolumes, LoseNoFileWhereverTheShrinkIsCutOff)
{
    const std::vector<uint8_t> before = make(GetParam());
    const std::wstring log = m_folder / L"log";
    LoggedDevice device(before, log);
    uint64_t new_size = 0, found_size = 0;
    ASSERT_EQ(shrink(device, GetParam().shrink, new_size), Error::Success);
    device.close_log();
    EXPECT_LE(new_size, GetParam().size * KiB - GetParam().shrink);
    EXPECT_EQ(get_fat_volume_size(device, found_size), Error::Success);
    EXPECT_EQ(found_size, new_size);

    // Whatever comes to stand behind the new end.
    std::fill(device.memory.bytes.begin() + new_size, device.memory.bytes.end(), 0xDB);
    write_file(m_image, device.memory.bytes);
    judge("check " + image());
    write_file(m_image + L".before", before);
    judge("replay " + image() + " '" + host_path(log) + "'");
}

TEST_F(FatImages, AreLeftAloneWhenTheyAreDamagedOrTooFull)
{
    constexpr size_t FirstCluster = 26; // in a folder's entry
    const std::vector<uint8_t> fat16 = make({"", 16, 3500, 1, 3200, 0}), fat32 = make({"", 32, 36000, 1, 35000, 0});
    const size_t table16 = 512 * fat16[14], table32 = 512 * fat32[14]; // behind the reserved sectors
    const size_t folder = find_entry(fat16, "FOLDER     "), inner = find_entry(fat16, "INAFOL~1   ");
    const size_t pieces = find_entry(fat16, "PIECE0~1TXT");
    const uint32_t folder_cluster = fat16[folder + FirstCluster] | fat16[folder + FirstCluster + 1] << 8;
    const uint32_t file_cluster = fat16[pieces + FirstCluster] | fat16[pieces + FirstCluster + 1] << 8;

    const struct { const char* what; bool large; size_t place; uint32_t value; size_t size; ErrorCode result; } cases[] = {
        {"0 bytes per sector", false, 11, 0, 2, Error::UnsupportedFormat},
        {"0 sectors per cluster", false, 13, 0, 1, Error::UnsupportedFormat},
        {"no table", false, 16, 0, 1, Error::UnsupportedFormat},
        {"a root folder that ends within a sector", false, 17, 500, 2, Error::UnsupportedFormat},
        {"a table that is too short", false, 22, 3, 2, Error::UnsupportedFormat},
        {"more sectors than the device", false, 19, 7001, 2, Error::UnsupportedFormat},
        {"no sectors", false, 19, 0, 2, Error::UnsupportedFormat},
        {"a root folder nowhere", true, 44, 0x0FFFFFF0, 4, Error::UnsupportedFormat},
        {"a root folder in the tail", true, 44, 70010, 4, Error::NoSpace},
        {"no note of free clusters", true, 512, 0, 4, Error::MalformedData},
        {"a file in a circle", false, table16 + 2 * (file_cluster + 1), file_cluster, 2, Error::MalformedData},
        {"a cluster that follows itself", false, table16 + 2 * file_cluster, file_cluster, 2, Error::MalformedData},
        {"a file that goes on in free space", false, table16 + 2 * (file_cluster + 1), 10, 2, Error::MalformedData},
        {"a file that goes on behind the end", false, table16 + 2 * file_cluster, 0xFFE0, 2, Error::OutOfRange},
        {"a value without meaning", false, table16 + 2 * 5, 1, 2, Error::MalformedData},
        {"a value without meaning, FAT32", true, table32 + 4 * 5, 0xF0000000, 4, Error::MalformedData},
        {"a folder in itself", false, inner + FirstCluster, folder_cluster, 2, Error::MalformedData},
        {"two files in one place", false, pieces + FirstCluster, folder_cluster, 2, Error::MalformedData},
        {"a file nowhere", false, pieces + FirstCluster, 0xFF00, 2, Error::OutOfRange},
        {"sound", false, 0, fat16[0], 1, Error::Success},
        {"sound, FAT32", true, 0, fat32[0], 1, Error::Success},
    };
    uint64_t new_size = 0;
    for (const auto& damage : cases) {
        MemoryDevice device(damage.large ? fat32 : fat16);
        put(device.bytes, damage.place, damage.value, damage.size);
        EXPECT_EQ(shrink(device, 1'200'000, new_size), damage.result) << damage.what;
        EXPECT_EQ(device.writes == 0, damage.result != Error::Success) << damage.what;
    }

    // Too few clusters for the type, more than there are, and no sense at all.
    MemoryDevice device(fat16);
    for (const int64_t bytes : {int64_t(1'500'000), int64_t(5'000'000), int64_t(-1), INT64_MAX})
        EXPECT_EQ(shrink(device, bytes, new_size), Error::NoSpace) << bytes;
    EXPECT_EQ(device.writes, 0);
}

TEST_F(FatImages, ShrinkAsFarAsTheirTypeAllows)
{
    std::string output;
    ASSERT_EQ(run_on_host("mkfs.fat -C -F 32 -s 2 " + image() + " 200000", &output), 0) << output;
    MemoryDevice device(read_file(m_image));
    ErrorCode error = Error::Success;
    const auto volume = FSVolume::create(FsType::Fat32, error);
    ASSERT_EQ(volume->open(device), Error::Success);
    uint64_t new_size = 0, data_size = 0;
    ASSERT_EQ(volume->shrink_max(new_size), Error::Success);
    EXPECT_EQ(get_fat_data_size(device, data_size), Error::Success);
    EXPECT_EQ(data_size, (65525 + 100) * 1024u);
    EXPECT_EQ(volume->can_shrink(100 * 1024), Error::Success);
    EXPECT_EQ(volume->can_shrink(101 * 1024), Error::NoSpace);
    EXPECT_EQ(volume->shrink_max(new_size), Error::Success) << "nothing left to give up";

    // Room for the spare boot sector, none for a spare note of free clusters.
    ASSERT_EQ(run_on_host("rm " + image() + "; mkfs.fat -C -F 32 -s 1 -R 7 " + image() + " 100000", &output), 0) << output;
    MemoryDevice narrow(read_file(m_image));
    ASSERT_EQ(volume->open(narrow), Error::Success);
    ASSERT_EQ(volume->shrink_max(new_size), Error::Success);
    EXPECT_TRUE(std::equal(narrow.bytes.begin(), narrow.bytes.begin() + 512, narrow.bytes.begin() + 6 * 512));
    write_file(m_image, narrow.bytes);
    EXPECT_EQ(run_on_host("fsck.fat -n " + image(), &output), 0) << output;

    for (const FsType type : {FsType::None, FsType(4)}) {
        EXPECT_EQ(FSVolume::create(type, error), nullptr);
        EXPECT_EQ(error, Error::UnsupportedFormat);
    }
}
