// UserProcess.h
// Programs and scripts that the service starts for users.
#pragma once

#include "common/results/ErrorCode.h"
#include "common/users/UserToken.h"

#include <cstdint>
#include <string>

// The calling user's account name, in the ANSI code page; empty when the system does not tell it.
std::string current_user_name();

// Starts a program of this program's own folder as the token's user. Doesn't wait for it.
ErrorCode start_companion(const std::wstring& file_name, const std::wstring& arguments, const UserToken& token);

// Starts "mountcli.exe" in every user's session, so that the desktops learn that a drive letter came
// (DBT_DEVICEARRIVAL) or went (DBT_DEVICEREMOVECOMPLETE). Doesn't wait for it.
// InvalidArgument for another event or a letter outside 'A' to 'Z'.
ErrorCode broadcast_drive_change(uint32_t event, char drive_letter);

enum class ScriptWait { ToTheEnd, WithTimeOut, Not };

// Runs a line of the command interpreter as the token's user, never as the service: without a token
// nothing runs and the answer is NotConnected. InputOutput when the script cannot start, has not
// ended in time, or ends with another exit code than 0. Once `enough`, an event or a timer, is signalled nobody
// waits any longer; the script itself goes on.
ErrorCode run_user_script(const std::wstring& line, ScriptWait wait, uint32_t milliseconds, const UserToken& token,
                          ScopedHandle::Handle enough = nullptr);
