// WindowsProgram.h
// Where a program of Windows lies, or what stands beside this one in its place.
#pragma once

#include <QString>

// By its name alone Windows would look for it in the current folder first. File dialogs change that, and anybody may have put
// a program of that name there.
QString windowsProgram(const QString& file_name);
