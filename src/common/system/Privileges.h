// Privileges.h
// Rights of the whole process that Windows grants but keeps switched off, and what needs one.
#pragma once

#include "common/results/ErrorCode.h"

#include <windows.h>

// Success also when the process does not hold the privilege. Removing cannot be undone.
ErrorCode enable_privilege(const char* name);
ErrorCode remove_privilege(const char* name);

// Restarts at once and forced: programs are not asked. Tests pass a call of their own.
ErrorCode reboot_computer(decltype(&ExitWindowsEx) exit_windows = ExitWindowsEx);
