// Patiently.h
// Virus scanners and indexers open a file the moment somebody closes it, and for as long it can be neither renamed nor
// deleted.
#pragma once

#include <windows.h>

// Repeats `is_settled` until it answers true, for up to a second.
template <class Condition> bool within_a_second(Condition is_settled)
{
    constexpr int Attempts = 20;
    constexpr DWORD Pause = 50; // ms
    for (int attempt = 1; !is_settled(); ++attempt) {
        if (attempt == Attempts)
            return false;
        Sleep(Pause);
    }
    return true;
}

// Repeats a call of the system, which answers 0 for a failure, for as long as somebody may be in its way.
template <class Call> bool patiently(Call call)
{
    bool is_done = false;
    within_a_second([&] {
        is_done = call();
        return is_done || (GetLastError() != ERROR_SHARING_VIOLATION && GetLastError() != ERROR_ACCESS_DENIED);
    });
    return is_done;
}
