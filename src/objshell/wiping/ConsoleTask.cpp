#include "objshell/wiping/ConsoleTask.h"

void ConsoleTask::start()
{
    if (m_thread.is_started())
        return;
    m_error = Error::Busy;
    m_state = Running;
    try {
        m_thread.start([this] { work(); });
    } catch (...) {
        m_state = NotStarted;
        throw;
    }
}

void ConsoleTask::stop()
{
    m_controller.cancel();
    m_controller.set_answer(TaskQuestion::Cancel); // the worker may be waiting for one
    wait();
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
