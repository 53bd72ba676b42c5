// Help.h
// What a widget tells about itself: the same when the mouse rests on it and when it is asked "What's this?".
#pragma once

#include <QTextDocument>
#include <QWidget>

inline void setHelp(QWidget& widget, const QString& help)
{
    widget.setToolTip(help);
    widget.setWhatsThis(help);
}

// Shows a name or path from outside in full. One that looks like HTML stays a name: its pictures may lie on anybody's server.
inline QString nameToolTip(const QString& name)
{
    return name.isEmpty() ? name : Qt::convertFromPlainText(name);
}
inline void setNameToolTip(QWidget& widget, const QString& name)
{
    widget.setToolTip(nameToolTip(name));
}
