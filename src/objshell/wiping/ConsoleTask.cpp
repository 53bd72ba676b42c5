#include "objshell/wiping/ConsoleTask.h"

#include "common/users/UserToken.h"

#include <future>
#include <stdexcept>
#include <windows.h>

void ConsoleTask::start()
{
    if (m_thread.joinable())
        return;
    ScopedHandle token;
    open_thread_token(token); // empty, as nearly always, when the thread acts as its program's user

    m_error = Error::Busy;
    m_state = Running;
    std::promise<bool> promise;
    std::future<bool> has_identity = promise.get_future();
    m_thread = std::thread([this, token = std::move(token), promise = std::move(promise)]() mutable {
        const bool is_ready = !token || SetThreadToken(nullptr, token.get());
        promise.set_value(is_ready);
        if (is_ready)
            work();
    });
    if (has_identity.get())
        return;
    m_thread.join();
    m_state = NotStarted;
    throw std::runtime_error("SetThreadToken() failed");
}

void ConsoleTask::stop()
{
    m_controller.cancel();
    m_controller.set_answer(TaskQuestion::Cancel); // the worker may be waiting for one
    wait();
}

void ConsoleTask::wait()
{
    if (m_thread.joinable())
        m_thread.join();
}

void ConsoleTask::work()
{
    ErrorCode result = Error::Failure;
    try {
        result = main();
    } catch (...) {
        // An exception that left the thread would end the program.
    }
    m_error = result;
    m_state = result == Error::Success ? Done : result == Error::Cancelled ? Cancelled : Failed;
}
