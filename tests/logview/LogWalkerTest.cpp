#include "logview/paging/LogWalker.h"
#include "tests/logview/MadeLog.h"
#include "tests/support/ScriptedConnection.h"

namespace {

struct Paging : testing::Test {
    // As users see it: the number of the page, of how many, and what stands at its top.
    std::string shown() const
    {
        return std::to_string(view.number) + "/" + std::to_string(view.count) + " "
             + (view.entries.empty() ? "empty" : view.entries.front().text);
    }
    static std::string page(uint64_t number, uint64_t count, uint64_t first)
    {
        return std::to_string(number) + "/" + std::to_string(count) + " " + MadeLog::entry(first).text;
    }

    MadeLog log;
    LogWalker walker{&log};
    LogPageView view;
    QString error;
};

}

TEST_F(Paging, CountsPagesOfForty)
{
    const std::pair<uint64_t, uint64_t> counts[] = {{0, 1}, {1, 1}, {40, 1}, {41, 2}, {80, 2}, {81, 3}, {1000000, 25000}};
    for (const auto& [total, pages] : counts)
        EXPECT_EQ(LogWalker::pageCount(total), pages) << total;
}

TEST_F(Paging, StopsAtBothEnds)
{
    walker.setNewestFirst(false);
    log.total = 100;
    walker.firstPage(view, error);
    EXPECT_EQ(shown(), page(1, 3, 0));
    walker.backPage(view, error);
    EXPECT_EQ(shown(), page(1, 3, 0));
    walker.nextPage(view, error);
    EXPECT_EQ(shown(), page(2, 3, 40));
    walker.lastPage(view, error);
    EXPECT_EQ(shown(), page(3, 3, 80));
    EXPECT_EQ(view.entries.size(), 20u);
    walker.nextPage(view, error);
    EXPECT_EQ(shown(), page(3, 3, 80));
    walker.backPage(view, error);
    EXPECT_EQ(shown(), page(2, 3, 40));
    EXPECT_EQ(log.requests, 6);

    walker.setNewestFirst(true);
    walker.gotoPage(2, view, error);
    EXPECT_EQ(shown(), page(2, 3, 59));
}

TEST_F(Paging, ShowsTheEntriesOfThePageItNamesWhenTheLogGrowsOrShrinks)
{
    walker.setNewestFirst(false);
    log.total = 100;
    walker.lastPage(view, error);
    EXPECT_EQ(shown(), page(3, 3, 80));
    log.total = 130;
    walker.nextPage(view, error);
    EXPECT_EQ(shown(), page(4, 4, 120));
    log.total = 250;
    walker.lastPage(view, error);
    EXPECT_EQ(shown(), page(7, 7, 240));

    const std::function<void()> commands[] = {[&] { walker.backPage(view, error); }, [&] { walker.nextPage(view, error); },
                                              [&] { walker.gotoPage(6, view, error); }};
    for (const auto& command : commands) { // the service began a new log
        log.total = 250;
        walker.lastPage(view, error);
        walker.lastPage(view, error);
        log.total = 41;
        command();
        EXPECT_EQ(shown(), page(2, 2, 40));
    }
    log.total = 0;
    EXPECT_EQ(walker.nextPage(view, error), Error::Success);
    EXPECT_EQ(shown(), "1/1 empty");
}

TEST_F(Paging, GoesOnWhereItWasAfterAFailure)
{
    log.total = 250;
    walker.firstPage(view, error);
    walker.gotoPage(5, view, error);
    log.refusal = Error::Busy;
    EXPECT_EQ(walker.nextPage(view, error), Error::Busy);
    EXPECT_TRUE(view.entries.empty());
    log.refusal = Error::Success;
    EXPECT_EQ(walker.gotoPage(5, view, error), Error::Success);
    walker.nextPage(view, error);
    EXPECT_EQ(view.number, 6u);
}

TEST_F(Paging, AsksForNoPageThatIsNotThere)
{
    log.total = 100;
    walker.firstPage(view, error);
    const int before = log.requests;
    for (const uint64_t number : {uint64_t(0), uint64_t(4), UINT64_MAX}) {
        EXPECT_EQ(walker.gotoPage(number, view, error), Error::Failure);
        EXPECT_EQ(error, QStringLiteral("Page number out of range"));
    }
    EXPECT_EQ(log.requests, before);
    EXPECT_EQ(view.entries.size(), 40u);
}

TEST(LogErrors, TellWhatHappened)
{
    struct Case {
        ErrorCode result, code;
        const char* text;
    };
    const Case cases[] = {
        {Error::ErrorReply, 4, "Error get logs: database file is locked."},
        {Error::ErrorReply, 23, "Error get logs: input/output error."},
        {Error::ErrorReply, 28, "Log system is not started.\nPlease, switch this option in settings dialog."},
        {Error::ErrorReply, 77, "Error get logs.\nError code: 77."},
        {Error::TimeOut, 23, "Timeout expired during wait for cryptoserver reply."},
    };
    for (const Case& failure : cases) {
        ScriptedConnection connection;
        failure.result == Error::ErrorReply ? connection.refuse(failure.code) : connection.fail(failure.result);
        LogWalker walker(&connection);
        LogPageView view;
        QString error;
        EXPECT_EQ(walker.firstPage(view, error), failure.code);
        EXPECT_EQ(error, QLatin1String(failure.text));
    }
}
