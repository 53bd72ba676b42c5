// LinkColour.h
// Qt's links are blue, which nobody can read on black: there they get the colour that the user's Windows has for them.
#pragma once

#include "gui/windows/GroundColour.h"

#include <QApplication>
#include <QPalette>
#include <windows.h>

inline void makeLinksReadable()
{
    if (textColourOn(QApplication::palette().color(QPalette::Window)) == Qt::black)
        return;
    const COLORREF colour = GetSysColor(COLOR_HOTLIGHT);
    QPalette links;
    links.setColor(QPalette::Link, QColor(GetRValue(colour), GetGValue(colour), GetBValue(colour)));
    QApplication::setPalette(links); // all other colours still follow Windows
}
