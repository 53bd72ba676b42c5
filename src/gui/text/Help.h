// Help.h
// What a widget tells about itself: the same when the mouse rests on it and when it is asked "What's this?".
#pragma once

#include <QWidget>

inline void setHelp(QWidget& widget, const QString& help)
{
    widget.setToolTip(help);
    widget.setWhatsThis(help);
}
