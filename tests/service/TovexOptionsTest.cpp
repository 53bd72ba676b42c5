#include "common/files/SystemOwnership.h"
#include "common/settings/OptionsSettings.h"
#include "common/threads/ScopedHandle.h"
#include "service/core/OptionsFile.h"
#include "service/core/TovexOptions.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/UserRights.h"
#include "tests/support/VirusScanner.h"

#include <gtest/gtest.h>

#include <fstream>
#include <stdexcept>
#include <windows.h>

namespace {

class Options : public testing::Test {
protected:
    void write_file(const std::string& content) { std::ofstream(file, std::ios::binary) << content; }
    ErrorCode parse(const std::wstring& switches)
    {
        return options.parse(LR"("C:\Program Files\tovex.exe" -config_file ")" + file.wstring() + L"\" " + switches);
    }

    TemporaryFolder folder;
    std::filesystem::path file = folder.path() / L"my options.ini";
    TovexOptions options;
};

}

TEST_F(Options, HaveTheirFilesBesideTheProgramWhenNothingIsSaid)
{
    ASSERT_EQ(options.parse(L"tovex.exe"), Error::Success);
    EXPECT_TRUE(std::filesystem::exists(options.program_folder + L"\\test_service.exe"));
    EXPECT_EQ(options.options_file, options.program_folder + L"\\tovex.ini");
    EXPECT_EQ(options.certificate_file, options.program_folder + L"\\mscf.dat");
    EXPECT_EQ(options.shadow_folder, options.program_folder + L"\\shadow_files");
    EXPECT_EQ(options.driver_name, L"BRASK_Driver");
    EXPECT_FALSE(options.skip_auto_mount);
}

TEST_F(Options, ComeFromTheNamedFileAndTheSwitches)
{
    write_file("[TOVEX]\ncontrol_center=10.0.0.1\ngroup=\xC1\xF3\xF5\nshadow_tmp_dir_path=D:\\\\Schatten\n");
    ASSERT_EQ(parse(L"-unknown -drv_name \"My driver\" -cert_file -user_dir -user_dir C:\\Users\n-log_db_file x.db"), Error::Success);
    EXPECT_EQ(options.control_center, "10.0.0.1");
    EXPECT_EQ(options.group, L"\u0411\u0443\u0445");
    EXPECT_EQ(options.shadow_folder, L"D:\\Schatten");
    EXPECT_EQ(options.driver_name, L"My driver");
    EXPECT_EQ(options.certificate_file, L"-user_dir"); // a value is never a switch
    EXPECT_EQ(options.user_folder, L"C:\\Users");
    EXPECT_EQ(options.log_database_file, L"x.db");
}

TEST_F(Options, AreRefusedWhenTheCommandLineCannotBeRead)
{
    const std::wstring just_fits(63, L'd');
    EXPECT_EQ(parse(L"-drv_name " + just_fits), Error::Success);
    EXPECT_EQ(options.driver_name, just_fits);
    const std::wstring lines[] = {
        L"-drv_name d" + just_fits, L"-drv_name", L"-drv_name \"\"", L"-user_dir \"C:\\Users", L"-user_dir \"C:\\\"Users",
        L"-user_dir " + std::wstring(261, L'u'),
    };
    for (const std::wstring& line : lines)
        EXPECT_EQ(parse(line), Error::InvalidArgument) << testing::PrintToString(line);
    EXPECT_EQ(options.parse(L"  "), Error::InvalidArgument);
}

TEST_F(Options, SkipAutomaticMountingOnceOrAlways)
{
    struct Mode {
        const char* text;
        bool skipped;
        const char* afterwards;
    };
    for (const Mode& mode : {Mode{"no", true, "no"}, Mode{"skip_once", true, "enable"}, Mode{"enable", false, "enable"},
                             Mode{"NO", false, "NO"}}) {
        SCOPED_TRACE(mode.text);
        write_file(std::string("[TOVEX]\nautomount_mode=") + mode.text + "\n");
        ASSERT_EQ(parse(L""), Error::Success);
        EXPECT_EQ(options.skip_auto_mount, mode.skipped);
        OptionsFile::Options saved;
        ASSERT_EQ(OptionsFile(file.wstring()).read_options(saved), Error::Success);
        EXPECT_EQ(saved.automount_mode, mode.afterwards);
    }
}

TEST_F(Options, KeepEveryLetterOfAnAdministratorsFileWhenTheServiceSavesIt)
{
    write_file("[TOVEX]\ngroup=\xC1\xF3\xF5\nautomount_mode=skip_once\n[logger]\nlocal_db_path=\"C:\\\\J\\xfcrgen\\\\log.db\"\n");
    ASSERT_EQ(parse(L""), Error::Success);
    const std::vector<uint8_t> dirs = {0, 2, 0xFF, '"', '\\', 0x80};
    ASSERT_EQ(OptionsFile(file.wstring()).write_ldap_dirs(dirs), Error::Success);

    std::vector<uint8_t> saved_dirs;
    EXPECT_EQ(OptionsFile(file.wstring()).read_ldap_dirs(saved_dirs), Error::Success);
    EXPECT_EQ(saved_dirs, dirs);
    TovexOptions again;
    ASSERT_EQ(again.parse(L"tovex.exe -config_file \"" + file.wstring() + L"\""), Error::Success);
    EXPECT_EQ(again.group, L"\u0411\u0443\u0445");
    EXPECT_FALSE(again.skip_auto_mount);
    const OptionsSettings settings(file.wstring());
    EXPECT_EQ(settings.value(QStringLiteral("logger/local_db_path")).toString().toStdWString(), L"C:\\J\u00FCrgen\\log.db");
}

TEST_F(Options, CanBeSavedAtOnceAfterTheServiceWasKilledWhileItSavedThem)
{
    const std::wstring lock = file.wstring() + L".lock"; // Qt's own
    ScopedHandle writer(CreateFileW(lock.c_str(), GENERIC_WRITE, FILE_SHARE_READ, nullptr, CREATE_NEW, 0, nullptr));
    EXPECT_EQ(OptionsSettings(file.wstring()).status(), QSettings::NoError);
    EXPECT_TRUE(std::filesystem::exists(lock)) << "of a writer who is still there";
    writer.close();
    EXPECT_EQ(OptionsSettings(file.wstring()).status(), QSettings::NoError);
    EXPECT_FALSE(std::filesystem::exists(lock)) << "makes the next writer wait for half a minute";
}

TEST_F(Options, AreForNoUserToHoldOpen)
{
    const std::wstring program = folder / L"program";
    ASSERT_EQ(take_folder_for_system(program, FilesFor::Everybody), Error::Success);
    file = program + L"\\tovex.ini";
    write_file("[TOVEX]\ngroup=old\n");
    ASSERT_TRUE(users_may_read(file)) << "as an earlier release has left it";
    ASSERT_EQ(parse(L""), Error::Success);
    EXPECT_FALSE(users_may_read(file));

    const VirusScanner scanner(file);
    EXPECT_EQ(OptionsFile(file.wstring()).write_ldap_dirs({1, 2}), Error::Success);
    EXPECT_FALSE(users_may_read(file));
    ASSERT_EQ(parse(L""), Error::Success);
    EXPECT_EQ(options.group, L"old");
}

TEST_F(Options, KeepNothingOfAChangeThatCouldNotBeSaved)
{
    write_file("[TOVEX]\ngroup=old\n");
    const auto set = [](const char* key) { return [key](QSettings& settings) { settings.setValue(QLatin1String(key), 1); }; };
    {
        const ScopedHandle held(CreateFileW(file.c_str(), GENERIC_READ, FILE_SHARE_READ, nullptr, OPEN_EXISTING, 0, nullptr));
        EXPECT_EQ(change_options(file.wstring(), set("refused")), Error::AccessDenied);
    }
    EXPECT_EQ(change_options(file.wstring(), [&](QSettings& settings) {
        set("refused")(settings);
        // Something is in the way of the copy itself.
        const std::wstring draft = settings.fileName().toStdWString();
        std::filesystem::remove(draft);
        std::filesystem::create_directory(draft);
    }), Error::AccessDenied);
    EXPECT_EQ(change_options(file.wstring(), set("taken")), Error::Success);
    EXPECT_EQ(OptionsSettings(file.wstring()).allKeys(), (QStringList{QStringLiteral("TOVEX/group"), QStringLiteral("taken")}));
}

TEST_F(Options, FailWithAFileThatIsNone)
{
    std::filesystem::create_directory(file);
    EXPECT_NE(parse(L""), Error::Success);
    EXPECT_THROW(TovexOptionsGlobal::instance(), std::logic_error);
}
