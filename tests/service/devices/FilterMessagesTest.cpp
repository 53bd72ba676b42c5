#include "tests/support/DeviceControl.h"

#include "standins/fltlib/FilterPortStandIn.h"

using namespace testing;

namespace {

// Writes down the reports as "created P 1".
struct Reports final : LogsSenderInterface {
    std::vector<std::string> reports;

    void add(const char* verb, const std::wstring& path, uint32_t time)
    {
        reports.push_back(verb + (' ' + std::string(path.begin(), path.end())) + ' ' + std::to_string(time));
    }
    void file_created(const std::wstring& path, const std::wstring&, uint32_t time) override { add("created", path, time); }
    void file_read(const std::wstring& path, const std::wstring&, uint32_t time) override { add("read", path, time); }
    void file_modified(const std::wstring& path, const std::wstring&, uint32_t time) override { add("modified", path, time); }
    void file_removed(const std::wstring& path, const std::wstring&, uint32_t time) override { add("removed", path, time); }
};

}

TEST(FileAccessLog, ReportsWhatHappenedToAFileOnce)
{
    struct Access {
        uint8_t action;
        uint32_t time;
    };
    const struct {
        std::vector<Access> accesses;
        std::vector<std::string> reports;
    } cases[] = {
        {{{1, 1}, {2, 2}, {2, 3}, {3, 4}, {4, 5}, {4, 6}}, {"read P 3", "modified P 4"}},
        {{{0, 1}, {4, 2}}, {"created P 1"}},
        {{{2, 1}, {3, 2}, {4, 3}}, {}}, // nobody told that it was opened
        {{{1, 1}, {1, 2}, {2, 3}, {3, 4}, {4, 5}, {4, 6}, {2, 7}, {4, 8}}, {"read P 3", "modified P 4"}},
        {{{5, 1}, {77, 2}}, {"removed P 1"}},
    };
    for (const auto& expected : cases) {
        FileAccessLog log;
        Reports reports;
        for (const Access& access : expected.accesses)
            log.add({access.action, access.time, 1, L"P", L"device"}, reports);
        EXPECT_EQ(reports.reports, expected.reports);
    }
}

TEST(FileAccessLog, BlamesNoDriveForWhatHappenedOnTheLastOne)
{
    FileAccessLog log;
    Reports reports;
    log.add({FileLogRecord::Opened, 1, 1, L"P", L"pulled out"}, reports);
    log.add({FileLogRecord::Written, 2, 1, L"P", L"pulled out"}, reports);
    log.add({FileLogRecord::Opened, 3, 2, L"P", L"another"}, reports);
    log.add({FileLogRecord::Closed, 4, 2, L"P", L"another"}, reports);
    EXPECT_THAT(reports.reports, IsEmpty());
}

TEST_F(WatchedDrive, FileAccessesAreReportedWhileThePolicyAsksForIt)
{
    Reports reports;
    devices.add_logs_sender(reports);
    const auto tell = [&](uint8_t action, const wchar_t* path, size_t length) {
        EXPECT_EQ(driver.ask(3, FilterMessageBody().number(1).number(action).number(5).number(99).text({path, length})), Words{0});
    };
    tell(FileLogRecord::Created, L"silent", 6);
    DevicePolicy policy;
    policy.log_enabled = true;
    devices.set_device_policy(policy);
    tell(FileLogRecord::Removed, L"P\0garbage", 9);
    devices.remove_logs_sender(reports);
    tell(FileLogRecord::Removed, L"late", 4);
    EXPECT_THAT(reports.reports, ElementsAre("removed P 5"));
}

TEST_F(WatchedDrive, RefusesMessagesThatAreNoneAndGoesOn)
{
    drive.plug_in();
    std::ofstream(std::filesystem::path(stick) / "a") << "text";
    const auto body = [] { return FilterMessageBody(); };
    const std::wstring path = drive.path(L"a");
    const struct {
        int64_t kind;
        FilterMessageBody message;
    } whole[] = {
        {1, body().number(4096)},
        {2, body().text(L"volume").text(L"").number(number)},
        {3, body().number(2).number(uint8_t(1)).number(1).number(number).text(path).number(uint8_t(4)).number(1).number(number).text(path)},
        {5, body().number(number).text(path)},
        {6, body().number(number).text(path)},
        {7, body().number(number).number(uint64_t(5)).text(path)},
        {8, body().number(number).text(path).text(path + L"2")},
        {9, body().number(number).text(path).data("x", 1).number(uint64_t(1))},
        {4, body().number(number)},
    };
    for (const auto& message : whole) {
        const std::vector<uint8_t>& bytes = message.message.bytes();
        for (size_t length = 0; length < bytes.size(); ++length) {
            FilterMessageBody cut;
            for (size_t i = 0; i < length; ++i)
                cut.number(bytes[i]);
            EXPECT_EQ(driver.ask(message.kind, cut), Words{2}) << message.kind << " cut at " << length;
        }
        EXPECT_EQ(driver.ask(message.kind | int64_t(1) << 32, message.message)[0], 0u) << message.kind;
    }
    EXPECT_EQ(driver.ask(1, body().number(4096).number(uint8_t(0))), Words{2});
    EXPECT_EQ(driver.ask(5, body().number(number).data("x", 1)), Words{2}) << "half a letter";
    EXPECT_EQ(driver.ask(5, body().number(number).data("abcdefg", 7)), Words{0});
    EXPECT_EQ(driver.ask(3, body().number(0)), Words{0});
    EXPECT_EQ(driver.ask(3, body().number(0xFFFFFFFF)), Words{2});
    EXPECT_EQ(driver.ask(1, body().number(0xFFFFFFFF)), Words{3}) << "that much memory";
    EXPECT_EQ(driver.ask(1, body().number(0)), Words{0}) << "too little for any message";
    for (const int64_t kind : {0, 10, -1})
        EXPECT_EQ(driver.ask(kind, body()), Words{1});

    // Nothing is known of this disk any more.
    EXPECT_EQ(driver.ask(4, body().number(number)), Words{0});
    EXPECT_EQ(driver.ask(5, body().number(number).text(path)), Words{0});
    for (const auto& message : whole) {
        if (message.kind >= 6) {
            EXPECT_EQ(driver.ask(message.kind, message.message), Words{3}) << message.kind;
        }
    }
}

TEST_F(WatchedDrive, ServiceSurvivesTheDriversEnd)
{
    driver.disconnect();
    devices.set_device_policy(shadow_copying());
    devices.stop();
    devices.stop();
    EXPECT_EQ(devices.start(shadows), Error::Success);
    EXPECT_EQ(drive.plug_in(), (Words{0, 3}));
}

TEST_F(DeviceControl, TellsWhyItCannotStart)
{
    EXPECT_EQ(devices.start(shadows), Error::PortNotConnected);
    DeviceFilterStandIn driver;
    const HMODULE library = LoadLibraryW(L"fltLib.dll");
    FilterPortStandIn& port = *reinterpret_cast<FilterPortStandInFunction>(
        reinterpret_cast<void*>(GetProcAddress(library, "filter_port_stand_in")))();
    for (const auto& [refusal, result] : {std::pair(E_ACCESSDENIED, Error::CommandRefused), {E_FAIL, Error::Failure}}) {
        port.send_result = refusal;
        EXPECT_EQ(devices.start(shadows), result);
        EXPECT_FALSE(std::filesystem::exists(shadows));
        devices.stop();
    }
    port.send_result = S_OK;
    std::ofstream(std::filesystem::path(shadows)) << "a file where the folder should be";
    EXPECT_EQ(devices.start(shadows), Error::AlreadyExists);
    FreeLibrary(library);
}
