// Placement.h
// Where dialogs appear.
#pragma once

#include <QApplication>
#include <QScreen>
#include <QWidget>
#include <windows.h>

inline void centreOver(QWidget& window, const QRect& reference)
{
    window.move(reference.x() + (reference.width() - window.width()) / 2,
                reference.y() + (reference.height() - window.height()) / 2);
}

inline bool hasVisibleParent(const QWidget& window)
{
    return window.parentWidget() && window.parentWidget()->window()->isVisible();
}

// None is active for a moment after a dialog has closed, and while another program is in front. What belongs to no
// window can lie behind one that it keeps shut; what belongs to a minimized one stays hidden with it.
inline QWidget* windowInFront()
{
    if (QWidget* active = QApplication::activeWindow())
        return active;
    if (QWidget* modal = QApplication::activeModalWidget())
        return modal;
    for (QWidget* window : QApplication::topLevelWidgets())
        if (window->windowType() == Qt::Window && window->isVisible() && !window->isMinimized())
            return window;
    return nullptr;
}

// When there is none, for a moment or because the main window is in the tray, over the parent or on the desktop.
// A window that is active itself stays where it is.
inline void centreOverActiveWindow(QWidget& window)
{
    const QWidget* reference = QApplication::activeWindow();
    if (!reference && hasVisibleParent(window))
        reference = window.parentWidget()->window();
    if (reference != &window)
        centreOver(window, reference ? reference->geometry() : QApplication::primaryScreen()->availableGeometry());
}

// Over a main window that is hidden in the tray a dialog has a button of its own in the taskbar: whoever has clicked
// another window would not find it again. To be called before the dialog is shown.
inline void showInTaskbar(const QWidget& dialog)
{
    const bool is_alone = dialog.parentWidget() && !hasVisibleParent(dialog);
    const HWND window = HWND(dialog.winId());
    const LONG_PTR style = GetWindowLongPtrW(window, GWL_EXSTYLE) & ~LONG_PTR(WS_EX_APPWINDOW);
    SetWindowLongPtrW(window, GWL_EXSTYLE, is_alone ? style | WS_EX_APPWINDOW : style);
}
