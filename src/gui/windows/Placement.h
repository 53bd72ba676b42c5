// Placement.h
// Where dialogs appear.
#pragma once

#include <QApplication>
#include <QWidget>

inline void centreOver(QWidget& window, const QRect& reference)
{
    window.move(reference.x() + (reference.width() - window.width()) / 2,
                reference.y() + (reference.height() - window.height()) / 2);
}

// A window that is active itself stays where it is.
inline void centreOverActiveWindow(QWidget& window)
{
    if (const QWidget* active = QApplication::activeWindow(); active && active != &window)
        centreOver(window, active->geometry());
}
