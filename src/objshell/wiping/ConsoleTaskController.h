// ConsoleTaskController.h
// Between a worker and the windows' thread: a question of the worker waits until the other thread has answered it.
#pragma once

#include "common/threads/ScopedHandle.h"
#include "common/threads/TaskController.h"

#include <atomic>

class ConsoleTaskController final : public TaskController {
public:
    ConsoleTaskController();

    void set_answer(int answer) override; // releases one question, also one that is yet to come
    ErrorCode ask(const TaskQuestion& question, int& answer) override;

private:
    std::atomic<int> m_answer = TaskQuestion::NoDecision;
    const ScopedHandle m_answered; // an event
};
