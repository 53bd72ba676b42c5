// Placement.h
// Where dialogs appear.
#pragma once

#include <QWidget>

inline void centreOver(QWidget& window, const QRect& reference)
{
    window.move(reference.x() + (reference.width() - window.width()) / 2,
                reference.y() + (reference.height() - window.height()) / 2);
}
