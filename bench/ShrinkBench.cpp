// Shrinking a FAT32 volume of 1 GB with 100,000 files that all lie in the half that it gives up, beside a plain
// copy of as many bytes inside the same image.
#include "bench/Seconds.h"
#include "standins/host/HostProgram.h"
#include "storage/filesystems/fat/FatDirEntry.h"
#include "storage/filesystems/fat/FatTable.h"
#include "storage/filesystems/fat/FatVolume.h"
#include "storage/volumes/HandleDevice.h"

#include <cstdio>
#include <filesystem>
#include <windows.h>

namespace {

constexpr uint32_t Folders = 200;
constexpr uint32_t FilesInEach = 500;
constexpr uint32_t EndOfChain = 0x0FFFFFFF;

class ImageDevice final : public HandleDevice {
public:
    explicit ImageDevice(const std::filesystem::path& path)
    {
        m_handle = ScopedHandle(CreateFileW(path.c_str(), GENERIC_READ | GENERIC_WRITE, 0, nullptr, OPEN_EXISTING, 0, nullptr));
        m_length = std::filesystem::file_size(path);
    }
};

// Writes the files' structures: the ordinary tools take minutes for so many.
class Filler {
public:
    Filler(BlockIODevice& volume, const FatGeometry& geometry)
        : m_volume(volume), m_geometry(geometry), m_table(volume, geometry), m_next(geometry.cluster_count / 2 + 2)
    {
    }

    void fill()
    {
        std::vector<uint8_t> root;
        for (uint32_t i = 0; i < Folders; ++i)
            add_entry(root, 'D', i, FatDirEntry::Folder, make_folder(), 0);
        write(m_geometry.root_folder, root);
        m_table.flush();
    }

private:
    uint32_t make_folder()
    {
        const uint32_t clusters = ((FilesInEach + 2) * FatDirEntry::Size - 1) / m_geometry.bytes_per_cluster + 1;
        const uint32_t first = allocate(clusters);
        std::vector<uint8_t> entries;
        add_entry(entries, '.', UINT32_MAX, FatDirEntry::Folder, first, 0);
        add_entry(entries, '.', UINT32_MAX, FatDirEntry::Folder, 0, 0);
        entries[FatDirEntry::Size + 1] = '.';
        for (uint32_t i = 0; i < FilesInEach; ++i)
            add_entry(entries, 'F', i, 0, allocate(1), m_geometry.bytes_per_cluster);
        write(first, entries);
        return first;
    }

    uint32_t allocate(uint32_t clusters)
    {
        const uint32_t first = m_next;
        for (uint32_t i = 1; i <= clusters; ++i, ++m_next)
            m_table.set(m_next, i < clusters ? m_next + 1 : EndOfChain);
        return first;
    }

    void add_entry(std::vector<uint8_t>& entries, char kind, uint32_t number, uint8_t attributes, uint32_t cluster, uint32_t size)
    {
        char name[12];
        std::snprintf(name, sizeof name, number == UINT32_MAX ? "%c          " : "%c%-10u", kind, number);
        entries.resize(entries.size() + FatDirEntry::Size);
        uint8_t* entry = &entries[entries.size() - FatDirEntry::Size];
        std::memcpy(entry, name, 11);
        entry[FatDirEntry::Attributes] = attributes;
        FatDirEntry::set_first_cluster(entry, m_geometry.type, cluster);
        write_le(entry + 28, size);
    }

    // The clusters of a folder follow each other; those of the root are added here.
    void write(uint32_t first, std::vector<uint8_t>& entries)
    {
        entries.resize((entries.size() / m_geometry.bytes_per_cluster + 1) * m_geometry.bytes_per_cluster);
        if (first == m_geometry.root_folder)
            for (uint32_t i = 1; i <= entries.size() / m_geometry.bytes_per_cluster; ++i)
                m_table.set(first + i - 1, i < entries.size() / m_geometry.bytes_per_cluster ? first + i : EndOfChain);
        write_at(m_volume, m_geometry.cluster_offset(first), entries.data(), entries.size());
    }

    BlockIODevice& m_volume;
    const FatGeometry& m_geometry;
    FatTable m_table;
    uint32_t m_next;
};

void copy_plainly(BlockIODevice& volume, uint64_t bytes)
{
    std::vector<uint8_t> buffer(1 << 20);
    for (uint64_t done = 0; done < bytes; done += buffer.size()) {
        read_at(volume, bytes + done, buffer.data(), buffer.size());
        write_at(volume, done, buffer.data(), buffer.size());
    }
    volume.flush();
}

}

int main()
{
    const std::filesystem::path image = std::filesystem::temp_directory_path() / L"shrink-bench";
    const std::string host_image = host_path(image.wstring());
    std::string output;
    if (run_on_host("mkfs.fat -C -F 32 -s 8 " + host_image + " 1000000", &output) != 0)
        return std::puts(output.c_str()), 1;
    {
        ImageDevice device(image);
        FatBootSector boot;
        boot.read(device);
        Filler(device, boot.geometry()).fill();

        FatVolume volume;
        uint64_t new_size = 0;
        ErrorCode result = volume.open(device);
        const double shrunk = seconds([&] { result = volume.shrink(boot.data_size() / 2, new_size); });
        if (result != Error::Success)
            return std::printf("error %u\n", result), 1;
        std::printf("%u files out of %.0f MB: %.2f s\n", Folders * FilesInEach, (boot.volume_size() - new_size) / 1e6, shrunk);
    }
    const bool sound = run_on_host("fsck.fat -n " + host_image, &output) == 0;
    std::puts(output.c_str());
    {
        ImageDevice device(image);
        const uint64_t moved = uint64_t(Folders) * FilesInEach * 4096;
        std::printf("a plain copy of %.0f MB: %.2f s\n", moved / 1e6, seconds([&] { copy_plainly(device, moved); }));
    }
    std::filesystem::remove(image);
    return sound ? 0 : 1;
}
