#include "gui/system/WindowsProgram.h"

#include <QCoreApplication>
#include <QStandardPaths>
#include <windows.h>

QString windowsProgram(const QString& file_name)
{
    wchar_t windows[MAX_PATH] = L"";
    GetSystemWindowsDirectoryW(windows, MAX_PATH);
    return QStandardPaths::findExecutable(file_name, {QCoreApplication::applicationDirPath(), QString::fromWCharArray(windows)});
}
