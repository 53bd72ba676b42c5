// SingleInstance.h
// A session has one running copy of a program: the one that was started first.
#pragma once

#include <QString>
#include <windows.h>

// What the second copy sends to the first one's window when that is hidden.
inline constexpr UINT ShowYourselfMessage = WM_USER + 1;

// Brings the window of an older copy to the front; the two have the same title. False when there is no such copy.
// A copy that is still starting is waited for, but not for good.
bool activateRunningInstance(const QString& window_title);
