#include "tests/support/DeviceControl.h"

#include "common/text/Hexadecimal.h"
#include "common/users/UserIdentity.h"
#include "tests/support/StartProgram.h"

#include <QCryptographicHash>

#include <thread>

#include <aclapi.h>
#include <sddl.h>

using namespace testing;
namespace fs = std::filesystem;

namespace {

std::string some_text(size_t size, uint32_t seed)
{
    std::string text(size, '\0');
    for (char& letter : text)
        letter = char((seed = seed * 1664525 + 1013904223) >> 24);
    return text;
}

bool can_others_read(const fs::path& path)
{
    PACL access = nullptr;
    PSECURITY_DESCRIPTOR descriptor = nullptr;
    GetNamedSecurityInfoW(path.c_str(), SE_FILE_OBJECT, DACL_SECURITY_INFORMATION, nullptr, nullptr, &access, nullptr, &descriptor);
    bool can_read = !access;
    for (DWORD i = 0; access && i < access->AceCount; ++i) {
        void* entry = nullptr;
        GetAce(access, i, &entry);
        const auto& allowed = *static_cast<ACCESS_ALLOWED_ACE*>(entry);
        const PSID who = const_cast<DWORD*>(&allowed.SidStart);
        const bool is_for_all = IsWellKnownSid(who, WinWorldSid) || IsWellKnownSid(who, WinBuiltinUsersSid);
        can_read |= is_for_all && allowed.Header.AceType == ACCESS_ALLOWED_ACE_TYPE && (allowed.Mask & FILE_READ_DATA);
    }
    LocalFree(descriptor);
    return can_read;
}

class ShadowCopies : public WatchedDrive {
protected:
    void SetUp() override
    {
        WatchedDrive::SetUp();
        devices.set_device_policy(shadow_copying());
        ASSERT_EQ(drive.plug_in(), (Words{0, 3}));
    }

    std::wstring write_source(const wchar_t* name, const std::string& text) const
    {
        std::ofstream(fs::path(folder / name), std::ios::binary) << text;
        return folder / name;
    }
};

}

TEST_F(ShadowCopies, EqualTheFilesHoweverTheirUserWorks)
{
    const std::wstring source = write_source(L"source", some_text(200000, 1));
    std::ofstream(fs::path(stick) / "old.txt") << "it was there before";
    std::ofstream(fs::path(stick) / "longer.txt") << "its end goes";
    std::ofstream(fs::path(stick) / "untouched.txt") << "nobody changes it";
    fs::create_directory(fs::path(stick) / "docs");

    EXPECT_TRUE(drive.copy_in(source, L"docs\\copy"));
    EXPECT_TRUE(drive.write(L"docs\\copy", 1000, "changed"));
    EXPECT_TRUE(drive.write(L"old.txt", 7, "here"));
    EXPECT_TRUE(drive.set_size(L"longer.txt", 3));
    EXPECT_TRUE(drive.set_size(L"new.txt", 30));
    EXPECT_TRUE(drive.write(L"new.txt", 10, "in the middle"));

    EXPECT_TRUE(drive.write(L"draft", 0, "a long text"));
    EXPECT_TRUE(drive.rename(L"draft", L"final")); // while its writer still has it
    EXPECT_TRUE(drive.write(L"final", 2, "short"));
    EXPECT_TRUE(drive.write(L"draft", 0, "new"));
    EXPECT_TRUE(drive.rename(L"draft", L"old.txt")); // in its place
    EXPECT_TRUE(drive.write(L"name", 0, "case")) << "and only the case of its name changes";
    EXPECT_TRUE(drive.rename(L"name", L"NAME"));
    EXPECT_TRUE(drive.write(L"docs\\text", 0, "in a folder"));
    EXPECT_TRUE(drive.rename(L"docs", L"papers")); // which gets another name, and its old one is taken again
    fs::create_directory(fs::path(stick) / "docs");
    EXPECT_TRUE(drive.write(L"docs\\text", 0, "new"));
    EXPECT_TRUE(drive.write(L"gone", 0, "of a file that goes"));
    EXPECT_TRUE(drive.remove(L"gone"));
    EXPECT_TRUE(drive.write(L"gone", 0, "and comes"));

    const auto files = files_below(stick);
    EXPECT_EQ(drive.pull_out(), Words{0});
    auto copies = files_below(collected_connection());
    copies[L"untouched.txt"] = "nobody changes it";
    EXPECT_EQ(copies, files);
}

TEST_F(ShadowCopies, EqualFilesOfMoreThanFourGiB)
{
    constexpr uint64_t size = 6ull << 30, far_out = (5ull << 30) + 12345;
    EXPECT_TRUE(drive.set_size(L"film", size));
    EXPECT_TRUE(drive.write(L"film", far_out, "far out"));
    EXPECT_TRUE(drive.write(L"film", 0, "start"));
    drive.pull_out();
    const fs::path copy = collected_connection() / "film";
    ASSERT_EQ(fs::file_size(copy), size);
    std::ifstream film(copy, std::ios::binary);
    std::string text(7, '\0');
    film.seekg(std::streamoff(far_out)).read(text.data(), 7);
    EXPECT_EQ(text, "far out");
    film.seekg(0).read(text.data(), 7);
    EXPECT_EQ(text, std::string("start\0\0", 7));
}

TEST_F(ShadowCopies, OfAFileThatReplacedAnotherHoldNothingOfTheOther)
{
    std::ofstream(fs::path(stick) / "new") << "a whole new text";
    EXPECT_TRUE(drive.write(L"report", 0, "the old report, which is longer"));
    EXPECT_TRUE(drive.rename(L"new", L"REPORT"));
    EXPECT_TRUE(drive.write(L"Report", 2, "short"));
    drive.pull_out();
    auto copies = files_below(collected_connection());
    EXPECT_EQ(copies.size(), 2u);
    EXPECT_EQ(copies.extract(L"REPORT.1.replaced").mapped(), "the old report, which is longer");
    EXPECT_EQ(copies.begin()->second, "a short new text");
}

TEST_F(ShadowCopies, OfFilesWithLongNamesAreCollected)
{
    const std::wstring long_name(200, L'n'), deeper = long_name + L'\\' + long_name;
    ASSERT_TRUE(CreateDirectoryW((L"\\\\?\\" + stick + L'\\' + long_name).c_str(), nullptr));
    EXPECT_TRUE(drive.write(deeper.c_str(), 0, "text"));
    drive.pull_out();
    const std::wstring copy = L"\\\\?\\" + collected_connection().wstring() + L'\\' + deeper;
    const ScopedHandle file(CreateFileW(copy.c_str(), GENERIC_READ, 0, nullptr, OPEN_EXISTING, 0, nullptr));
    EXPECT_TRUE(file);
}

TEST_F(ShadowCopies, HoldWhatWasWrittenUntilTheDriveWasPulled)
{
    std::string written;
    std::thread user([&] {
        for (uint32_t i = 0; drive.write(L"notes", written.size(), std::to_string(i)); ++i)
            written += std::to_string(i);
    });
    while (content_of(fs::path(stick) / "notes").size() < 500)
        Sleep(1);
    drive.pull_out();
    user.join();
    EXPECT_EQ(content_of(collected_connection() / "notes").substr(0, written.size()), written);
}

TEST_F(ShadowCopies, OfAFileThatItsWriterKeepsToItselfHoldWhatIsWritten)
{
    FilterMessageBody message;
    message.number(number).text(drive.path(L"mine")).data("text", 4).number(uint64_t(2));
    std::ofstream(fs::path(stick) / "mine") << "locked";
    const ScopedHandle file(CreateFileW(drive.path(L"mine").c_str(), GENERIC_WRITE, 0, nullptr, OPEN_EXISTING, 0, nullptr));
    ASSERT_TRUE(file);
    EXPECT_EQ(driver.ask(9, message), Words{0});
    drive.pull_out();
    EXPECT_EQ(content_of(collected_connection() / "mine"), std::string("\0\0text", 6));
}

TEST_F(ShadowCopies, LieInAFolderThatNamesAccountDeviceAndTime)
{
    UserIdentity service;
    ASSERT_EQ(service.current(), Error::Success);
    const fs::path connection = connection_below(shadows);
    const QByteArray id("U\0S\0B\0S\0T\0O\0R\0\\\0S\0T\0I\0C\0K\0", 26);
    const QByteArray digest = QCryptographicHash::hash(id, QCryptographicHash::Sha1);
    const fs::path device = fs::path(shadows) / (service.name + L'@' + service.domain) / bytes_to_hex_wstring(digest.data(), 20);
    EXPECT_EQ(connection.parent_path(), device);
    EXPECT_THAT(connection.filename().string(), MatchesRegex("..-..-.... ..-..-.."));
    EXPECT_EQ(content_of(device / "device.txt"), "USBSTOR\\STICK");

    EXPECT_TRUE(drive.write(L"a", 0, "text"));
    fs::create_directories(fs::path(collected) / connection.lexically_relative(shadows));
    std::ofstream(fs::path(collected) / connection.lexically_relative(shadows) / "b") << "an earlier one";
    EXPECT_TRUE(drive.write(L"b", 0, "text"));
    drive.pull_out();
    EXPECT_EQ(files_below(collected_connection()), (std::map<std::wstring, std::string>{{L"a", "text"}, {L"b", "an earlier one"}}));
    EXPECT_EQ(files_below(connection), (std::map<std::wstring, std::string>{{L"b", "text"}})) << "it was to stay";
}

TEST_F(ShadowCopies, AreReadableForOthersOnlyWhereTheyAreCollected)
{
    const fs::path connection = connection_below(shadows), copy = connection / "a";
    EXPECT_FALSE(can_others_read(shadows));
    EXPECT_FALSE(can_others_read(connection.parent_path().parent_path()));

    EXPECT_TRUE(drive.write(L"a", 0, "text"));
    PSECURITY_DESCRIPTOR own = nullptr; // as the copy gets them from its folder
    ConvertStringSecurityDescriptorToSecurityDescriptorW(L"D:(A;;FA;;;SY)(A;;FA;;;BA)", SDDL_REVISION_1, &own, nullptr);
    EXPECT_TRUE(SetFileSecurityW(copy.c_str(), DACL_SECURITY_INFORMATION, own));
    LocalFree(own);
    EXPECT_FALSE(can_others_read(copy));
    drive.pull_out();
    EXPECT_TRUE(can_others_read(collected));
    EXPECT_TRUE(can_others_read(collected_connection() / "a"));
}

TEST_F(ShadowCopies, AreNeverTakenForThoseOfAnEarlierDrive)
{
    disks.front().instance_id = L"USBSTOR\\OTHER"; // it has the number of one whose end nobody told of
    ASSERT_EQ(announce(number), (Words{0, 3}));
    EXPECT_TRUE(drive.write(L"a", 0, "text"));
    drive.pull_out();
    const fs::path connection = collected_connection();
    EXPECT_EQ(content_of(connection / "a"), "text");
    EXPECT_EQ(content_of(connection.parent_path() / "device.txt"), "USBSTOR\\OTHER");
}

TEST_F(ShadowCopies, StayWhereTheyAreWhenNobodyCollectsThem)
{
    const fs::path connection = connection_below(shadows);
    EXPECT_TRUE(drive.write(L"a", 0, "text"));
    DevicePolicy nowhere = shadow_copying();
    nowhere.shadow_destination.clear();
    devices.set_device_policy(nowhere);
    drive.pull_out();
    EXPECT_EQ(content_of(connection / "a"), "text");
}

TEST_F(ShadowCopies, NameADriveOnWhichNothingWasWritten)
{
    const fs::path device = connection_below(shadows).parent_path().lexically_relative(shadows);
    drive.pull_out();
    for (int tries = 0; tries < 1000 && files_below(collected).empty(); ++tries)
        Sleep(10);
    EXPECT_TRUE(exists(fs::path(collected) / device / "device.txt"));
}

TEST_F(ShadowCopies, NeverLeaveTheirFolder)
{
    const auto before = files_below(folder.path());
    for (const wchar_t* path : {L"E:\\..\\..\\..\\outside", L"E:\\a\\.. \\..\\outside", L"E:/../outside"}) {
        const auto body = [&] { return FilterMessageBody().number(number); };
        EXPECT_EQ(driver.ask(9, body().text(path).data("text", 4).number(uint64_t(0))), Words{3});
        EXPECT_EQ(driver.ask(7, body().number(uint64_t(4)).text(path)), Words{3});
        EXPECT_EQ(driver.ask(6, body().text(path)), Words{3});
        EXPECT_EQ(driver.ask(8, body().text(path).text(L"E:\\a")), Words{3});
    }
    EXPECT_EQ(files_below(folder.path()), before);
}

TEST_F(DeviceControl, TwoPeopleAtOneDriveGetTheirCopies)
{
    std::map<std::wstring, std::string> files;
    std::wstring command = L"drive_user.exe E \"" + stick + L"\" 7";
    for (const std::wstring name : {L"anna", L"boris"}) {
        files[name + L"\\film"] = some_text(3000000, uint32_t(name.size()));
        files[name + L"\\notes"] = "noted";
        fs::create_directories(fs::path(stick) / name);
        std::ofstream(fs::path(folder / name), std::ios::binary) << files[name + L"\\film"];
        const std::string person = fs::path(name).string(), source = fs::path(folder / name).string();
        std::ofstream(fs::path(folder / (name + L".txt")))
            << "copy " << source << ' ' << person << "\\film.part\nwrite " << person << "\\notes 0 noted\n"
            << "rename " << person << "\\film.part " << person << "\\film\nwrite " << person << "\\old 0 old\n"
            << "close " << person << "\\old\ndelete " << person << "\\old\n";
        command += L" \"" + folder / (name + L".txt") + L'"';
    }
    STARTUPINFOW startup{};
    startup.cb = sizeof startup;
    PROCESS_INFORMATION process{};
    ASSERT_TRUE(start_program(command, FALSE, startup, process));
    devices.set_device_policy(shadow_copying());
    while (devices.start(shadows) == Error::PortNotConnected)
        Sleep(10);
    DWORD exit_code = 1;
    WaitForSingleObject(process.hProcess, INFINITE);
    GetExitCodeProcess(process.hProcess, &exit_code);
    EXPECT_EQ(exit_code, 0u);
    EXPECT_EQ(files_below(collected_connection()), files);
    EXPECT_EQ(files_below(stick), files);
}
