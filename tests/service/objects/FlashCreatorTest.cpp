#include "common/paths/Folders.h"
#include "service/objects/backends/CryptoDiskBackend.h"
#include "service/objects/flash/FlashCreator.h"
#include "service/objects/lists/WorkJournal.h"
#include "service/requests/DiskInterface.h"
#include "service/tasks/Task.h"
#include "standins/brask/DiskDriverStandIn.h"
#include "standins/disks/ImageDisks.h"
#include "standins/fmifs/FormatStandIn.h"
#include "standins/host/HostProgram.h"
#include "storage/volumes/DriveLetters.h"
#include "storage/volumes/MountPoints.h"
#include "tests/support/TemporaryFolder.h"

#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>

namespace {

constexpr uint64_t MiB = 1024 * 1024;

class FlashDrive : public testing::Test {
protected:
    FlashDrive()
    {
        m_engine = reinterpret_cast<FormatStandInFunction>(
            reinterpret_cast<void*>(GetProcAddress(LoadLibraryW(L"fmifs.dll"), "format_stand_in")))();
        *m_engine = {};
        std::wstring programs;
        EXPECT_EQ(module_folder(programs), 0);
        m_launcher = programs + L"stick_launcher.exe";
        m_translation = programs + L"tr\\stick_launcher_ru.qm";
        std::ofstream(std::filesystem::path(m_launcher)) << "opens the drive";
        std::ofstream(std::filesystem::path(m_translation)) << "in Russian";
        EXPECT_EQ(m_token.open_current(), Error::Success);
        m_params.password = L"password";
        m_params.cipher_id = 1;
    }
    ~FlashDrive() override
    {
        *m_engine = {};
        std::filesystem::remove(m_launcher);
        std::filesystem::remove(m_translation);
    }

    // The format engine's stand-in formats nothing, so the drive brings what it would have made.
    ImageVolumeName show(char letter, const std::string& size = "128M", const std::string& format = "mkfs.fat -F 32 -s 1 ")
    {
        std::string output;
        const std::string image = '\'' + host_path(m_image) + '\'';
        EXPECT_EQ(run_on_host("truncate -s " + size + ' ' + image + " && " + format + image, &output), 0) << output;
        const ImageVolumeName drive = m_disks.show(m_image, letter, true);
        m_params.device = drive.device;
        m_params.drive_letter = letter;
        return drive;
    }
    ErrorCode create()
    {
        std::shared_ptr<Task> task;
        const ErrorCode refusal = m_creator.create({UserIdentity(), m_token, Permissions(Permissions::CreateDisks)}, m_params, task);
        if (refusal != Error::Success)
            return refusal;
        task->start();
        task->join();
        m_stage = task->stages().current_stage();
        m_has_begun = task->stages().progress().values().total > 0;
        return task->stages().progress().error();
    }

    const TemporaryFolder m_folder;
    const std::wstring m_image = m_folder / L"stick";
    std::wstring m_launcher;
    std::wstring m_translation;
    ImageDisks m_disks;
    DiskDriverStandIn m_driver;
    FormatStandIn* m_engine;
    UserToken m_token;
    FlashCreator m_creator;
    FlashCreateParams m_params;
    uint16_t m_stage = 0;
    bool m_has_begun = false; // as clients see it, who say then that what was on the drive may be lost
};

}

TEST_F(FlashDrive, CarriesItsOpenerAndEncryptedRoomBehindIt)
{
    const ImageVolumeName drive = show('K');
    ASSERT_EQ(create(), Error::Success);
    EXPECT_EQ(m_stage, 5);
    EXPECT_EQ(m_engine->formats, 2u);
    EXPECT_EQ(m_engine->cluster_size, 512u);
    EXPECT_EQ(m_driver.letters(), "");
    EXPECT_TRUE(std::filesystem::exists(L"K:\\stick_launcher.exe"));
    EXPECT_TRUE(std::filesystem::exists(L"K:\\tr\\stick_launcher_ru.qm"));

    CryptoHeaderInfo header;
    ASSERT_EQ(CryptoDiskBackend().read_header(drive.device, header), Error::Success);
    EXPECT_EQ(header.data_type, Encrypted);
    EXPECT_EQ(header.data_offset + header.data_size, 128 * MiB - 32768);
    EXPECT_GT(header.data_size, 90 * MiB);
    KeyMaterial key;
    EXPECT_EQ(header.password.decrypt(L"password", key), Error::Success);
    EXPECT_EQ(key.length(), KeyMaterial::MaxLength);
    std::string output;
    EXPECT_EQ(run_on_host("fsck.fat -n '" + host_path(m_image) + '\'', &output), 0) << output;
}

TEST_F(FlashDrive, GetsALetterWhenItHasNone)
{
    const ImageVolumeName drive = show(0);
    const char free_letter = last_free_drive_letter();
    ASSERT_EQ(create(), Error::Success);
    char letter = 0;
    EXPECT_EQ(volume_drive_letter(drive.guid_path, letter), Error::Success);
    EXPECT_EQ(letter, free_letter);
}

TEST_F(FlashDrive, LeavesNoLetterBehindWhenItFails)
{
    show(0);
    const char free_letter = last_free_drive_letter();
    m_engine->outcome = FormatFails;
    EXPECT_EQ(create(), Error::Failure);
    EXPECT_TRUE(m_has_begun);
    EXPECT_EQ(last_free_drive_letter(), free_letter);
    m_engine->outcome = FormatSucceeds;
    m_driver.answer(DriverRequest::Attach, DriverStatus::CipherNotSupported);
    EXPECT_EQ(create(), Error::CipherNotSupported);
    EXPECT_EQ(last_free_drive_letter(), free_letter);
    EXPECT_EQ(m_driver.letters(), "");
}

TEST_F(FlashDrive, IsTakenFromTheDriverByTheNextServiceWhenThisOneDoesNot)
{
    show('K');
    m_driver.answer(DriverRequest::Detach, DriverStatus::Busy);
    ASSERT_EQ(create(), Error::Success);
    EXPECT_NE(m_driver.letters(), "");
    CryptoObjectManager next(make_disk_object, L"CryptoDisks");
    next.load(m_token, m_folder / L"tovex.ini");
    EXPECT_EQ(m_driver.letters(), "");
    EXPECT_TRUE(WorkJournal::read().empty());
}

TEST_F(FlashDrive, IsRefusedBeforeAnythingIsLost)
{
    const ImageVolumeName drive = show('K', "32G", "test -e ");
    EXPECT_EQ(create(), Error::PastEnd);
    EXPECT_FALSE(m_has_begun);
    m_disks.remove(drive);
    const ImageVolumeName fixed = m_disks.show(m_image, 'K');
    m_params.device = fixed.device;
    EXPECT_EQ(create(), Error::AccessDenied) << "no removable drive";
    m_disks.remove(fixed);
    show('K', "32G", "test -e ");
    m_params.drive_letter = 'C';
    EXPECT_EQ(create(), Error::InvalidArgument) << "another drive's letter";
    m_params.password = Password();
    EXPECT_EQ(create(), Error::NothingAvailable);
    std::filesystem::remove(m_translation);
    EXPECT_EQ(create(), Error::NoStickLauncher);
    EXPECT_EQ(m_engine->formats, 0u);
}

TEST_F(FlashDrive, NeedsMoreRoomThanItsOpener)
{
    show('K', "34150400"); // what the smallest file system leaves is less than a header
    EXPECT_EQ(create(), Error::NoSpace);
}

TEST_F(FlashDrive, HasLargerClustersWhenItIsLarger)
{
    m_engine->outcome = FormatFails;
    const struct { const char* size; uint32_t cluster_size; } cases[] = {{"1G", 512}, {"16G", 8192}, {"34359737856", 16384}};
    for (const auto& drive : cases) {
        const ImageVolumeName shown = show('K', drive.size, "test -e ");
        EXPECT_EQ(create(), Error::Failure);
        EXPECT_EQ(m_engine->cluster_size, drive.cluster_size) << drive.size;
        m_disks.remove(shown);
    }
}
