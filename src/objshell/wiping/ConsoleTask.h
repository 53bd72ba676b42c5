// ConsoleTask.h
// Long work on a thread of its own. The thread that made the task looks at its progress, answers its questions and
// ends it; the worker never calls back.
#pragma once

#include "common/users/UserThread.h"
#include "objshell/wiping/ConsoleTaskController.h"

#include <atomic>

class ConsoleTask {
public:
    enum State { NotStarted = 0, Running = 1, Done = 2, Cancelled = 3, Failed = 4 };

    ConsoleTask() = default;
    virtual ~ConsoleTask() = default; // a subclass stops the work before its members end
    ConsoleTask(const ConsoleTask&) = delete;
    ConsoleTask& operator=(const ConsoleTask&) = delete;

    // The worker acts as the user whom the calling thread impersonates. Raises std::runtime_error when it cannot.
    void start();
    void stop(); // cancels, and waits until the worker has come to its end
    void wait() { m_thread.join(); }

    State state() const { return m_state; }
    ErrorCode error() const { return m_error; } // Busy while it runs
    TaskController& controller() { return m_controller; }

protected:
    virtual ErrorCode main() = 0; // the work, on the worker's thread; Cancelled when it was cut short

private:
    void work();

    ConsoleTaskController m_controller;
    std::atomic<State> m_state = NotStarted;
    std::atomic<ErrorCode> m_error = Error::Success;
    UserThread m_thread;
};
