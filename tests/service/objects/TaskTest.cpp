#include "common/results/ErrorCodeException.h"
#include "common/users/Impersonation.h"
#include "service/tasks/Task.h"

#include <functional>
#include <gtest/gtest.h>
#include <windows.h>

namespace {

class SomeTask final : public Task {
public:
    SomeTask(uint16_t stages, std::function<void(TaskProgress&)> work) : Task(stages), m_work(std::move(work)) {}

    ErrorCode abandoned = Error::Success;

private:
    void run() override { m_work(progress()); }
    void abandon(ErrorCode error) override { abandoned = error; }

    const std::function<void(TaskProgress&)> m_work;
};

bool acts_as_a_user()
{
    HANDLE token = nullptr;
    const bool does = OpenThreadToken(GetCurrentThread(), TOKEN_QUERY, TRUE, &token);
    if (does)
        CloseHandle(token);
    return does;
}

}

TEST(Task, ShowsTheStageThatFailed)
{
    const auto task = make_task<SomeTask>(uint16_t(5), [](TaskProgress& progress) {
        for (int stage = 0; stage < 3; ++stage) {
            progress.start(100);
            progress.set_position(40);
            progress.complete();
        }
        progress.start(100);
        progress.fail(Error::NoSpace);
    });
    EXPECT_EQ(task->stages().state(), TaskProgressState::NotStarted);
    task->start();
    task->join();
    EXPECT_EQ(task->stages().state(), TaskProgressState::Failed);
    EXPECT_EQ(task->stages().current_stage(), 4);
    EXPECT_EQ(task->stages().progress().error(), Error::NoSpace);
    task->cancel(); // changes nothing any more
    EXPECT_EQ(task->stages().progress().error(), Error::NoSpace);
}

TEST(Task, TellsHowItEndedWhenACancelCameTooLate)
{
    TaskStageProgress undone(1), finished(1), overtaken(1);
    for (TaskStageProgress* stages : {&undone, &finished, &overtaken})
        stages->start();
    undone.cancel();
    EXPECT_FALSE(undone.refuse_cancel()); // the work goes back to where it began
    EXPECT_EQ(undone.progress().error(), Error::Cancelled);
    EXPECT_TRUE(finished.refuse_cancel());
    finished.cancel();
    EXPECT_TRUE(finished.progress().is_running());
    overtaken.cancel();
    overtaken.overrule_cancel();
    EXPECT_EQ(overtaken.state(), TaskProgressState::Running);
    EXPECT_TRUE(overtaken.progress().is_running());
}

TEST(Task, ActsAsWhoeverStartedIt)
{
    UserToken token;
    ASSERT_EQ(token.open_current(), Error::Success);
    bool as_user = true;
    const auto work = [&](TaskProgress&) { as_user = acts_as_a_user(); };
    make_task<SomeTask>(uint16_t(1), work)->start();
    EXPECT_FALSE(as_user);
    const Impersonation user(token);
    make_task<SomeTask>(uint16_t(1), work)->start();
    EXPECT_TRUE(as_user);
}

TEST(Task, EndsWithTheErrorOfItsException)
{
    const auto task = make_task<SomeTask>(uint16_t(1), [](TaskProgress&) { throw ErrorCodeException(Error::NoDevice, "gone"); });
    task->start();
    task->join();
    EXPECT_EQ(task->stages().state(), TaskProgressState::Failed);
    EXPECT_EQ(task->abandoned, Error::NoDevice);
}

TEST(Task, StaysCancelledWhateverItsWorkSays)
{
    const auto task = make_task<SomeTask>(uint16_t(2), [](TaskProgress& progress) {
        while (progress.is_running())
            Sleep(1);
        progress.complete();
        progress.start(10); // the next stage
        EXPECT_FALSE(progress.is_running());
    });
    task->start();
    task->cancel();
    EXPECT_EQ(task->stages().state(), TaskProgressState::Cancelled);
    EXPECT_EQ(task->stages().progress().error(), Error::Cancelled);
}
