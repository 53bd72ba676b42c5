#include "standins/disks/ImageDisks.h"
#include "storage/driver/VolumeFilters.h"
#include "tests/support/NavigatorProcess.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/VirusScanner.h"
#include "tests/support/WindowsService.h"

#include <fstream>
#include <gtest/gtest.h>

namespace {

const std::string usage = "Morvelin Driver Install utility\n\nUsing:\n  drvsetup command <install folder>\nOptions:\n"
                          "  -h - show this help\n  -i - install\n  -u - update\n  -r - remove\n"
                          "  <install folder> - install folder\n";

// The installer in a folder of its own, with the driver where the product has it.
class DriverSetup : public testing::Test {
protected:
    DriverSetup()
    {
        std::filesystem::copy(WindowsService::folder_of_tests() / "drvsetup.exe", program);
        std::filesystem::create_directories(source.parent_path());
        std::filesystem::copy(WindowsService::folder_of_tests() / "zelt.sys", source);
    }

    DWORD run(const std::wstring& arguments, std::string* output = nullptr) const
    {
        const NavigatorProcess process(program, arguments);
        const std::string text = process.output();
        if (output)
            *output = text;
        return process.exit_code();
    }

    static uintmax_t size(const std::filesystem::path& path)
    {
        std::error_code missing;
        return std::filesystem::file_size(path, missing);
    }

    const TemporaryFolder folder;
    const std::filesystem::path program = folder / L"drvsetup.exe";
    const std::filesystem::path source = folder / L"drivers\\zelt\\zelt.sys";
    const std::filesystem::path target = L"C:\\windows\\system32\\drivers\\zelt.sys";
    const WindowsService service{L"ZELT_Driver", program};
};

constexpr DWORD failure = 1603;

}

TEST_F(DriverSetup, InstallsTheDriverForTheNextStartOfWindowsAndRemovesIt)
{
    ASSERT_EQ(run(L"-i x"), 0u);
    EXPECT_EQ(size(target), size(source));
    std::vector<char> memory(8192);
    const auto config = reinterpret_cast<QUERY_SERVICE_CONFIGW*>(memory.data());
    DWORD needed;
    ASSERT_TRUE(QueryServiceConfigW(service.open().get(), config, DWORD(memory.size()), &needed));
    EXPECT_EQ(config->dwServiceType, DWORD(SERVICE_KERNEL_DRIVER));
    EXPECT_EQ(config->dwStartType, DWORD(SERVICE_BOOT_START));
    EXPECT_EQ(config->dwErrorControl, DWORD(SERVICE_ERROR_CRITICAL));
    EXPECT_STREQ(config->lpDisplayName, L"Morvelin ZELT_Driver");
    EXPECT_TRUE(std::filesystem::equivalent(config->lpBinaryPathName, target)) << config->lpBinaryPathName;
    EXPECT_EQ(service.status().dwCurrentState, DWORD(SERVICE_STOPPED));
    EXPECT_EQ(run(L"-i x"), 0u) << "over itself";

    EXPECT_TRUE(service.start());
    EXPECT_EQ(run(L"-i x -r x"), 0u) << "the last command counts, and a driver that runs is stopped";
    EXPECT_FALSE(service.open());
    EXPECT_FALSE(std::filesystem::exists(target));
    EXPECT_EQ(run(L"-r x"), 0u) << "nothing is left";
}

// Without the driver that deciphers its partition Windows would never start again.
TEST_F(DriverSetup, KeepsTheDriverThatTheSystemPartitionNeeds)
{
    ASSERT_EQ(run(L"-i x"), 0u);
    {
        std::ofstream(folder.path() / L"drive.img", std::ios::binary) << std::string(1 << 20, '\0');
        ImageDisks disks;
        const std::string device = std::filesystem::path(disks.show(folder / L"drive.img").device).string();
        ASSERT_EQ(add_volume_upper_filter("zelt_driver", device), Error::Success);
        ASSERT_EQ(add_volume_upper_filter("other", device), Error::Success);
        EXPECT_EQ(run(L"-r x"), failure);
        EXPECT_TRUE(service.open());
        EXPECT_TRUE(std::filesystem::exists(target));
    }
    EXPECT_EQ(run(L"-r x"), 0u);
}

TEST_F(DriverSetup, UpdatesOnlyTheFile)
{
    EXPECT_EQ(run(L"-u x"), failure) << "there is no service";
    EXPECT_TRUE(std::filesystem::exists(target)) << "the file comes first";
    ASSERT_EQ(run(L"-i x"), 0u);
    std::ofstream(source, std::ios::binary) << "newer";
    EXPECT_EQ(run(L"-ux"), 0u);
    EXPECT_EQ(size(target), 5u);
    std::filesystem::remove(source);
    EXPECT_EQ(run(L"-u x"), failure);
    EXPECT_EQ(run(L"-i x"), failure);
    EXPECT_EQ(size(target), 5u);
}

// Half a driver would keep Windows from starting.
TEST_F(DriverSetup, ReplacesTheOldFileAsAWhole)
{
    ASSERT_EQ(run(L"-i x"), 0u);
    const std::filesystem::path old = folder / L"old";
    std::filesystem::create_hard_link(target, old);
    SetFileAttributesW(target.c_str(), FILE_ATTRIBUTE_READONLY); // as from a CD
    const uintmax_t old_size = size(target);
    std::ofstream(source, std::ios::binary) << "newer";
    SetFileAttributesW(source.c_str(), FILE_ATTRIBUTE_READONLY);
    EXPECT_EQ(run(L"-u x"), 0u);
    EXPECT_EQ(size(target), 5u);
    EXPECT_EQ(size(old), old_size) << "it was written over";
    EXPECT_EQ(run(L"-i x"), 0u);
    EXPECT_FALSE(std::filesystem::exists(target.wstring() + L".new"));
    EXPECT_EQ(run(L"-r x"), 0u);
    EXPECT_FALSE(std::filesystem::exists(target));
}

TEST_F(DriverSetup, OutlastsAVirusScanner)
{
    ASSERT_EQ(run(L"-i x"), 0u);
    std::ofstream(source, std::ios::binary) << "newer";
    {
        const VirusScanner scanner(target);
        EXPECT_EQ(run(L"-u x"), 0u);
    }
    EXPECT_EQ(size(target), 5u);
    EXPECT_EQ(run(L"-r x"), 0u);
}

TEST_F(DriverSetup, AnswersWithTheSystemsCodeWhenTheFileIsHeld)
{
    ASSERT_EQ(run(L"-i x"), 0u);
    {
        const ScopedHandle held(CreateFileW(target.c_str(), GENERIC_READ, 0, nullptr, OPEN_EXISTING, 0, nullptr));
        EXPECT_EQ(run(L"-r x"), DWORD(ERROR_SHARING_VIOLATION));
        EXPECT_FALSE(service.open());
    }
    EXPECT_EQ(run(L"-r x"), 0u);
}

TEST_F(DriverSetup, ExplainsItselfAndChangesNothing)
{
    std::string output;
    for (const wchar_t* arguments : {L"-h", L"-?", L"-x", L"-i", L"-r x -u"}) {
        EXPECT_EQ(run(arguments, &output), 1u);
        EXPECT_EQ(output, usage);
    }
    EXPECT_EQ(run(L"", &output), 0u);
    EXPECT_EQ(output, "Install folder: '" + folder.path().string() + "\\'\n");
    EXPECT_FALSE(std::filesystem::exists(target));
}
