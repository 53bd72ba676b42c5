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
        run_windows_from({{drive, 0, (First + Size) * SectorSize, Size * SectorSize}});

        header.version = backend.header_version();
        header.guid.generate();
        header.cipher_id = 2;
        KeyMaterial key;
        key.generate();
        EXPECT_EQ(header.password.encrypt(L"password", key), Error::Success);
    }

    void run_windows_from(const std::vector<ImageExtent>& extents)
    {
        if (windows.number)
            disks.remove(windows);
        windows = disks.add_volume(extents, 'S');
        std::filesystem::create_directory(std::filesystem::path(windows.files) / L"Windows");
    }
    ErrorCode create(CreationMethod method = CreationMethod::EncryptInPlace)
    {
        TaskProgress progress;
        const ErrorCode result = backend.create(windows.device, method, header, progress);
        EXPECT_FALSE(progress.is_running());
        return result;
    }
    // The drive as it is now, with all its volumes. Answers the one like Windows' own.
    ImageVolumeName connect_copy()
    {
        std::filesystem::copy_file(image, copy);
        const uint32_t number = disks.add_drive(copy.wstring());
        disks.add_volume({{number, 0, First * SectorSize, Size * SectorSize}});
        return disks.add_volume({{number, 0, (First + Size) * SectorSize, Size * SectorSize}}, 'E');
    }
    void write_drive(const std::vector<uint8_t>& content) const
    {
        std::ofstream(image, std::ios::binary).write(reinterpret_cast<const char*>(content.data()), content.size());
    }
    static std::vector<uint8_t> read_file(const std::filesystem::path& path)
    {
        std::ifstream file(path, std::ios::binary);
        return {std::istreambuf_iterator<char>(file), {}};
    }
    std::vector<uint8_t> drive_now() const { return read_file(image); }
    std::string filters() const
    {
        const std::string key = "System\\CurrentControlSet\\Enum\\ROOT\\IMAGEVOLUME\\" + std::to_string(windows.number);
        char list[100] = "";
        DWORD size = sizeof list;
        RegGetValueA(HKEY_LOCAL_MACHINE, key.c_str(), "UpperFilters", RRF_RT_REG_MULTI_SZ, nullptr, list, &size);
        return list; // the first one
    }

    TemporaryFolder folder;
    const std::filesystem::path image = folder.path() / L"drive.img", copy = folder.path() / L"copy.img";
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
    run_windows_from({{disks.add_drive(modern.wstring()), 0, 2048 * SectorSize, 2048 * SectorSize}});
    EXPECT_EQ(create(), Error::GuidPartitionTable);
}

TEST_F(SystemDiskBackendTest, RefusesAVolumeOfSeveralParts)
{
    FilterDriverStandIn driver;
    run_windows_from({{drive, 0, First * SectorSize, SectorSize * 10}, {drive, 0, (First + 20) * SectorSize, SectorSize * 10}});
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

TEST_F(SystemDiskBackendTest, NeverTakesACopyOfTheDriveForWindowsOwn)
{
    FilterDriverStandIn driver;
    ASSERT_EQ(create(), Error::Success);
    const ImageVolumeName twin = connect_copy();
    const std::vector<uint8_t> copied = read_file(copy);
    EXPECT_EQ(backend.probe(windows.device, header), Error::Success);
    EXPECT_EQ(backend.probe(twin.device, header), Error::NotFound);
    std::wstring path;
    EXPECT_EQ(backend.find_by_guid(header.guid, path), Error::Success);
    EXPECT_EQ(path, windows.device);

    // Windows may have given the copy the name that somebody remembers.
    header.data_type = Encrypted;
    EXPECT_EQ(backend.write_header(twin.device, header), Error::Success);
    CryptoHeaderInfo found;
    ASSERT_EQ(backend.read_header(twin.device, found), Error::Success);
    EXPECT_EQ(found.data_type, Encrypted);
    EXPECT_TRUE(backend.is_enciphered(twin.device));
    EXPECT_EQ(backend.delete_storage(twin.device), Error::NotReady);
    EXPECT_EQ(read_file(copy), copied);

    disks.remove(windows); // not even when it is all there is
    EXPECT_EQ(backend.find_by_guid(header.guid, path), Error::NoDevice);
    EXPECT_TRUE(backend.is_enciphered(twin.device));
    windows = twin;
    EXPECT_NE(create(), Error::Success);
    EXPECT_EQ(read_file(copy), copied);
}

TEST_F(SystemDiskBackendTest, PreparesOnlyTheVolumeThatWindowsRunsFrom)
{
    FilterDriverStandIn driver;
    std::swap(windows, start_files);
    EXPECT_EQ(create(), Error::InvalidArgument);
    EXPECT_EQ(drive_now(), before);
}

// Nobody would ever be asked for the password, and nothing encrypted.
TEST_F(SystemDiskBackendTest, RefusesADriveFromWhichTheComputerDoesNotStart)
{
    FilterDriverStandIn driver;
    const ImageVolumeName other = connect_copy();
    constexpr wchar_t key[] = L"SYSTEM\\Setup", name[] = L"SystemPartition";
    const auto start_from = [&](const std::wstring& volume) {
        RegSetKeyValueW(HKEY_LOCAL_MACHINE, key, name, REG_SZ, volume.c_str(), (volume.size() + 1) * sizeof(wchar_t));
    };
    start_from(other.device);
    EXPECT_EQ(create(), Error::OtherStartDrive);
    EXPECT_EQ(drive_now(), before);
    start_from(start_files.device);
    EXPECT_EQ(create(), Error::Success);
    RegDeleteKeyValueW(HKEY_LOCAL_MACHINE, key, name);
}

TEST_F(SystemDiskBackendTest, PutsBackWhatTheNextStartNeeds)
{
    FilterDriverStandIn driver;
    CryptoObjectSettings lost;
    EXPECT_NE(backend.find_unlisted(lost), Error::Success);
    ASSERT_EQ(create(), Error::Success);
    EXPECT_EQ(backend.find_unlisted(lost), Error::Success);
    EXPECT_EQ(lost.guid, header.guid);
    EXPECT_EQ(lost.path, windows.device);
    EXPECT_EQ(lost.letter, 'S');

    const std::vector<uint8_t> installed = drive_now();
    std::vector<uint8_t> changed = installed;
    std::fill_n(&changed[20 * SectorSize], 3 * SectorSize, 0x77);
    write_drive(changed);
    remove_volume_upper_filter("ZELT_Driver");
    Guid other;
    other.generate();
    backend.prepare_next_start(other);
    EXPECT_EQ(drive_now(), changed) << "this object is on no drive";
    backend.prepare_next_start(header.guid);
    EXPECT_EQ(drive_now(), installed);
    EXPECT_EQ(filters(), "ZELT_Driver");
    EXPECT_EQ(backend.may_convert(windows.device, header), Error::NotReady) << "the driver sits there from the next start on";

    // Some write over the second header too.
    constexpr size_t code_end = BootArea::States[1] * SectorSize;
    std::fill(&changed[code_end], &changed[BootArea::CodeSum * SectorSize], 0x77);
    write_drive(changed);
    CryptoSystemDiskBackend().prepare_next_start(header.guid);
    EXPECT_EQ(drive_now(), changed) << "an older version never had one";
    backend.prepare_next_start(header.guid);
    EXPECT_TRUE(std::equal(installed.begin(), installed.begin() + code_end, drive_now().begin()));

    // And do so before the service starts, when the filter driver has been at work.
    const auto start_after = [&](uint32_t counter, uint64_t partition_offset) {
        ConversionProgress progress{counter, 0, partition_offset, 0, 0, {}};
        progress.sum = progress.sum_of_rest();
        std::memcpy(&changed[BootArea::States[0] * SectorSize], &progress, sizeof progress);
        write_drive(changed);
        CryptoSystemDiskBackend().prepare_next_start(header.guid);
    };
    start_after(100 * SectorSize, 0);
    EXPECT_TRUE(drive_now() == changed) << "an older driver kept the converted bytes there, which this boot code would take for plain";
    start_after(1, (First + Size) * SectorSize);
    EXPECT_TRUE(std::equal(installed.begin(), installed.begin() + code_end, drive_now().begin()));

    EXPECT_EQ(backend.delete_storage(windows.device), Error::Success);
    EXPECT_NE(backend.find_unlisted(lost), Error::Success);
}

// "Shut down" would write to the disk past the filter driver, and the next start would not need the password.
TEST_F(SystemDiskBackendTest, WindowsReallyShutsDownWhileItsPartitionIsEncrypted)
{
    constexpr wchar_t key[] = L"SYSTEM\\CurrentControlSet\\Control\\Session Manager\\Power", name[] = L"HiberbootEnabled";
    constexpr DWORD none = 9;
    const auto set = [&](DWORD value) {
        value == none ? RegDeleteKeyValueW(HKEY_LOCAL_MACHINE, key, name)
                      : RegSetKeyValueW(HKEY_LOCAL_MACHINE, key, name, REG_DWORD, &value, sizeof value);
    };
    const auto setting = [&] {
        DWORD value = none, size = sizeof value;
        RegGetValueW(HKEY_LOCAL_MACHINE, key, name, RRF_RT_REG_DWORD, nullptr, &value, &size);
        return value;
    };
    FilterDriverStandIn driver;
    for (const DWORD before : {DWORD(1), DWORD(0), none}) {
        set(before);
        ASSERT_EQ(create(), Error::Success);
        EXPECT_EQ(setting(), 0u);
        set(1); // an update of Windows
        backend.prepare_next_start(header.guid);
        EXPECT_EQ(setting(), 0u);
        ASSERT_EQ(backend.delete_storage(windows.device), Error::Success);
        EXPECT_EQ(setting(), before);
        ASSERT_EQ(backend.delete_storage(windows.device), Error::Success) << "after a power failure";
        EXPECT_EQ(setting(), before);
    }
    set(0);
    ASSERT_EQ(create(), Error::Success);
    set(1); // by the user
    ASSERT_EQ(backend.delete_storage(windows.device), Error::Success);
    EXPECT_EQ(setting(), 1u);
}
