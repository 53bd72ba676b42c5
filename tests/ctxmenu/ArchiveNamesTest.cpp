#include "ctxmenu/ArchiveNames.h"

#include "common/settings/ConfigIni.h"
#include "common/settings/ProductInfo.h"

#include <fstream>
#include <gtest/gtest.h>

TEST(ArchiveNames, FollowTheEditionAndThePreferences)
{
    const uint32_t edition = get_product_info().edition;
    ConfigIni config;
    ASSERT_EQ(config.open(), Error::Success);
    static constexpr struct { uint32_t edition; int format; const wchar_t *options, *extension; } cases[] = {
        {6, 1, L"-p -f ", L"zlf"}, {5, 0, L"-a -f ", L"vpk"}, {7, 1, L"-a -f ", L"enc"}, {10, 2, L"-a -f ", L"vpk"}};
    for (const auto& one : cases) {
        get_product_info().edition = one.edition;
        config.set_archive_file_format(one.format);
        EXPECT_STREQ(configured_archive_kind().options, one.options);
        EXPECT_STREQ(configured_archive_kind().extension, one.extension);
    }
    config.set_archive_file_format(0);
    get_product_info().edition = edition;
}

TEST(ArchiveNames, AreMadeOfWhatGoesIntoTheArchive)
{
    EXPECT_EQ(archive_target({L"C:\\Data\\a.txt"}, L"vpk"), L"C:\\Data\\a.txt.vpk");
    std::ofstream("C:\\report.doc") << "content"; // in the test's own Windows
    EXPECT_EQ(archive_target({L"C:\\report.doc", L"C:\\b"}, L"vpk"), L"C:\\report.vpk");
    EXPECT_EQ(archive_target({L"C:\\windows", L"C:\\b"}, L"vpk"), L"C:\\windows.vpk");
    EXPECT_EQ(archive_target({L"C:\\Data\\Отчёты\\x.doc", L"C:\\Data\\Отчёты\\y"}, L"vpk"), L"C:\\Data\\Отчёты\\Отчёты.vpk");
}
