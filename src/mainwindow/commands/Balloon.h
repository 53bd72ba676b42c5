// Balloon.h
// How the tray's icon tells what came of a command.
#pragma once

#include <QObject>
#include <QSystemTrayIcon>

inline void showBalloon(QSystemTrayIcon& tray_icon, bool success, const QString& text)
{
    constexpr int duration = 2000; // milliseconds
    if (success)
        tray_icon.showMessage(QObject::tr("Information"), text, QSystemTrayIcon::Information, duration);
    else
        tray_icon.showMessage(QObject::tr("Error"), text, QSystemTrayIcon::Warning, duration);
}
