// WindowSettings.h
// navigator.ini: where the main window stands and whether it lives in the tray. The event log keeps the look
// of its table in the same file.
#pragma once

#include "common/settings/SettingsFile.h"

#include <QRect>

inline const QString navigator_texts = QStringLiteral("nav"); // the name of its translation files

class WindowSettings {
public:
    WindowSettings();

    QSettings& file() { return m_file; }
    bool exists() const; // false until the program has run once

    QRect geometry() const; // without the frame's borders; never outside of every screen
    bool trayMode() const;

    // Nothing is written on a full disk.
    void save(const QRect& geometry, bool tray_mode);
    void switchToTrayMode();

private:
    SettingsFile m_file;
};
