#include "common/settings/OptionsSettings.h"
#include "protocol/messages/BaseMessages.h"
#include "protocol/pipe/NetPacket.h"
#include "service/log/LogInterface.h"
#include "service/log/Logger.h"
#include "service/log/LogsManager.h"
#include "tests/service/log/LogFiles.h"
#include "tests/support/OrdinaryUser.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <stdexcept>

namespace {

// Keeps the answer as the client would receive it.
class ClientSession final : public Session {
public:
    const UserIdentity& user_identity() const override { throw std::logic_error("not asked for by log requests"); }
    const UserToken& user_token() const override { return token; }
    const SecurityPolicy& security_policy() const override { throw std::logic_error("not asked for by log requests"); }
    void send(const CPMessage& message) override { EXPECT_EQ(message.write_packet(answer), Error::Success); }
    ErrorCode send_packet(const NetPacket&) override { return Error::Failure; }
    bool can_start_task() const override { return false; }
    void start_task(std::shared_ptr<Task>) override {}

    NetPacket answer;
    UserToken token;
};

struct LogRequests : testing::Test {
    LogRequests()
    {
        const std::wstring options = folder / L"tovex.ini";
        OptionsSettings(options).setValue(QStringLiteral("logger/local_db_path"),
                                          QString::fromStdWString(folder / L"log.db"));
        EXPECT_EQ(manager.init(folder.path().wstring(), options), Error::Success);
        manager.apply_settings();
        dispatcher.add_resource(interface);
        session.token.open_current();
    }

    void log(int count, size_t length)
    {
        for (int i = 0; i < count; ++i)
            Logger::instance().write_to_targets(log_message(i + 1, 501001, std::to_string(i) + std::string(length, 'x')));
    }

    template <class Reply> Reply ask(const CPMessage& request)
    {
        NetPacket packet;
        EXPECT_EQ(request.write_packet(packet), Error::Success);
        session.answer.clear();
        EXPECT_EQ(dispatcher.dispatch(packet, session), Error::Success);
        Reply reply;
        EXPECT_EQ(reply.read_packet(session.answer), Error::Success);
        return reply;
    }

    TemporaryFolder folder;
    LogsManager manager{L"logs\\tovex-log.db"};
    LogInterface interface{manager};
    CPMessageDispatcher<Session> dispatcher;
    ClientSession session;
};

CPMGetDBLogsReq newest(uint64_t offset, uint64_t count)
{
    CPMGetDBLogsReq request;
    request.offset = offset;
    request.count = count;
    request.newest_first = true;
    return request;
}

}

TEST_F(LogRequests, PageThroughTheLog)
{
    log(100, 0);
    const auto page = ask<CPMGetDBLogsReply>(newest(40, 40));
    EXPECT_EQ(page.total, 100u);
    ASSERT_EQ(page.records.size(), 40u);
    EXPECT_STREQ(page.records[0].text, "59");
    EXPECT_EQ(page.records[0].id, 0u);
    EXPECT_TRUE(ask<CPMGetDBLogsReply>(newest(0, 0)).records.empty());
}

TEST_F(LogRequests, GetAWholePageOfLongEntries)
{
    log(39, 1000);
    log(1, 0);
    const auto page = ask<CPMGetDBLogsReply>(newest(0, 40));
    ASSERT_EQ(page.records.size(), 40u);
    EXPECT_STREQ(page.records[0].text, "0"); // only the longest are cut
    EXPECT_GT(session.answer.length(), NetPacket::usual_capacity - 100);

    log(1000, 0);
    const auto longest = ask<CPMGetDBLogsReply>(newest(0, ~0ull));
    EXPECT_GT(longest.records.size(), 400u);
    EXPECT_EQ(longest.total, 1040u);
}

TEST_F(LogRequests, PutTheDatabaseOnlyWhereTheClientCould)
{
    const LoggerSettings before = manager.get_settings();
    LoggerSettings settings = before;
    for (const wchar_t* path : {L"planted.db", L"\\planted.db", L"C:planted.db", L"\\\\.\\pipe\\planted", L"\\\\?\\C:\\planted.db"}) {
        settings.local_db_path = path;
        EXPECT_EQ(ask<CPMErrorReply>(CPMSetLoggerSettingsReq(settings)).result, Error::InvalidArgument);
    }
    settings.local_db_path = folder / L"other.db";
    session.token.close(); // a client for whom the service cannot act
    EXPECT_EQ(ask<CPMErrorReply>(CPMSetLoggerSettingsReq(settings)).result, Error::AccessDenied);
    EXPECT_FALSE(std::filesystem::exists(settings.local_db_path));
    ask<CPMSuccessReply>(CPMSetLoggerSettingsReq(before)); // what stays needs no right

    {
        const OrdinaryUser user;
        session.token.open_current();
    }
    EXPECT_EQ(ask<CPMErrorReply>(CPMSetLoggerSettingsReq(settings)).result, Error::AccessDenied);
    session.token.open_current();
    ask<CPMSuccessReply>(CPMSetLoggerSettingsReq(settings));
    log(1, 0);
    EXPECT_EQ(ask<CPMGetDBLogsReply>(newest(0, 1)).total, 1u);
}

TEST_F(LogRequests, LeaveTheChoiceOfTheDatabaseToAdministrators)
{
    const LoggerSettings before = manager.get_settings();
    {
        const OrdinaryUser user;
        session.token.open_current();
    }
    LoggerSettings settings = before;
    settings.local_db_path = folder / L"other.db";
    EXPECT_EQ(ask<CPMErrorReply>(CPMSetLoggerSettingsReq(settings)).result, Error::AccessDenied);
    EXPECT_FALSE(std::filesystem::exists(settings.local_db_path));

    settings.local_db_path.clear(); // after the next start it would be another one
    settings.mode_local_db = false;
    settings.txt_file_size = 7;
    ask<CPMSuccessReply>(CPMSetLoggerSettingsReq(settings));
    EXPECT_EQ(manager.get_settings().local_db_path, before.local_db_path);
    EXPECT_EQ(manager.get_settings().txt_file_size, 7u) << "all else is everybody's";
}

TEST_F(LogRequests, ChangeTheSettings)
{
    LoggerSettings settings = ask<CPMGetLoggerSettingsRepy>(CPMGetLoggerSettingsReq());
    EXPECT_EQ(settings.local_db_path, folder / L"log.db");

    const LoggerSettings before = settings;
    settings.local_db_path.clear();
    EXPECT_EQ(ask<CPMErrorReply>(CPMSetLoggerSettingsReq(settings)).result, Error::Failure);
    EXPECT_EQ(manager.get_settings(), before);

    settings.mode_local_db = false;
    ask<CPMSuccessReply>(CPMSetLoggerSettingsReq(settings));
    EXPECT_EQ(manager.get_settings(), settings);
    EXPECT_EQ(ask<CPMErrorReply>(newest(0, 40)).result, Error::InputOutput);
}
