#include "mainwindow/window/tray/TrayIcon.h"

#include "common/settings/ProductInfo.h"
#include "gui/messages/MessageBox.h"
#include "mainwindow/commands/ObjectMenus.h"
#include "mainwindow/window/view/WindowCommands.h"

#include <QApplication>

TrayIcon::TrayIcon(QWidget& window, const WindowCommands& commands, ObjectMenus& object_menus, QAction* red_button)
    : QSystemTrayIcon(QIcon(QStringLiteral(":/images/tray_icon.png")), &window),
      m_window(window),
      m_tray_mode(commands.trayModeAction)
{
    auto* menu = new QMenu(&window);
    menu->addMenu(object_menus.open_menu);
    menu->addMenu(object_menus.close_menu);
    menu->addAction(object_menus.tray_close_all);
    if (red_button)
        menu->addAction(red_button);
    menu->addSeparator();
    m_switch_view = menu->addAction({}, this, &TrayIcon::switchView);
    menu->addAction(commands.aboutAction);
    menu->addSeparator();
    m_quit = menu->addAction({}, this, &TrayIcon::quitChosen);
    setContextMenu(menu);

    connect(m_tray_mode, &QAction::triggered, this, &TrayIcon::chooseTrayMode);
    connect(this, &TrayIcon::activated, this, [this, &object_menus](ActivationReason reason) {
        if (reason == Trigger) {
            switchView();
        } else if (reason == Context) {
            object_menus.updateTrayMenu();
            updateSwitchText();
        }
    });
}

void TrayIcon::setTrayMode(bool on)
{
    m_tray_mode->setChecked(on);
    setVisible(on);
}

bool TrayIcon::isTrayMode() const
{
    return m_tray_mode->isChecked();
}

void TrayIcon::chooseTrayMode(bool on)
{
    setTrayMode(on);
    if (!on || isSystemTrayAvailable())
        return;
    showCriticalBox(&m_window, messageBoxTitle(tr("Error")), tr("I couldn't detect any system tray on this system"),
                    QMessageBox::Ok);
    setTrayMode(false);
}

void TrayIcon::retranslateUi()
{
    const ProductInfo& product = get_product_info();
    setToolTip(QString::fromStdWString(product.maker_name + L' ' + product.display_name));
    m_quit->setText(tr("&Quit"));
    updateSwitchText();
}

void TrayIcon::updateSwitchText()
{
    m_switch_view->setText(isWindowShown() ? tr("&Minimize") : tr("&Restore"));
}

bool TrayIcon::isWindowShown() const
{
    return m_window.isVisible() && !m_window.isMinimized();
}

void TrayIcon::showWindow()
{
    m_window.showNormal();
    updateSwitchText();
    emit windowShown();
    m_window.activateWindow();
}

void TrayIcon::switchView()
{
    if (isWindowShown())
        hideWindow();
    else
        showWindow();
}

void TrayIcon::hideWindow()
{
    const auto is_in_use = [this](const QWidget* window) {
        return window != &m_window && window->isVisible() && !window->isMinimized() && window->windowType() != Qt::ToolTip;
    };
    const auto windows = QApplication::topLevelWidgets();
    if (std::any_of(windows.begin(), windows.end(), is_in_use))
        return;
    m_window.hide();
    updateSwitchText();
}
