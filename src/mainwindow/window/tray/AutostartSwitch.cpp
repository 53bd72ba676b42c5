#include "mainwindow/window/tray/AutostartSwitch.h"

#include "gui/messages/MessageBox.h"
#include "mainwindow/window/tray/AutostartEntry.h"

#include <QCoreApplication>

namespace {

constexpr const wchar_t* value_name = L"mrv_navigator";

std::wstring autostartCommandLine()
{
    return QStringLiteral("\"%1\" -m").arg(QCoreApplication::applicationFilePath()).toStdWString();
}

}

AutostartSwitch::AutostartSwitch(QWidget& window, QAction& command) : QObject(&window), m_window(window), m_command(command)
{
    m_command.setChecked(AutostartEntry(value_name).isSet());
    connect(&m_command, &QAction::triggered, this, &AutostartSwitch::slotAutostart);
}

void AutostartSwitch::slotAutostart(bool on)
{
    const ErrorCode result = AutostartEntry(value_name).set(autostartCommandLine(), on);
    if (result == Error::Success)
        return;
    showCriticalBox(&m_window, messageBoxTitle(tr("Error")),
                    tr("Windows does not let the program change its start with the system.\nError code: %1.").arg(result),
                    QMessageBox::Ok);
    m_command.setChecked(!on);
}
