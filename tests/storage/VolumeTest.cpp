#include "standins/disks/ImageDisks.h"
#include "standins/host/HostProgram.h"
#include "storage/volumes/BlockIOStream.h"
#include "storage/volumes/DiskInformation.h"
#include "storage/volumes/DriveLetters.h"
#include "storage/volumes/MountPoints.h"
#include "storage/volumes/PhysicalDrive.h"
#include "storage/volumes/Volume.h"
#include "storage/volumes/VolumeRecord.h"
#include "storage/wiping/PartitionWiper.h"
#include "tests/storage/DynamicDisk.h"
#include "tests/support/TemporaryFolder.h"

#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <windows.h>

namespace {

constexpr uint64_t MiB = 1024 * 1024;

class Disks : public testing::Test {
protected:
    // `make` is a line of the host's shell that works on the file "$image".
    std::wstring image(const std::wstring& name, uint64_t size, const std::string& make = "")
    {
        const std::wstring path = m_folder / name;
        std::ofstream(std::filesystem::path(path), std::ios::binary).put(0);
        std::filesystem::resize_file(path, size);
        std::string output;
        EXPECT_EQ(run_on_host("image='" + host_path(path) + "'\n" + make, &output), 0) << output;
        return path;
    }

    TemporaryFolder m_folder;
    ImageDisks m_disks;
};

std::string text_at(const std::wstring& image, uint64_t offset, size_t size)
{
    std::ifstream file(std::filesystem::path(image), std::ios::binary);
    file.seekg(offset);
    std::string text(size, '\0');
    file.read(text.data(), size);
    return text;
}

}

TEST_F(Disks, AreOpenedByTheirNamesWhateverTheirLetters)
{
    const std::wstring path = image(L"fat", 64 * MiB, "mkfs.fat -F 32 -n KIOSK \"$image\"");
    const ImageVolumeName shown = m_disks.show(path, 'K', true);

    std::wstring device, guid_path, label;
    ASSERT_EQ(list_dos_devices(L"K:", device), Error::Success);
    EXPECT_EQ(device, shown.device);
    ASSERT_EQ(get_volume_guid_path(device, guid_path), Error::Success);
    EXPECT_EQ(guid_path, shown.guid_path);
    EXPECT_EQ(get_volume_label(guid_path, label), Error::Success);
    EXPECT_EQ(label, L"KIOSK");
    FsType type = FsType::None;
    EXPECT_EQ(get_fs_type(guid_path, type), Error::Success);
    EXPECT_EQ(type, FsType::Fat32);
    bool removable = false;
    EXPECT_EQ(volume_is_removable(device, removable), Error::Success);
    EXPECT_TRUE(removable);
    EXPECT_EQ(GetDriveTypeW(L"K:\\"), UINT(DRIVE_REMOVABLE));
    std::vector<DriveLetterEntry> letters;
    ASSERT_EQ(list_drive_letters(letters), Error::Success);
    EXPECT_TRUE(std::any_of(letters.begin(), letters.end(), [](const DriveLetterEntry& one) {
        return one.letter == L"K" && one.kind == DriveKind::Removable;
    }));

    Volume first, second;
    ASSERT_EQ(first.open_device(device), Error::Success);
    ASSERT_EQ(second.open_device(device), Error::Success);
    EXPECT_EQ(first.close(), Error::Success);
    char boot[512];
    EXPECT_EQ(second.read(boot, sizeof boot), Error::Success);
    EXPECT_EQ(std::string(boot + 0x52, 5), "FAT32");
    uint64_t length = 0;
    EXPECT_EQ(second.length(length), Error::Success);
    EXPECT_EQ(length, 64 * MiB);
}

TEST_F(Disks, TakeAHeaderInTheirLastSectors)
{
    const std::wstring path = image(L"ntfs", 32 * MiB, "mkntfs -F -Q \"$image\"");
    const ImageVolumeName shown = m_disks.show(path, 'K');
    Volume volume;
    ASSERT_EQ(volume.open_device(shown.device), Error::Success);
    ASSERT_EQ(volume.seek(32 * MiB - 32768), Error::Success);
    EXPECT_NE(volume.write(path.data(), 512), Error::Success) << "among the files that Windows shows";
    ASSERT_EQ(volume.lock(), Error::Success);
    {
        BlockIOStream stream(volume, BlockIOStream::Write);
        ASSERT_EQ(stream.write("a header", 8), Error::Success);
        ASSERT_EQ(stream.flush(), Error::Success);
    }
    uint64_t previous = 0;
    ASSERT_EQ(volume.seek(32 * MiB - 32768, &previous), Error::Success);
    EXPECT_EQ(previous, 32 * MiB - 32768 + 512);
    BlockIOStream stream(volume, BlockIOStream::Read);
    std::string text(32768, '\0');
    uint64_t count = 0;
    ASSERT_EQ(stream.read(text.data(), text.size(), count), Error::Success);
    EXPECT_EQ(text.substr(0, 8), "a header");
    EXPECT_EQ(stream.read(text.data(), 1, count), Error::InvalidArgument);
    EXPECT_EQ(text_at(path, 32 * MiB - 32768, 8), "a header");
}

TEST_F(Disks, AreLockedAgainstOthersOnly)
{
    const ImageVolumeName shown = m_disks.show(image(L"raw", MiB), 'K');
    Volume volume, other;
    ASSERT_EQ(volume.open_device(shown.device), Error::Success);
    ASSERT_EQ(other.open_device(shown.device), Error::Success);
    EXPECT_EQ(volume.lock(), Error::Busy);
    other.close();
    ASSERT_EQ(volume.lock(), Error::Success);
    EXPECT_EQ(other.open_device(shown.device), Error::AccessDenied);
    EXPECT_TRUE(volume_is_present(shown.device));
    char sector[512];
    EXPECT_EQ(volume.read(sector, sizeof sector), Error::Success);
    EXPECT_TRUE(volume.unlock());
    EXPECT_FALSE(volume.unlock());
    EXPECT_EQ(other.open_device(shown.device), Error::Success);
    other.close();

    m_disks.behave(shown, REFUSE_LOCK | REFUSE_DISMOUNT);
    EXPECT_EQ(volume.lock(), Error::Busy);
    EXPECT_EQ(volume.dismount(), Error::Failure);
    m_disks.behave(shown, REFUSE_WRITES);
    EXPECT_EQ(volume.write(sector, sizeof sector), Error::WriteProtected);
}

TEST_F(Disks, LoseTheirLettersAndTakeNewOnes)
{
    const ImageVolumeName shown = m_disks.show(image(L"first", MiB, "mkfs.fat \"$image\""), 'K');
    m_disks.show(image(L"second", MiB), 'L');
    std::ofstream("K:\\note.txt") << "here";

    Volume volume;
    ASSERT_EQ(volume.open_device(shown.device), Error::Success);
    EXPECT_EQ(volume.unmount(), Error::Success);
    EXPECT_EQ(GetFileAttributesW(L"K:\\note.txt"), INVALID_FILE_ATTRIBUTES);
    std::wstring mount_path;
    EXPECT_EQ(volume_mount_path(shown.guid_path, mount_path), Error::Success);
    EXPECT_EQ(mount_path, L"");
    char letter = 'x';
    EXPECT_EQ(volume_drive_letter(shown.guid_path, letter), Error::Success);
    EXPECT_EQ(letter, 0);

    EXPECT_EQ(volume.mount_at(L"L:\\"), Error::NotConnected) << "in use";
    ASSERT_EQ(volume.mount_at(L"M:\\"), Error::Success);
    EXPECT_EQ(volume_mount_path(shown.guid_path, mount_path), Error::Success);
    EXPECT_EQ(mount_path, L"M:\\");
    std::wstring guid_path;
    EXPECT_EQ(volume_name_for_mount_point(L"M:\\", guid_path), Error::Success);
    EXPECT_EQ(guid_path, shown.guid_path);
    EXPECT_NE(GetFileAttributesW(L"M:\\note.txt"), INVALID_FILE_ATTRIBUTES);
    EXPECT_NE(GetFileAttributesW((guid_path + L"note.txt").c_str()), INVALID_FILE_ATTRIBUTES);
    EXPECT_EQ(set_volume_label(guid_path, L"Renamed"), Error::Success);
    std::wstring label;
    EXPECT_EQ(get_volume_label(L"M:\\", label), Error::Success);
    EXPECT_EQ(label, L"Renamed");
}

TEST_F(Disks, LieOnSeveralDrives)
{
    const std::wstring first = image(L"first", 4 * MiB), second = image(L"second", 4 * MiB);
    const uint32_t drives[] = {m_disks.add_drive(first), m_disks.add_drive(second)};
    const ImageVolumeName shown = m_disks.add_volume({{drives[0], 0, MiB, MiB}, {drives[1], 0, 2 * MiB, MiB}, {drives[0], 0, 0, MiB}});
    std::vector<VolumeExtent> extents;
    ASSERT_EQ(get_volume_extents(shown.guid_path, extents), Error::Success);
    ASSERT_EQ(extents.size(), 3u);
    EXPECT_EQ(extents[1].disk, drives[1]);
    EXPECT_EQ(extents[1].offset, 2 * MiB);

    Volume volume;
    ASSERT_EQ(volume.open_device(shown.device), Error::Success);
    uint64_t length = 0;
    volume.length(length);
    EXPECT_EQ(length, 3 * MiB);
    ASSERT_EQ(volume.seek(MiB - 512), Error::Success);
    const std::string text(1024, 'x');
    ASSERT_EQ(volume.write(text.data(), text.size()), Error::Success);
    EXPECT_EQ(text_at(first, 2 * MiB - 512, 512) + text_at(second, 2 * MiB, 512), text);
}

TEST_F(Disks, ShowTheirPartitionTable)
{
    const std::wstring path = image(L"disk", 32 * MiB, "printf 'start=2048,size=8192,type=7,bootable\\nstart=10240,type=c\\n' | sfdisk \"$image\"");
    const uint32_t number = m_disks.add_drive(path);
    DriveLayout layout;
    ASSERT_EQ(read_drive_layout(number, layout), Error::Success);
    EXPECT_FALSE(layout.has_guid_table);
    const std::vector<DiskPartitionEntry> partitions = layout.partitions;
    ASSERT_EQ(partitions.size(), 4u);
    EXPECT_EQ(partitions[0].start, MiB);
    EXPECT_EQ(partitions[0].length, 4 * MiB);
    EXPECT_EQ(partitions[0].type, 7);
    EXPECT_EQ(partitions[1].number, 2u);
    EXPECT_EQ(read_drive_layout(99, layout), Error::PathNotFound);

    PhysicalDrive drive;
    ASSERT_EQ(drive.open(L"\\\\.\\PhysicalDrive" + std::to_wstring(number)), Error::Success);
    uint64_t length = 0;
    drive.length(length);
    EXPECT_EQ(length, 32 * MiB);
    uint8_t sector[512];
    ASSERT_EQ(drive.read(sector, sizeof sector), Error::Success);
    EXPECT_EQ(sector[510], 0x55);
    ASSERT_EQ(drive.seek(5 * 512), Error::Success);
    EXPECT_EQ(drive.write("boot code", 9), Error::Failure) << "only whole sectors";
    EXPECT_EQ(drive.write(sector, sizeof sector), Error::Success);
    EXPECT_EQ(text_at(path, 5 * 512 + 510, 2), "\x55\xAA");
    EXPECT_EQ(drive.open(L"\\\\.\\PhysicalDrive99"), Error::Failure);
}

TEST_F(Disks, WithGuidTablesShowWhichPartitionsAreForFiles)
{
    const std::wstring path = image(L"disk", 32 * MiB, R"(printf 'label: gpt
        start=2048, size=2048, type=C12A7328-F81F-11D2-BA4B-00A0C93EC93B
        start=4096, size=8192, type=EBD0A0A2-B9E5-4433-87C0-68B6B72699C7
        start=12288, size=2048, type=DE94BBA4-06D1-4D40-A16A-BFD50179D6AC
        ' | sfdisk "$image")");
    const uint32_t drive = m_disks.add_drive(path);
    const struct { uint64_t offset, length; uint8_t flags; } partitions[] = {
        {MiB, MiB, VolumeFlags::Boot}, {2 * MiB, 4 * MiB, 0}, {6 * MiB, MiB, VolumeFlags::Boot}};
    uint32_t number = 0;
    for (const auto& partition : partitions) {
        const ImageVolumeName volume = m_disks.add_volume({{drive, 0, partition.offset, partition.length}});
        VolumeRecord record;
        EXPECT_EQ(fill_volume_info(volume.device, record), Error::Success);
        EXPECT_EQ(record.kind, VolumeKind::Basic);
        EXPECT_EQ(record.size, partition.length);
        EXPECT_EQ(record.flags, partition.flags) << number;
        ASSERT_EQ(record.partitions.size(), 1u);
        EXPECT_EQ(record.partitions[0].number, ++number);
        EXPECT_EQ(is_system_volume(volume.device), partition.flags != 0);
    }

    const std::wstring dynamic = image(L"dynamic", 32 * MiB, R"(printf 'label: gpt
        start=2048, size=2048, type=E3C9E316-0B5C-4DB8-817D-F92DF00215AE
        start=4096, size=2048, type=5808C8AA-7E8F-42E0-85D2-E1E90434CFB3
        start=8192, size=8192, type=AF9B60A0-1431-4F62-BC68-3311714A69AD
        ' | sfdisk "$image")");
    const ImageVolumeName volume = m_disks.add_volume({{m_disks.add_drive(dynamic), 0, 5 * MiB, MiB}});
    VolumeRecord record;
    EXPECT_NE(fill_volume_info(volume.device, record), Error::Success) << "its database lies elsewhere than on older tables";
    EXPECT_EQ(record.kind, VolumeKind::Dynamic);
    EXPECT_TRUE(is_system_volume(volume.device)) << "nobody knows what it is";
}

TEST_F(Disks, AreListedWithAllThatIsKnown)
{
    const std::wstring disk = image(L"disk", 32 * MiB, "printf 'start=2048,size=8192,type=7\\nstart=10240,type=c\\n' | sfdisk \"$image\"\n"
                                                       "mkfs.fat -n DATA --offset 10240 \"$image\" 27648");
    const uint32_t drive = m_disks.add_drive(disk);
    const ImageVolumeName raw = m_disks.add_volume({{drive, 0, MiB, 4 * MiB}});
    const ImageVolumeName data = m_disks.add_volume({{drive, 0, 5 * MiB, 27 * MiB}}, 'L');
    const ImageVolumeName stick = m_disks.show(image(L"stick", 4 * MiB, "mkfs.fat \"$image\""), 'M', true);
    const ImageVolumeName spanned = m_disks.add_volume({{drive, 0, MiB, MiB}, {drive, 0, 2 * MiB, MiB}});
    std::ofstream("L:\\bootmgr").put(0);

    std::vector<VolumeRecord> volumes;
    ASSERT_EQ(list_volumes(volumes), Error::Success);
    const auto find = [&](const ImageVolumeName& name) {
        const auto found = std::find_if(volumes.begin(), volumes.end(), [&](const VolumeRecord& one) { return one.name == name.device; });
        return found == volumes.end() ? VolumeRecord() : *found;
    };
    VolumeRecord record = find(raw);
    EXPECT_FALSE(record.incomplete);
    EXPECT_EQ(record.mount_path, L"");
    EXPECT_EQ(record.fs_type, FsType::None);
    EXPECT_EQ(record.size, 4 * MiB);
    EXPECT_EQ(record.kind, VolumeKind::Basic);
    ASSERT_EQ(record.partitions.size(), 1u);
    EXPECT_EQ(record.partitions[0].disk, drive);
    EXPECT_EQ(record.partitions[0].number, 1u);

    record = find(data);
    EXPECT_FALSE(record.incomplete);
    EXPECT_EQ(record.mount_path, L"L:\\");
    EXPECT_EQ(record.label, L"DATA");
    EXPECT_EQ(record.fs_type, FsType::Fat);
    EXPECT_EQ(record.flags, VolumeFlags::Boot);
    EXPECT_FALSE(record.removable);
    EXPECT_EQ(record.partitions.at(0).offset, 5 * MiB);

    record = find(stick);
    EXPECT_FALSE(record.incomplete);
    EXPECT_TRUE(record.removable);

    record = find(spanned);
    EXPECT_TRUE(record.incomplete);
    EXPECT_EQ(record.size, 2 * MiB);
    m_disks.remove(stick);
    volumes.clear();
    ASSERT_EQ(list_volumes(volumes), Error::Success);
    EXPECT_EQ(find(stick).name, L"");
}

TEST_F(Disks, KeepTheirDynamicVolumesInADatabase)
{
    const std::wstring path = m_folder / L"dynamic";
    const std::vector<uint8_t> disk = dynamic_disk(spanned);
    std::ofstream(std::filesystem::path(path), std::ios::binary).write(reinterpret_cast<const char*>(disk.data()), disk.size());
    const uint32_t drive = m_disks.add_drive(path);
    const ImageExtent extent{drive, 0, 63 * 512, 1000 * 512};
    const ImageVolumeName known = m_disks.add_volume({extent}, 'K', L"00112233-4455-6677-8899-AABBCCDDEEFF");
    const ImageVolumeName unknown = m_disks.add_volume({extent});

    VolumeRecord record;
    EXPECT_EQ(fill_volume_info(known.device, record), Error::Success);
    EXPECT_EQ(record.kind, VolumeKind::Dynamic);
    EXPECT_EQ(record.size, 3000u * 512);
    ASSERT_EQ(record.partitions.size(), 2u);
    EXPECT_EQ(record.partitions[1].disk, 2u);
    EXPECT_EQ(record.partitions[1].number, 3u);
    EXPECT_EQ(fill_volume_info(unknown.device, record), Error::NotFound);
    EXPECT_TRUE(record.incomplete);

    uint32_t disk_number = 0, partition = 0;
    for (const char* name : {"", "Disk", "Disk1", "Disk1-", "Disk1-1x", "Disk-1", "Volume1-01", "Disk99999999999-1"})
        EXPECT_EQ(parse_ldm_partition_name(name, disk_number, partition), Error::UnsupportedFormat) << name;
}

TEST_F(Disks, KeepNothingAfterAWipe)
{
    const std::wstring path = image(L"secret", 3 * MiB + 512, "yes secret | head -c 3146240 > \"$image\"");
    const ImageVolumeName shown = m_disks.show(path, 'K');
    ErrorCode error = Error::Success;
    const auto algorithm = WipeAlgorithm::create(WipeAlgorithmId::GOST, error);
    EXPECT_EQ(PartitionWiper(*algorithm).wipe(shown.device, nullptr), Error::Success);
    EXPECT_EQ(text_at(path, 0, 3 * MiB + 512).find("secret"), std::string::npos);

    m_disks.behave(shown, REFUSE_WRITES);
    EXPECT_EQ(PartitionWiper(*algorithm).wipe(shown.device, nullptr), Error::WriteProtected);
    m_disks.remove(shown);
    EXPECT_NE(PartitionWiper(*algorithm).wipe(shown.device, nullptr), Error::Success);
}
