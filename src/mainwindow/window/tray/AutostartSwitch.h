// AutostartSwitch.h
// The command that lets the program start with Windows, in the tray.
#pragma once

#include <QAction>

class AutostartSwitch final : public QObject {
    Q_OBJECT

public:
    AutostartSwitch(QWidget& window, QAction& command);

private:
    void slotAutostart(bool on);

    QWidget& m_window;
    QAction& m_command; // checked while the program is in the list of those that start
};
