#include "common/paths/Folders.h"
#include "standins/disks/ImageDisks.h"
#include "standins/fmifs/FormatStandIn.h"
#include "standins/host/HostProgram.h"
#include "storage/filesystems/NTFSVolume.h"
#include "storage/volumes/Volume.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

namespace {

constexpr uint64_t MiB = 1024 * 1024;

uint64_t size_of(const std::wstring& device)
{
    Volume volume;
    uint64_t bytes = 0;
    EXPECT_EQ(volume.open_device(device), Error::Success);
    EXPECT_EQ(get_ntfs_volume_size(volume, bytes), Error::Success);
    return bytes;
}

}

TEST(NTFSVolume, IsShortenedByTheProgramForIt)
{
    const TemporaryFolder folder;
    const std::wstring image = folder / L"ntfs";
    const std::string host_image = '\'' + host_path(image) + '\'';
    std::string output;
    ASSERT_EQ(run_on_host("truncate -s 32M " + host_image + " && mkntfs -F -Q " + host_image + " && seq 200000 >numbers && ntfscp "
                              + host_image + " numbers numbers",
                          &output), 0) << output;
    ImageDisks disks;
    const ImageVolumeName shown = disks.show(image, 'K');
    const std::wstring device = shown.guid_path.substr(0, shown.guid_path.size() - 1);
    std::wstring programs;
    ASSERT_EQ(folder_path(FolderKind::Program, programs), 0);
    const uint64_t before = size_of(shown.device);
    EXPECT_GT(before, 31 * MiB);

    EXPECT_EQ(run_ntfsresize(folder / L"", device, 8 * MiB), Error::Failure) << "there is no such program";
    EXPECT_EQ(run_ntfsresize(programs, device, 31 * MiB), Error::Failure) << "too little is free";
    EXPECT_EQ(run_ntfsresize(programs, std::wstring(32767, L'x'), 1), Error::InvalidArgument);
    EXPECT_EQ(size_of(shown.device), before);

    ASSERT_EQ(run_ntfsresize(programs, device, 8 * MiB), Error::Success);
    EXPECT_LE(size_of(shown.device), before - 8 * MiB);
    EXPECT_EQ(run_on_host("ntfsfix -d " + host_image + " && ntfsfix -n " + host_image + " && seq 200000 >numbers && ntfscat "
                              + host_image + " numbers | cmp - numbers",
                          &output), 0) << output;
}

TEST(NTFSVolume, IsCheckedByTheSystem)
{
    const auto state = reinterpret_cast<FormatStandInFunction>(
        reinterpret_cast<void*>(GetProcAddress(LoadLibraryW(L"fmifs.dll"), "format_stand_in")))();
    EXPECT_EQ(run_chkdsk_ntfs(L"\\\\?\\Volume{1}\\"), Error::Success);
    EXPECT_STREQ(state->checked, L"\\\\?\\Volume{1}");
    for (const FormatOutcome outcome : {FormatFails, FormatEndsSilently}) {
        state->outcome = outcome;
        EXPECT_EQ(run_chkdsk_ntfs(L"K:"), Error::Failure);
    }
    EXPECT_STREQ(state->checked, L"K:");
    EXPECT_EQ(run_chkdsk_ntfs(std::wstring(260, L'x')), Error::OutOfMemory);
    EXPECT_EQ(state->checks, 3u);
    state->outcome = FormatSucceeds;
}
