#include "common/threads/ScopedHandle.h"
#include "common/users/UserIdentity.h"
#include "service/log/LogTarget.h"
#include "service/log/Logger.h"

#include <gtest/gtest.h>

#include <future>
#include <windows.h>

namespace {

// Keeps what it is given; a held one blocks the logger's thread inside its first write.
class MemoryTarget final : public LogTarget {
public:
    explicit MemoryTarget(uint32_t id, bool held = false) : LogTarget(id), m_held(held) { start(); }

    void write(const LogMessage& message, uint32_t) override
    {
        messages.push_back(message);
        SetEvent(entered.get());
        if (std::exchange(m_held, false))
            WaitForSingleObject(go_on.get(), INFINITE);
    }
    void close() override { ++closed; }

    std::vector<uint32_t> ids() const
    {
        std::vector<uint32_t> result;
        for (const LogMessage& message : messages)
            result.push_back(message.id);
        return result;
    }

    std::vector<LogMessage> messages;
    int closed = 0;
    // Not the standard library's semaphores: on Windows this compiler's lose a release now and then.
    const ScopedHandle entered{CreateEventW(nullptr, FALSE, FALSE, nullptr)};
    const ScopedHandle go_on{CreateEventW(nullptr, FALSE, FALSE, nullptr)};

private:
    bool m_held;
};

using Ids = std::vector<uint32_t>;

}

TEST(Logger, NumbersAndNamesWhatTheServiceLogs)
{
    Logger logger;
    MemoryTarget target(1);
    logger.add_target(target);
    logger.set_level(6);
    logger.log_service_user(501001, L"TOVEX service started...");
    logger.log_service_user(701001, L"too detailed");
    logger.log_user(701001, UserIdentity{L"me", L"LAB"}, L"Cryptodisk '%ls'", L"D:\\a.dat");
    logger.log_unfiltered(1001, L"other", L"you", L"%d", 7);
    logger.stop(); // writes what waits

    ASSERT_EQ(target.ids(), Ids({2, 4, 6}));
    EXPECT_STREQ(target.messages[0].text, "TOVEX service started...");
    EXPECT_STRNE(target.messages[0].host, "");
    EXPECT_STREQ(target.messages[1].user, "me@LAB");
    EXPECT_STREQ(target.messages[1].text, "Cryptodisk 'D:\\a.dat'");
    EXPECT_STREQ(target.messages[2].host, "other");
}

TEST(Logger, HoldsUpNobodyWhileItsStorageDoesNotAnswer)
{
    Logger logger;
    MemoryTarget target(1, true);
    logger.add_target(target);
    logger.log_unfiltered(1001, nullptr, L"me", L"first");
    WaitForSingleObject(target.entered.get(), INFINITE);
    const auto task = std::async(std::launch::async, [&] { logger.log_unfiltered(1001, nullptr, L"me", L"second"); });
    EXPECT_EQ(task.wait_for(std::chrono::seconds(20)), std::future_status::ready);
    SetEvent(target.go_on.get());
    task.wait();
    logger.stop();
    EXPECT_EQ(target.messages.size(), 2u);
}

TEST(Logger, DropsWhatFindsTheQueueFull)
{
    Logger logger;
    MemoryTarget target(1, true);
    logger.add_target(target);
    LogMessage message;
    logger.put(message);
    WaitForSingleObject(target.entered.get(), INFINITE); // the writer is busy with entry 1
    for (size_t i = 0; i <= Logger::MaximumWaiting; ++i)
        logger.put(message);
    EXPECT_EQ(logger.flush(0), Error::TimeOut);
    SetEvent(target.go_on.get());
    EXPECT_EQ(logger.flush(5000), Error::Success);
    logger.put(message);
    logger.stop();
    EXPECT_EQ(target.messages.size(), 1 + Logger::MaximumWaiting + 1);
    EXPECT_EQ(target.ids().back(), target.messages.size()) << "the dropped one takes no number";
}

TEST(Logger, GivesTargetsTheirLevelsWhileTheyAreOpen)
{
    Logger logger;
    MemoryTarget errors(1), closed(2), all(3);
    errors.set_level(3);
    closed.stop();
    for (MemoryTarget* target : {&errors, &closed, &all})
        EXPECT_EQ(logger.add_target(*target), Error::Success);

    LogMessage message;
    for (message.code = 301001; message.code < 800000; message.code += 100000)
        logger.write_to_targets(message);
    EXPECT_EQ(errors.messages.size(), 1u);
    EXPECT_EQ(closed.messages.size(), 0u);
    EXPECT_EQ(all.messages.size(), 5u);
}

TEST(Logger, TakesFourDifferentTargets)
{
    Logger logger;
    MemoryTarget first(1), same(1), second(2), third(3), fourth(4), fifth(5);
    second.stop();
    EXPECT_EQ(logger.add_target(first), Error::Success);
    EXPECT_EQ(logger.add_target(same), Error::AlreadyExists);
    for (MemoryTarget* target : {&second, &third, &fourth})
        EXPECT_EQ(logger.add_target(*target), Error::Success);
    EXPECT_EQ(logger.add_target(fifth), Error::LimitReached);

    logger.remove_target(fourth);
    logger.remove_all_targets();
    EXPECT_EQ(first.closed, 1);
    EXPECT_FALSE(first.is_open());
    EXPECT_EQ(second.closed, 1); // by its own stop above, not again
    EXPECT_TRUE(fourth.is_open());
    logger.write_to_targets(LogMessage());
    EXPECT_TRUE(first.messages.empty());
}
