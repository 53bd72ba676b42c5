// StartProgram.h
// CreateProcess for programs under test. A refusal is told.
#pragma once

#include <cstdio>
#include <string>
#include <windows.h>

inline bool start_program(std::wstring command, BOOL inherit_handles, STARTUPINFOW& startup, PROCESS_INFORMATION& process)
{
    if (CreateProcessW(nullptr, command.data(), nullptr, nullptr, inherit_handles, 0, nullptr, nullptr, &startup, &process))
        return true;
    std::printf("%ls does not start: error %lu\n", command.c_str(), GetLastError());
    return false;
}
