#include "objshell/wiping/ConsoleTaskController.h"

#include <stdexcept>
#include <windows.h>

ConsoleTaskController::ConsoleTaskController() : m_answered(CreateEventW(nullptr, FALSE, FALSE, nullptr))
{
    if (!m_answered)
        throw std::runtime_error("CreateEvent() failed");
}

void ConsoleTaskController::set_answer(int answer)
{
    m_answer = answer;
    SetEvent(m_answered.get());
}

ErrorCode ConsoleTaskController::ask(const TaskQuestion& question, int& answer)
{
    set_question(&question);
    const DWORD waited = WaitForSingleObject(m_answered.get(), INFINITE);
    set_question(nullptr); // the answer may have come without anybody having taken it
    if (waited != WAIT_OBJECT_0)
        return Error::TimeOut;
    answer = m_answer;
    return Error::Success;
}
