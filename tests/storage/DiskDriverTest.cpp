#include "common/streams/File.h"
#include "standins/brask/DiskDriverStandIn.h"
#include "storage/driver/DiskDriverControl.h"
#include "storage/driver/DriverService.h"
#include "storage/volumes/DriveLetters.h"
#include "storage/volumes/MountPoints.h"
#include "storage/volumes/VolumeInformation.h"
#include "tests/support/TemporaryFolder.h"

#include <cstring>
#include <gtest/gtest.h>
#include <windows.h>

namespace {

class DiskDriver : public testing::Test {
protected:
    DiskDriver()
    {
        File file;
        EXPECT_EQ(file.create(m_folder / L"a.box", File::WriteOnly, true), Error::Success);
        m_params.path = m_folder / L"a.box";
        m_params.key = m_key.data();
        m_params.key_length = m_key.size();
        m_params.cipher_id = 2;
        m_params.drive_letter = 'R';
        EXPECT_EQ(m_params.guid.generate(), Error::Success);
    }

    ~DiskDriver() override
    {
        if (m_volume)
            DiskDriverControl::remove_volume(m_volume, true);
    }

    void mount() { ASSERT_EQ(DiskDriverControl::add_volume(m_params, m_volume), Error::Success); }
    void unmount()
    {
        ASSERT_EQ(DiskDriverControl::remove_volume(m_volume, false), Error::Success);
        m_volume = 0;
    }

    TemporaryFolder m_folder;
    DiskDriverStandIn m_driver;
    std::vector<uint8_t> m_key = std::vector<uint8_t>(32, 0x5A);
    DriverMountParams m_params;
    uint16_t m_volume = 0;
};

bool exists(const wchar_t* path) { return GetFileAttributesW(path) != INVALID_FILE_ATTRIBUTES; }

template <class Number>
Number at(const std::vector<uint8_t>& record, size_t offset)
{
    Number number{};
    std::memcpy(&number, record.data() + offset, sizeof number);
    return number;
}

}

TEST_F(DiskDriver, NamesItsCiphers)
{
    std::vector<uint16_t> ids;
    ASSERT_EQ(DiskDriverControl::list_algorithms(ids), Error::Success);
    EXPECT_EQ(ids, (std::vector<uint16_t>{1, 2, 3}));
    m_driver.set_ciphers({});
    ASSERT_EQ(DiskDriverControl::list_algorithms(ids), Error::Success);
    EXPECT_TRUE(ids.empty());
    m_driver.set_ciphers({1, 2, 3});
}

TEST_F(DiskDriver, IsMissingUnderAnotherName)
{
    DiskDriverControl::set_driver_name(L"Other");
    std::vector<uint16_t> ids;
    EXPECT_EQ(DiskDriverControl::list_algorithms(ids), Error::DriverNotFound);
    DiskDriverControl::set_driver_name(L"BRASK_Driver");
    EXPECT_EQ(DiskDriverControl::list_algorithms(ids), Error::Success);
}

TEST_F(DiskDriver, ShowsTheSameFilesForTheSameKeyOnly)
{
    mount();
    File file;
    ASSERT_EQ(file.create(L"R:\\letter.txt", File::WriteOnly, false), Error::Success);
    file.close();
    ASSERT_EQ(set_volume_label(L"R:\\", L"Private"), Error::Success);
    unmount();
    EXPECT_FALSE(exists(L"R:\\"));

    m_params.drive_letter = 'S';
    mount();
    EXPECT_TRUE(exists(L"S:\\letter.txt"));
    std::wstring label;
    EXPECT_EQ(get_volume_label(L"S:\\", label), Error::Success);
    EXPECT_EQ(label, L"Private");
    unmount();

    m_key[31] ^= 1;
    mount();
    EXPECT_FALSE(exists(L"S:\\letter.txt"));
    EXPECT_EQ(get_volume_label(L"S:\\", label), Error::Success);
    EXPECT_EQ(label, L"");
}

TEST_F(DiskDriver, ReceivesEveryFieldOfAContainer)
{
    m_params.cipher_mode = 4;
    m_params.transform_type = 1; // means nothing for a container
    m_params.transform_position = 77;
    m_params.data_offset = 0x8000;
    m_params.data_size = 0x1122334455667788;
    m_params.user_mount = true;
    mount();

    const std::vector<uint8_t> record = m_driver.last_attach();
    const size_t path_size = m_params.path.size() * 2;
    ASSERT_EQ(record.size(), 66 + path_size + 32);
    EXPECT_EQ(record[0], 'R' - 'A');
    EXPECT_EQ(at<uint32_t>(record, 1), 4u);
    EXPECT_EQ(at<uint16_t>(record, 5), path_size);
    EXPECT_EQ(at<uint32_t>(record, 7), 61u);
    EXPECT_EQ(at<uint64_t>(record, 11), 0x8000u);
    EXPECT_EQ(at<uint64_t>(record, 19), 0x1122334455667788u);
    EXPECT_EQ(at<uint16_t>(record, 27), 4u);
    EXPECT_EQ(at<uint16_t>(record, 29), 2u);
    EXPECT_EQ(at<uint16_t>(record, 31), 32u);
    EXPECT_EQ(at<uint32_t>(record, 33), 35 + path_size);
    EXPECT_EQ(std::vector<uint8_t>(record.begin() + 37, record.begin() + 50), std::vector<uint8_t>(13, 0));
    uint8_t guid[16];
    m_params.guid.get(guid, sizeof guid);
    EXPECT_EQ(std::memcmp(record.data() + 50, guid, sizeof guid), 0);
    EXPECT_EQ(std::memcmp(record.data() + 66, m_params.path.data(), path_size), 0);
    EXPECT_EQ(std::vector<uint8_t>(record.end() - 32, record.end()), m_key);
}

TEST_F(DiskDriver, LearnsHowFarADiskIsConverted)
{
    m_params.kind = DriverVolumeKind::Disk;
    m_params.transform_position = 0x123456789A;
    for (const uint32_t type : {0u, 1u, 2u, 3u}) {
        m_params.transform_type = type;
        mount();
        const std::vector<uint8_t> record = m_driver.last_attach();
        const bool converting = type == 1 || type == 3;
        EXPECT_EQ(at<uint32_t>(record, 37), 1u);
        EXPECT_EQ(record[41], converting);
        EXPECT_EQ(at<uint64_t>(record, 42), converting ? 0x123456789Au : 0u) << type;
        unmount();
    }

    mount();
    m_driver.set_conversion(m_volume, 5000, 1234, true);
    DriverVolumeStatus status;
    ASSERT_EQ(DiskDriverControl::query_volume(m_volume, status), Error::Success);
    EXPECT_EQ(status.conversion_end, 5000u);
    EXPECT_EQ(status.conversion_position, 1234u);
    EXPECT_TRUE(status.active);
}

TEST_F(DiskDriver, TellsWhyAVolumeWasNotMounted)
{
    for (const DriverRefusal& one : driver_refusals) {
        m_driver.answer(DriverRequest::Attach, one.status);
        EXPECT_EQ(DiskDriverControl::add_volume(m_params, m_volume), one.result) << std::hex << one.status;
    }
    m_params.path.assign(32768, L'x');
    EXPECT_EQ(DiskDriverControl::add_volume(m_params, m_volume), Error::InvalidArgument);
    m_params.path = m_folder / L"missing.box";
    EXPECT_EQ(DiskDriverControl::add_volume(m_params, m_volume), Error::NoDevice);
    EXPECT_EQ(m_driver.letters(), "");
}

TEST_F(DiskDriver, GivesAMountedVolumeItsNames)
{
    EXPECT_EQ(last_free_drive_letter(), 'Y'); // Z: is always there
    m_params.drive_letter = 'Y';
    mount();
    EXPECT_EQ(last_free_drive_letter(), 'X');
    std::vector<std::string> free_letters;
    list_free_drive_letters(free_letters);
    EXPECT_EQ(free_letters.front(), "A");

    std::wstring device, guid_path, mount_path;
    ASSERT_EQ(list_dos_devices(L"\\\\.\\Y:\\", device), Error::Success);
    EXPECT_TRUE(device.starts_with(L"\\Device\\HarddiskVolume"));
    ASSERT_EQ(get_volume_guid_path(device, guid_path), Error::Success);
    EXPECT_TRUE(guid_path.starts_with(L"\\\\?\\Volume{") && guid_path.ends_with(L"}\\"));
    ASSERT_EQ(volume_mount_path(guid_path, mount_path), Error::Success);
    EXPECT_EQ(mount_path, L"Y:\\");
    char letter = 0;
    ASSERT_EQ(volume_drive_letter(guid_path, letter), Error::Success);
    EXPECT_EQ(letter, 'Y');
    EXPECT_TRUE(volume_is_present(device));
    FsType type = FsType::None;
    EXPECT_EQ(get_fs_type(guid_path, type), Error::Success);
    EXPECT_EQ(type, FsType::Ntfs);

    std::vector<DriveLetterEntry> letters;
    ASSERT_EQ(list_drive_letters(letters), Error::Success);
    EXPECT_EQ(letters.back().letter, L"Z");
    EXPECT_EQ(letters[letters.size() - 2].letter, L"Y");

    EXPECT_NE(get_volume_guid_path(L"\\Device\\HarddiskVolume99", guid_path), Error::Success);
    for (const wchar_t* link : {L"\\??\\C:", L"\\RPC Control\\link", L"\\Device\\Mup\\server\\share", L"\\Device\\HarddiskVolume1\\link", L"C:"})
        EXPECT_EQ(get_volume_guid_path(link, guid_path), Error::NoDevice) << link;
}

TEST_F(DiskDriver, CanBeRemovedAndInstalledAgain)
{
    mount();
    m_driver.stop();
    m_volume = 0;
    EXPECT_FALSE(exists(L"R:\\"));
    std::vector<uint16_t> ids;
    EXPECT_EQ(DiskDriverControl::list_algorithms(ids), Error::DriverNotFound);
    EXPECT_EQ(remove_driver_service("brask"), Error::NotFound);
    EXPECT_EQ(install_driver_service("C:\\missing.sys", "brask"), Error::PathNotFound);
    const DiskDriverStandIn again;
    EXPECT_EQ(DiskDriverControl::list_algorithms(ids), Error::Success);
}
