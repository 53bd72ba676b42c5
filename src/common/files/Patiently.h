// Patiently.h
// Virus scanners and indexers open a file the moment somebody closes it, and for as long it can be neither renamed nor
// deleted.
#pragma once

#include <windows.h>

// Repeats a call of the system, which answers 0 for a failure, for up to a second.
template <class Call> bool patiently(Call call)
{
    constexpr int Attempts = 20;
    constexpr DWORD Pause = 50; // ms
    for (int attempt = 1; !call(); ++attempt) {
        const DWORD error = GetLastError();
        if ((error != ERROR_SHARING_VIOLATION && error != ERROR_ACCESS_DENIED) || attempt == Attempts)
            return false;
        Sleep(Pause);
    }
    return true;
}
