#include "gui/windows/SharpScreens.h"
#include "mainwindow/window/start/NavigatorProgram.h"

#include <cstdio>
#include <windows.h>

#include <ole2.h>

int main(int argument_count, char** arguments)
{
    prepareForSharpScreens();
    // Closing to the tray must not keep Windows from logging off.
    QGuiApplication::setFallbackSessionManagementEnabled(false);
    QApplication application(argument_count, arguments);
    application.setProperty("ApplicationSpec", 0); // for the plug-ins
    application.setQuitOnLastWindowClosed(false);  // the main window ends the program, messages before it do not
    const int exit_code = runNavigator(application);
    // Everything is saved. Nothing ends the look-up of a server's name, for which Qt would wait here.
    fflush(nullptr);
    OleFlushClipboard(); // what was copied here stays
    TerminateProcess(GetCurrentProcess(), UINT(exit_code));
}
