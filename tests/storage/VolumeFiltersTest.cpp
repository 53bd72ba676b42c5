#include "standins/disks/ImageDisks.h"
#include "standins/zelt/FilterDriverStandIn.h"
#include "storage/driver/FilterDriverControl.h"
#include "storage/driver/VolumeFilters.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <fstream>

namespace {

class VolumeFiltersTest : public testing::Test {
protected:
    VolumeFiltersTest()
    {
        std::ofstream(folder.path() / L"drive.img", std::ios::binary) << std::string(1 << 20, '\0');
        volume = disks.show(folder / L"drive.img");
        device = std::filesystem::path(volume.device).string();
    }

    // As Windows keeps them, with commas between; "none" without a list.
    std::string filters() const
    {
        const std::wstring key = L"System\\CurrentControlSet\\Enum\\ROOT\\IMAGEVOLUME\\" + std::to_wstring(volume.number);
        char list[200] = "";
        DWORD size = sizeof list;
        if (RegGetValueA(HKEY_LOCAL_MACHINE, std::filesystem::path(key).string().c_str(), "UpperFilters", RRF_RT_REG_MULTI_SZ,
                         nullptr, list, &size) != ERROR_SUCCESS || size <= 1)
            return "none";
        std::string text(list, size - 2);
        std::replace(text.begin(), text.end(), '\0', ',');
        return text;
    }

    TemporaryFolder folder;
    ImageDisks disks;
    ImageVolumeName volume;
    std::string device;
};

}

TEST_F(VolumeFiltersTest, ANewFilterStandsBeforeTheOthersAndGoesAlone)
{
    ASSERT_EQ(add_volume_upper_filter("other", device), Error::Success);
    ASSERT_EQ(add_volume_upper_filter("zelt_driver", device), Error::Success);
    EXPECT_EQ(filters(), "zelt_driver,other");
    ASSERT_EQ(add_volume_upper_filter("ZELT_Driver", device), Error::Success);
    EXPECT_EQ(filters(), "ZELT_Driver,other") << "once, as it is written now";

    EXPECT_EQ(remove_volume_upper_filter("third"), Error::Success);
    EXPECT_EQ(remove_volume_upper_filter("ZELT_DRIVER"), Error::Success);
    EXPECT_EQ(filters(), "other");
    EXPECT_EQ(remove_volume_upper_filter("other"), Error::Success);
    EXPECT_EQ(filters(), "none");
    EXPECT_EQ(remove_volume_upper_filter("other"), Error::Success);
}

TEST_F(VolumeFiltersTest, AnUnknownVolumeChangesNothing)
{
    EXPECT_EQ(add_volume_upper_filter("other", device + "0"), Error::Failure);
    EXPECT_EQ(filters(), "none");
}

TEST(MultiString, EndsWhereItsListEnds)
{
    EXPECT_EQ(multisz_length("a\0bc\0\0rest", 10), 6u);
    EXPECT_EQ(multisz_length("\0", 1), 1u);
    EXPECT_EQ(multisz_length("a\0bc", 4), 0u) << "no end";
}

TEST(FilterDriver, TellsWhyItRefuses)
{
    uint64_t total = 1, position = 2;
    EXPECT_EQ(FilterDriverControl::query_conversion(total, position), Error::DriverNotFound);
    FilterDriverStandIn driver;
    driver.load();
    static constexpr struct { uint32_t status; ErrorCode result; } refusals[] = {
        {0xC0000022, Error::AccessDenied}, {0x80000011, Error::Busy}, {0xC000003A, Error::NoDevice}, {0xC0000001, Error::Failure}};
    for (const auto& [status, result] : refusals) {
        driver.answer(0x22E410, status);
        EXPECT_EQ(FilterDriverControl::query_conversion(total, position), result);
    }
    EXPECT_EQ(total, 1u);
    EXPECT_EQ(position, 2u);
}
