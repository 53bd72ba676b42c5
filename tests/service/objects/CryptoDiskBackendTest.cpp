#include "common/paths/Folders.h"
#include "service/objects/CryptoObjectManager.h"
#include "service/objects/backends/CryptoDiskBackend.h"
#include "service/objects/backends/InPlacePreparation.h"
#include "service/objects/lists/WorkJournal.h"
#include "service/requests/DiskInterface.h"
#include "standins/disks/ImageDisks.h"
#include "standins/host/HostProgram.h"
#include "storage/filesystems/NTFSVolume.h"
#include "storage/volumes/MountPoints.h"
#include "storage/volumes/Volume.h"
#include "tests/support/TemporaryFolder.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <windows.h>

namespace {

constexpr uint64_t MiB = 1024 * 1024;
constexpr uint64_t HeaderArea = 32768;

class EncryptedDisk : public testing::Test {
protected:
    void SetUp() override
    {
        KeyMaterial key;
        key.generate();
        header.guid.generate();
        header.version = backend.header_version();
        ASSERT_EQ(header.password.encrypt(L"password", key), Error::Success);
    }

    // `make` is a line of the host's shell that works on the file "$image".
    ImageVolumeName show(const std::string& make)
    {
        host(make);
        return disks.show(m_image, 'K');
    }
    void host(const std::string& line)
    {
        std::string output;
        EXPECT_EQ(run_on_host("image='" + host_path(m_image) + "'\ncd \"$(dirname \"$image\")\"\n" + line, &output), 0) << output;
    }
    std::string content(uint64_t offset, uint64_t size)
    {
        std::ifstream file(std::filesystem::path(m_image), std::ios::binary);
        file.seekg(offset);
        std::string text(size, '\0');
        file.read(text.data(), size);
        return text;
    }
    static std::wstring mount_path(const ImageVolumeName& volume)
    {
        std::wstring path;
        EXPECT_EQ(volume_mount_path(volume.guid_path, path), Error::Success);
        return path;
    }

    CryptoDiskBackend backend;
    CryptoHeaderInfo header;
    TaskProgress progress;
    ImageDisks disks;

private:
    const TemporaryFolder m_folder;
    const std::wstring m_image = m_folder / L"disk";
};

}

TEST_F(EncryptedDisk, IsFoundByItsHeaderUntilThatIsErased)
{
    // Like enciphered data, these may look like the start of a partition table.
    const ImageVolumeName disk = show("head -c 4194304 /dev/zero | tr '\\0' '\\356' >\"$image\"");
    const std::string before = content(0, 4 * MiB - HeaderArea);
    EXPECT_EQ(backend.probe(disk.device, header), Error::UnsupportedFormat);
    ASSERT_EQ(backend.create(disk.device, CreationMethod::NewVolume, header, progress), Error::Success);
    EXPECT_EQ(content(0, before.size()), before);
    EXPECT_EQ(mount_path(disk), L"");

    CryptoHeaderInfo found;
    ASSERT_EQ(backend.read_header(disk.device, found), Error::Success);
    EXPECT_EQ(found.data_size, 4 * MiB - HeaderArea);
    EXPECT_EQ(found.data_offset, 0u);
    EXPECT_EQ(found.data_type, Encrypted);
    EXPECT_EQ(found.cipher_mode, 4u);
    EXPECT_EQ(backend.probe(disk.device, header), Error::Success);
    std::wstring path;
    EXPECT_EQ(backend.find_by_guid(header.guid, path), Error::Success);
    EXPECT_EQ(path, disk.device);

    EXPECT_TRUE(backend.is_only_one(disk.device, header));
    EXPECT_FALSE(backend.is_only_one(L"\\Device\\HarddiskVolume99", header));

    found.guid.generate();
    EXPECT_EQ(backend.probe(disk.device, found), Error::NotFound);
    EXPECT_EQ(backend.find_by_guid(found.guid, path), Error::NotFound);

    found.data_size = 1 * MiB; // what else is there lies before the data
    ASSERT_EQ(backend.write_header(disk.device, found), Error::Success);
    ASSERT_EQ(backend.read_header(disk.device, found), Error::Success);
    EXPECT_EQ(found.data_offset, 3 * MiB - HeaderArea);
    found.data_size = 4 * MiB; // more than the disk has
    ASSERT_EQ(backend.write_header(disk.device, found), Error::Success);
    EXPECT_EQ(backend.read_header(disk.device, found), Error::MalformedData);

    ASSERT_EQ(backend.erase_header(disk.device), Error::Success);
    EXPECT_EQ(backend.read_header(disk.device, found), Error::UnsupportedFormat);
}

TEST_F(EncryptedDisk, IsNotLookedForOnDrivesThatMaySleep)
{
    const ImageVolumeName disk = show("truncate -s 4M \"$image\"");
    std::wstring path;
    EXPECT_EQ(backend.find_again(header.guid, path), Error::NotFound);
    ASSERT_EQ(backend.create(disk.device, CreationMethod::NewVolume, header, progress), Error::Success);
    EXPECT_EQ(backend.find_again(header.guid, path), Error::NotFound); // as it has not read the drive again

    const TemporaryFolder folder;
    const std::wstring stick = folder / L"stick";
    std::ofstream{std::filesystem::path(stick)};
    std::filesystem::resize_file(stick, 1 * MiB);
    disks.show(stick);
    EXPECT_EQ(backend.find_again(header.guid, path), Error::Success);
    EXPECT_EQ(path, disk.device);
}

TEST_F(EncryptedDisk, ShowsNothingOfWhatWasThere)
{
    const ImageVolumeName disk = show("yes secret | head -c 4194304 >\"$image\"");
    ASSERT_EQ(backend.create(disk.device, CreationMethod::NewRandomVolume, header, progress), Error::Success);
    EXPECT_EQ(progress.values().state, TaskProgressState::Done);
    EXPECT_EQ(content(0, 4 * MiB).find("secret"), std::string::npos);
    EXPECT_EQ(backend.probe(disk.device, header), Error::Success);
}

TEST_F(EncryptedDisk, KeepsItsFilesWhenItIsEncryptedInPlace)
{
    const struct { const char* make; const char* judge; uint64_t size; uint64_t reserve; } cases[] = {
        {"truncate -s 20M \"$image\" && mkfs.fat -F 16 -s 1 \"$image\" && seq 2000000 | head -c 9000000 >numbers && "
         "mcopy -i \"$image\" numbers ::first && mcopy -i \"$image\" numbers ::second && mdel -i \"$image\" ::first",
         "fsck.fat -n \"$image\" && mcopy -n -i \"$image\" ::second copy && cmp numbers copy", 20 * MiB, 2094592},
        {"truncate -s 1G \"$image\" && mkfs.fat -F 32 \"$image\" && seq 1000000 >numbers && mcopy -i \"$image\" numbers ::second",
         "fsck.fat -n \"$image\" && mcopy -n -i \"$image\" ::second copy && cmp numbers copy", 1024 * MiB, 5243392},
        {"truncate -s 40M \"$image\" && mkntfs -F -Q \"$image\" && seq 1000000 >numbers && ntfscp \"$image\" numbers second",
         "ntfsfix -d \"$image\" && ntfsfix -n \"$image\" && ntfscat \"$image\" second | cmp numbers -", 40 * MiB, 4191744},
    };
    for (const auto& volume : cases) {
        SCOPED_TRACE(volume.make);
        const ImageVolumeName disk = show(volume.make);
        EXPECT_EQ(backend.create(disk.device, CreationMethod::EncryptInPlace, header, progress), Error::Success);
        EXPECT_EQ(content(volume.size - HeaderArea - 1024, 1024), std::string(1024, '\0'));
        CryptoHeaderInfo found;
        EXPECT_EQ(backend.read_header(disk.device, found), Error::Success);
        EXPECT_EQ(found.data_type, EncryptingInPlace);
        EXPECT_EQ(found.data_size, volume.size - HeaderArea);
        EXPECT_EQ(found.transform_second, volume.reserve);
        disks.remove(disk);
        host(volume.judge);
    }
}

TEST_F(EncryptedDisk, KeepsItsFilesWhereverItsDriveFailsWhileItIsMade)
{
    const std::string files = "mcopy -n -i \"$image\" ::second copy && cmp numbers copy && rm copy";
    ErrorCode result = Error::Failure;
    for (uint32_t writes = 1; result != Error::Success; ++writes) {
        SCOPED_TRACE(writes);
        const ImageVolumeName disk = show("truncate -s 4M \"$image\" && mkfs.fat -F 12 -s 8 \"$image\" && "
                                          "seq 2000000 | head -c 1900000 >numbers && mcopy -i \"$image\" numbers ::first && "
                                          "mcopy -i \"$image\" numbers ::second && mdel -i \"$image\" ::first");
        disks.behave(disk, 0, 0, writes);
        result = backend.create(disk.device, CreationMethod::EncryptInPlace, header, progress);
        host(files);
        if (result != Error::Success) {
            EXPECT_EQ(mount_path(disk), L"K:\\");
            disks.behave(disk, 0);
            const ErrorCode retried = backend.create(disk.device, CreationMethod::EncryptInPlace, header, progress);
            EXPECT_TRUE(retried == Error::Success || retried == Error::AlreadyExists) << retried; // it can be opened then
            host(files);
        }
        EXPECT_EQ(backend.probe(disk.device, header), Error::Success);
        disks.remove(disk);
        if (HasFailure())
            return;
    }
}

TEST_F(EncryptedDisk, GetsNoHeaderAmongTheFilesThatItWasGivenElsewhere)
{
    const ImageVolumeName disk = show("truncate -s 4M \"$image\"");
    ASSERT_EQ(backend.create(disk.device, CreationMethod::NewVolume, header, progress), Error::Success);
    host("mkfs.fat \"$image\"");
    const std::string before = content(0, 4 * MiB);
    for (const uint32_t refusal : {uint32_t(REFUSE_LOCK), 0u}) { // while they are in use, too
        disks.behave(disk, refusal);
        EXPECT_EQ(backend.write_header(disk.device, header), Error::UnsupportedFormat);
    }
    EXPECT_EQ(content(0, 4 * MiB), before);
    EXPECT_EQ(backend.erase_own_header(disk.device, header), Error::OtherObject) << "what is there now is nobody's to destroy";
    EXPECT_NE(backend.probe(disk.device, header), Error::Success);
}

TEST_F(EncryptedDisk, HasALetterAgainAfterTheServiceWasKilledWhileItWasMade)
{
    const ImageVolumeName disk = show("truncate -s 20M \"$image\" && mkfs.fat \"$image\"");
    ASSERT_EQ(backend.create(disk.device, CreationMethod::EncryptInPlace, header, progress), Error::Success);
    EXPECT_EQ(mount_path(disk), L"");
    UnfinishedWork work;
    work.guid = header.guid;
    work.object_kind = CryptoObjectKind::Disk;
    work.path = disk.device;
    WorkJournal::keep(work);
    UserToken service;
    ASSERT_EQ(service.open_current(), Error::Success);
    const TemporaryFolder data;
    CryptoObjectManager(make_disk_object, L"CryptoDisks").load(service, data / L"tovex.ini");
    EXPECT_NE(mount_path(disk), L"");
    EXPECT_EQ(backend.probe(disk.device, header), Error::UnsupportedFormat);
}

TEST_F(EncryptedDisk, IsLeftAsItWasWhenItCannotBeMade)
{
    ImageVolumeName disk = show("truncate -s 4M \"$image\" && mkfs.fat -s 1 \"$image\" && "
                                "head -c 3900000 /dev/zero >full && mcopy -i \"$image\" full ::");
    const std::string before = content(0, 4 * MiB);
    const auto refuse = [&](CreationMethod method) {
        const ErrorCode result = backend.create(disk.device, method, header, progress);
        EXPECT_EQ(progress.error(), result);
        EXPECT_EQ(content(0, 4 * MiB), before);
        EXPECT_EQ(mount_path(disk), L"K:\\");
        return result;
    };
    EXPECT_EQ(refuse(CreationMethod::EncryptInPlace), Error::NoSpace);
    EXPECT_EQ(refuse(CreationMethod(7)), Error::InvalidArgument);
    disks.behave(disk, REFUSE_LOCK);
    EXPECT_EQ(refuse(CreationMethod::NewVolume), Error::Busy);
    disks.behave(disk, REFUSE_DISMOUNT);
    EXPECT_EQ(refuse(CreationMethod::NewVolume), Error::Failure);
    disks.behave(disk, REFUSE_WRITES);
    EXPECT_EQ(refuse(CreationMethod::NewRandomVolume), Error::WriteProtected);
    disks.behave(disk, 0);
    std::ofstream("K:\\bootmgr") << "starts Windows";
    EXPECT_EQ(refuse(CreationMethod::NewVolume), Error::AccessDenied);
    std::filesystem::remove("K:\\bootmgr");
    header.password = KeyContainerPassword();
    EXPECT_EQ(refuse(CreationMethod::NewVolume), Error::InvalidArgument);
}

TEST_F(EncryptedDisk, IsLeftAsItWasWhenItsFileSystemWasNotShortened)
{
    const ImageVolumeName disk = show("truncate -s 20M \"$image\" && mkntfs -F -Q \"$image\"");
    const std::string before = content(0, 20 * MiB);
    Volume volume;
    ASSERT_EQ(volume.open_device(disk.device), Error::Success);
    EXPECT_EQ(InPlacePreparation(volume, FsType::Ntfs, 0).run(header), Error::NoSpace);
    EXPECT_EQ(content(0, 20 * MiB), before);
}

TEST_F(EncryptedDisk, StaysNtfsWithoutTheProgramThatShortensIt)
{
    std::wstring programs;
    ASSERT_EQ(module_folder(programs), 0);
    const std::filesystem::path program = programs + L"ntfsresize.exe", hidden = programs + L"hidden.exe";
    const ImageVolumeName disk = show("truncate -s 20M \"$image\" && mkntfs -F -Q \"$image\"");
    const std::string before = content(0, 20 * MiB);
    std::filesystem::rename(program, hidden);
    EXPECT_EQ(backend.create(disk.device, CreationMethod::EncryptInPlace, header, progress), Error::NoNtfsResize);
    std::filesystem::rename(hidden, program);
    EXPECT_EQ(content(0, 20 * MiB), before);
    EXPECT_EQ(mount_path(disk), L"K:\\");
}
