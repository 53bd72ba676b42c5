// TrayIcon.h
// The program in the system's tray. In tray mode the icon is there, and closing or minimizing the main window
// only hides it; a click on the icon brings it back. The icon's menu opens and closes encrypted objects.
#pragma once

#include <QSystemTrayIcon>

class ObjectMenus;
class QAction;
class WindowCommands;

class TrayIcon final : public QSystemTrayIcon {
    Q_OBJECT

public:
    // `red_button` is null in editions without one.
    TrayIcon(QWidget& window, const WindowCommands& commands, ObjectMenus& object_menus, QAction* red_button);

    void setTrayMode(bool on);
    bool isTrayMode() const;
    void retranslateUi();

    void showWindow();
    void hideWindow(); // unless others are open

signals:
    void windowShown();
    void quitChosen();

private:
    bool isWindowShown() const; // and not minimized, as it stays when another window keeps it from being hidden
    void switchView();
    void updateSwitchText();
    void chooseTrayMode(bool on);

    QWidget& m_window;
    QAction* const m_tray_mode;
    QAction* m_switch_view;
    QAction* m_quit;
};
