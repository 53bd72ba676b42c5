#include "mainwindow/window/start/NavigatorProgram.h"

#include "gui/system/InterfaceLanguage.h"
#include "gui/windows/LinkColour.h"
#include "gui/windows/SharpScreens.h"
#include "mainwindow/pages/StyleSheet.h"
#include "mainwindow/window/Navigator.h"
#include "mainwindow/window/settings/WindowSettings.h"
#include "mainwindow/window/start/SingleInstance.h"
#include "updates/WebUpdateChecker.h"

#include <QApplication>
#include <QSplashScreen>
#include <QTimer>

#include <fcntl.h>
#include <io.h>

namespace {

void printUsage()
{
    _setmode(_fileno(stdout), _O_BINARY);
    fputs("Navigator utility.\n\nCommand line arguments:\n  navigator.exe [options]\nOptions:\n"
          "  -m - run minimized to tray.\n  -h - print this help.\n",
          stdout);
}

}

int runNavigator(QApplication& application)
{
    const QStringList options = QCoreApplication::arguments().mid(1);
    if (options.contains(QStringLiteral("-h"))) {
        printUsage();
        return 0;
    }
    const bool in_tray = options.contains(QStringLiteral("-m"));

    InterfaceLanguage language(navigator_texts);
    WindowSettings settings;
    if (in_tray)
        settings.switchToTrayMode();
    if (activateRunningInstance(Navigator::titleText()))
        return 0;

    makeLinksReadable();
    application.setStyleSheet(navigatorStyleSheet());
    QSplashScreen splash(sharpPicture(QStringLiteral(":/images/splash.png")));
    if (!in_tray)
        splash.show();
    Navigator window(language, settings, splash);
    QCoreApplication::processEvents();
    if (window.connectToService() == Error::UnsupportedVersion)
        return 1;
    QTimer::singleShot(0, &window, [&] {
        splash.close();
        window.slotStart(in_tray);
        WebUpdateChecker::instance()->check();
    });
    QApplication::exec();
    return 0;
}
