#include "mainwindow/window/settings/WindowSettings.h"

#include "common/settings/ConfigIni.h"

#include <QFile>
#include <QGuiApplication>
#include <QScreen>

namespace {

const QString position_key = QStringLiteral("Navigator/pos");
const QString size_key = QStringLiteral("Navigator/size");
const QString tray_mode_key = QStringLiteral("Navigator/system tray mode");

constexpr QPoint default_position(200, 200);
constexpr QSize default_size(400, 400);

std::wstring settings_path()
{
    std::wstring path;
    product_data_path(FolderKind::UserAppData, L"navigator.ini", path);
    return path;
}

}

WindowSettings::WindowSettings() : m_file(settings_path()) {}

bool WindowSettings::exists() const
{
    return QFile::exists(m_file.fileName());
}

QRect WindowSettings::geometry() const
{
    QRect geometry(m_file.value(position_key, default_position).toPoint(), m_file.value(size_key, default_size).toSize());
    // The screen that it stood on may have been taken away.
    const auto screens = QGuiApplication::screens();
    const bool on_screen = std::any_of(screens.begin(), screens.end(), [&](const QScreen* screen) {
        return screen->availableGeometry().intersects(geometry);
    });
    if (!on_screen)
        geometry.moveTo(default_position);
    return geometry;
}

bool WindowSettings::trayMode() const
{
    return m_file.value(tray_mode_key, false).toBool();
}

void WindowSettings::save(const QRect& geometry, bool tray_mode)
{
    if (!m_file.has_room_to_save())
        return;
    m_file.setValue(position_key, geometry.topLeft());
    m_file.setValue(size_key, geometry.size());
    m_file.setValue(tray_mode_key, tray_mode);
    m_file.save();
}

void WindowSettings::switchToTrayMode()
{
    if (trayMode() || !m_file.has_room_to_save())
        return;
    m_file.setValue(tray_mode_key, true);
    m_file.save();
}
