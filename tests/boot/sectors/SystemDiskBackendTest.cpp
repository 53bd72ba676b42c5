#include "service/objects/backends/CryptoSystemDiskBackend.h"

#include "boot/SystemPartition.h"
#include "standins/disks/ImageDisks.h"
#include "standins/host/HostProgram.h"
#include "standins/zelt/FilterDriverStandIn.h"
#include "storage/driver/VolumeFilters.h"
#include "tests/boot/MemoryDrive.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <cstring>
#include <fstream>
#include <iterator>

namespace {

// A drive with two partitions, on whose second one Windows stands.
class SystemDiskBackendTest : public testing::Test {
protected:
    static constexpr uint32_t First = 64, Size = 1024; // sectors

    SystemDiskBackendTest() : before((First + 2 * Size) * SectorSize)
    {
        for (size_t i = BootRecord::PartitionTable + 64; i < before.size(); ++i)
            before[i] = uint8_t(i % 253);
        for (uint32_t i = 0; i < 2; ++i) {
            uint8_t* const entry = &before[BootRecord::PartitionTable + i * 16];
            const uint32_t sectors[] = {First + i * Size, Size};
            entry[0] = i == 0 ? 0x80 : 0;
            entry[4] = 7;
            std::memcpy(entry + 8, sectors, sizeof sectors);
        }
        before[First * SectorSize + 510] = 0x55;
        before[First * SectorSize + 511] = 0xAA;
        write_drive(before);
        drive = disks.add_drive(image.wstring());
        start_files = disks.add_volume({{drive, 0, First * SectorSize, Size * SectorSize}});
        windows = disks.add_volume({{drive, 0, (First + Size) * SectorSize, Size * SectorSize}}, 'S');

        header.version = backend.header_version();
        header.guid.generate();
        header.cipher_id = 2;
        KeyMaterial key;
        key.generate();
        EXPECT_EQ(header.password.encrypt(L"password", key), Error::Success);
    }

    ErrorCode create(CreationMethod method = CreationMethod::EncryptInPlace)
    {
        TaskProgress progress;
        const ErrorCode result = backend.create(windows.device, method, header, progress);
        EXPECT_FALSE(progress.is_running());
        return result;
    }
    void write_drive(const std::vector<uint8_t>& content) const
    {
        std::ofstream(image, std::ios::binary).write(reinterpret_cast<const char*>(content.data()), content.size());
    }
    std::vector<uint8_t> drive_now() const
    {
        std::ifstream file(image, std::ios::binary);
        return {std::istreambuf_iterator<char>(file), {}};
    }
    std::string filters() const
    {
        const std::string key = "System\\CurrentControlSet\\Enum\\ROOT\\IMAGEVOLUME\\" + std::to_string(windows.number);
        char list[100] = "";
        DWORD size = sizeof list;
        RegGetValueA(HKEY_LOCAL_MACHINE, key.c_str(), "UpperFilters", RRF_RT_REG_MULTI_SZ, nullptr, list, &size);
        return list; // the first one
    }

    TemporaryFolder folder;
    const std::filesystem::path image = folder.path() / L"drive.img";
    std::vector<uint8_t> before;
    ImageDisks disks;
    uint32_t drive = 0;
    ImageVolumeName start_files, windows;
    CryptoSystemDiskBackend backend;
    CryptoHeaderInfo header;
};

}

TEST_F(SystemDiskBackendTest, PreparesTheDriveAndLeavesItAsItWas)
{
    FilterDriverStandIn driver;
    ASSERT_EQ(create(), Error::Success);
    EXPECT_EQ(filters(), "ZELT_Driver");
    DWORD start = 9, size = sizeof start;
    RegGetValueW(HKEY_LOCAL_MACHINE, L"SYSTEM\\CurrentControlSet\\Services\\ZELT_Driver", L"Start", RRF_RT_REG_DWORD, nullptr,
                 &start, &size);
    EXPECT_EQ(start, 0u) << "with Windows itself";

    CryptoHeaderInfo found;
    ASSERT_EQ(backend.read_header(start_files.device, found), Error::Success) << "through any volume of the drive";
    EXPECT_EQ(found.guid, header.guid);
    EXPECT_EQ(found.cipher_mode, 5u);
    EXPECT_EQ(found.data_type, 1u);
    EXPECT_EQ(found.data_size, Size * SectorSize);
    uint64_t offset = 0;
    std::memcpy(&offset, &drive_now()[BootRecord::PartitionOffset], sizeof offset);
    EXPECT_EQ(offset, (First + Size) * SectorSize);
    std::wstring path;
    EXPECT_EQ(backend.find_by_guid(header.guid, path), Error::Success);
    EXPECT_EQ(path, windows.device) << "all volumes of the drive have its header";
    Guid other;
    other.generate();
    EXPECT_EQ(backend.find_by_guid(other, path), Error::NotFound);

    EXPECT_EQ(backend.may_convert(path, found), Error::NotReady) << "the computer has not started through this header";
    found.guid = other;
    EXPECT_EQ(backend.may_convert(path, found), Error::Success);
    found.data_size += SectorSize;
    EXPECT_EQ(backend.may_convert(path, found), Error::VolumeShrunk);

    const auto convert = [&](uint64_t converted) {
        std::vector<uint8_t> content = drive_now();
        put_progress(content, {1, 0, offset, converted, 0, {}});
        write_drive(content);
    };
    convert(SectorSize);
    EXPECT_EQ(backend.delete_storage(windows.device), Error::NotReady);
    EXPECT_EQ(filters(), "ZELT_Driver") << "as long as a sector is enciphered";
    convert(0);
    ASSERT_EQ(backend.delete_storage(start_files.device), Error::Success) << "volumes may have got each other's names";
    EXPECT_EQ(drive_now(), before);
    EXPECT_EQ(filters(), "");
}

TEST_F(SystemDiskBackendTest, RefusesWhatTheBootCodeCannotOpen)
{
    FilterDriverStandIn driver;
    EXPECT_EQ(create(CreationMethod::NewVolume), Error::InvalidArgument);
    header.cipher_id = 4;
    EXPECT_EQ(create(), Error::InvalidArgument);
    header.cipher_id = 1;
    header.password.clear();
    EXPECT_EQ(create(), Error::InvalidArgument) << "without a password";
    RegDeleteKeyValueW(HKEY_LOCAL_MACHINE, L"SYSTEM\\CurrentControlSet\\Services\\ZELT_Driver", L"ImagePath");
    EXPECT_EQ(create(), Error::DriverNotFound) << "Windows could not load it, nor start then";
    EXPECT_EQ(drive_now(), before);
}

TEST_F(SystemDiskBackendTest, RefusesADriveWithAGuidTable)
{
    FilterDriverStandIn driver;
    const std::filesystem::path modern = folder.path() / L"modern.img";
    std::ofstream(modern).put(0);
    std::filesystem::resize_file(modern, 4 << 20);
    ASSERT_EQ(run_on_host("printf 'label: gpt\nstart=2048,size=2048,type=EBD0A0A2-B9E5-4433-87C0-68B6B72699C7\n' | sfdisk '"
                          + host_path(modern.wstring()) + "'"), 0);
    windows = disks.add_volume({{disks.add_drive(modern.wstring()), 0, 2048 * SectorSize, 2048 * SectorSize}}, 'T');
    EXPECT_EQ(create(), Error::GuidPartitionTable);
}

TEST_F(SystemDiskBackendTest, RefusesAVolumeOfSeveralParts)
{
    FilterDriverStandIn driver;
    windows = disks.add_volume({{drive, 0, First * SectorSize, SectorSize * 10}, {drive, 0, (First + 20) * SectorSize, SectorSize * 10}});
    EXPECT_EQ(create(), Error::InvalidArgument);
    EXPECT_EQ(drive_now(), before);
}

TEST_F(SystemDiskBackendTest, PutsEverythingBackWhenTheFilterDriverCannotSitOnTheVolume)
{
    FilterDriverStandIn driver;
    wchar_t key[200];
    swprintf(key, std::size(key), L"System\\CurrentControlSet\\Control\\DeviceClasses\\{53f5630d-b6bf-11d0-94f2-00a0c91efb8b}\\##?#"
                                  IMAGE_VOLUME_INTERFACE, windows.number);
    ASSERT_EQ(RegDeleteTreeW(HKEY_LOCAL_MACHINE, key), ERROR_SUCCESS);
    EXPECT_EQ(create(), Error::Failure);
    EXPECT_EQ(drive_now(), before);
}
