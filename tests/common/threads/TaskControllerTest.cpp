#include "common/threads/TaskController.h"

#include <gtest/gtest.h>

#include <future>
#include <stdexcept>

namespace {

// Asks the watcher and waits, as a controller with a window behind it does.
class AskingController final : public TaskController {
public:
    void set_answer(int answer) override { m_answer.set_value(answer); }

    ErrorCode ask(const TaskQuestion& question, int& answer) override
    {
        set_question(&question);
        answer = m_answer.get_future().get();
        return Error::Success;
    }

private:
    std::promise<int> m_answer;
};

}

TEST(TaskController, CountsStagesByTheirWeight)
{
    struct Case {
        uint64_t weight, size;
        std::vector<uint64_t> progress; // after each unit
    };
    for (const Case& stage : {Case{3, 3, {1, 2, 3}}, Case{100, 3, {33, 66, 100}}, Case{7, 0, {0, 0}}}) {
        AskingController controller;
        controller.begin_weighted_stage(stage.weight, stage.size, L"stage");
        for (const uint64_t expected : stage.progress) {
            controller.add_progress(1);
            EXPECT_EQ(controller.stage_progress(), expected);
        }
    }
}

TEST(TaskController, TotalNeverFallsWhenAStageEndsEarly)
{
    AskingController controller;
    controller.begin_weighted_stage(40, 1000, L"first");
    controller.set_progress(500);
    EXPECT_EQ(controller.total_progress(), 20u);
    controller.begin_stage(60, L"second");
    EXPECT_EQ(controller.total_progress(), 40u);
    EXPECT_EQ(controller.stage_name(), L"second");
    controller.finish_stage();
    EXPECT_EQ(controller.total_progress(), 100u);

    int owner = 0;
    controller.cancel();
    EXPECT_TRUE(controller.is_cancelled());
    controller.reset(&owner);
    EXPECT_FALSE(controller.is_cancelled());
    EXPECT_EQ(controller.total_progress(), 0u);
    EXPECT_EQ(controller.owner(), &owner);
}

TEST(TaskController, RefusesNamesThatNobodyCanShow)
{
    AskingController controller;
    const std::wstring longest(260, L'x');
    controller.set_stage_name(longest);
    EXPECT_THROW(controller.set_stage_name(longest + L'x'), std::runtime_error);
    EXPECT_EQ(controller.stage_name(), longest);
}

TEST(TaskController, CarriesAQuestionToTheWatcherAndTheAnswerBack)
{
    AskingController controller;
    EXPECT_EQ(controller.take_question(), nullptr);
    std::future<int> answer = std::async(std::launch::async, [&] {
        int result = -1;
        controller.ask({TaskQuestion::ReadOnlyFile, L"C:\\file"}, result);
        return result;
    });
    while (!controller.has_question())
        std::this_thread::yield();
    EXPECT_EQ(controller.take_question()->text, L"C:\\file");
    EXPECT_FALSE(controller.has_question());
    controller.set_answer(TaskQuestion::Skip);
    EXPECT_EQ(answer.get(), TaskQuestion::Skip);
}
