// StartProgram.h
// CreateProcess for programs under test. Wine on a busy computer refuses about one start in a thousand.
#pragma once

#include <cstdio>
#include <string>
#include <windows.h>

inline bool start_program(std::wstring command, BOOL inherit_handles, STARTUPINFOW& startup, PROCESS_INFORMATION& process)
{
    for (int attempt = 0; attempt < 3; ++attempt) {
        if (CreateProcessW(nullptr, command.data(), nullptr, nullptr, inherit_handles, 0, nullptr, nullptr, &startup, &process))
            return true;
        std::printf("%ls does not start: error %lu\n", command.c_str(), GetLastError());
        Sleep(100);
    }
    return false;
}
