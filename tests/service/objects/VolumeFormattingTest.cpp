#include "common/streams/File.h"
#include "service/objects/drives/VolumeFormatting.h"
#include "standins/brask/DiskDriverStandIn.h"
#include "standins/fmifs/FormatStandIn.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>
#include <thread>

namespace {

class VolumeFormatting : public testing::Test {
protected:
    VolumeFormatting()
    {
        const auto stand_in = reinterpret_cast<FormatStandInFunction>(
            reinterpret_cast<void*>(GetProcAddress(LoadLibraryW(L"fmifs.dll"), "format_stand_in")));
        m_engine = stand_in();
        *m_engine = {};
        File file;
        EXPECT_EQ(file.create(m_folder / L"new.box", File::WriteOnly, true), Error::Success);
        m_volume.path = m_folder / L"new.box";
        m_volume.key = m_key;
        m_volume.key_length = sizeof m_key;
        m_volume.cipher_id = 1;
        m_volume.drive_letter = 'Q';
        EXPECT_EQ(m_token.open_current(), Error::Success);
    }

    ErrorCode format()
    {
        const auto attach = [this](const DriverMountParams& params, uint16_t& volume) {
            return attach_as(m_token, params, volume);
        };
        return format_encrypted_volume(m_volume, FsType::Fat, L"Letters", {}, attach, m_progress);
    }

    TemporaryFolder m_folder;
    DiskDriverStandIn m_driver;
    FormatStandIn* m_engine;
    const uint8_t m_key[32] = {7};
    DriverMountParams m_volume;
    UserToken m_token;
    TaskProgress m_progress;
};

}

TEST_F(VolumeFormatting, LeavesANewVolumeFormattedAndDetached)
{
    ASSERT_EQ(format(), Error::Success);
    EXPECT_EQ(m_progress.values().state, TaskProgressState::Done);
    EXPECT_EQ(m_progress.values().total, 100);
    EXPECT_EQ(m_progress.values().position, 100);
    EXPECT_STREQ(m_engine->root, L"Q:\\");
    EXPECT_STREQ(m_engine->file_system, L"FAT");
    EXPECT_STREQ(m_engine->label, L"Letters");
    EXPECT_EQ(m_engine->media, 12u);
    EXPECT_TRUE(m_engine->quick);
    EXPECT_EQ(m_engine->cluster_size, 0u);
    EXPECT_EQ(m_driver.letters(), "");
}

TEST_F(VolumeFormatting, IsForcedOutWhenTheVolumeStaysBusy)
{
    m_driver.answer(DriverRequest::Detach, DriverStatus::Busy, 1);
    EXPECT_EQ(format(), Error::Success);
    EXPECT_EQ(m_driver.letters(), "");
}

TEST_F(VolumeFormatting, DetachesAfterEveryFailure)
{
    for (const FormatOutcome outcome : {FormatFails, FormatEndsSilently}) {
        m_engine->outcome = outcome;
        EXPECT_EQ(format(), Error::Failure);
        EXPECT_EQ(m_progress.values().state, TaskProgressState::Failed);
        EXPECT_EQ(m_driver.letters(), "");
    }
    m_driver.answer(DriverRequest::Attach, DriverStatus::CipherNotSupported);
    EXPECT_EQ(format(), Error::CipherNotSupported);
    EXPECT_EQ(m_progress.error(), Error::CipherNotSupported);
    EXPECT_EQ(m_engine->formats, 2u);
}

TEST_F(VolumeFormatting, StopsWhenItsTaskIsCancelled)
{
    m_engine->outcome = FormatGoesOn;
    std::thread user([this] {
        while (m_progress.values().position < 20)
            Sleep(1);
        m_progress.cancel();
    });
    EXPECT_EQ(format(), Error::Cancelled);
    user.join();
    EXPECT_LT(m_progress.values().position, 100);
    EXPECT_EQ(m_driver.letters(), "");
}

TEST_F(VolumeFormatting, TouchesNoDriveThatIsNoDisk)
{
    EXPECT_EQ(format_volume({L"B:\\", L"", FsType::Fat}, m_progress), Error::Failure);
    EXPECT_EQ(m_engine->formats, 0u);
}

TEST(FileSystemOfNewVolumes, FollowsFromTheirMediumAndSize)
{
    static constexpr struct { uint32_t media; uint64_t size; FsType type; } cases[] = {
        {0, 10485759, FsType::Fat},   {0, 10485760, FsType::Ntfs},     {1, 67108863, FsType::Fat},
        {1, 67108864, FsType::Fat32}, {1, 34359738367, FsType::Fat32}, {1, 34359738368, FsType::Ntfs},
        {2, 67108863, FsType::Fat},   {2, 67108864, FsType::Ntfs},
    };
    FsType type = FsType::None;
    for (const auto& one : cases) {
        EXPECT_EQ(choose_file_system(one.media, one.size, type), Error::Success);
        EXPECT_EQ(type, one.type) << one.media << ' ' << one.size;
    }
    EXPECT_EQ(choose_file_system(3, 1, type), Error::NotFound);
}
