// GroundColour.h
// A ground of our own needs a text colour of our own: that of the user may be the same, as with high contrast.
#pragma once

#include <QColor>

inline QColor textColourOn(const QColor& ground)
{
    return qGray(ground.rgb()) < 128 ? Qt::white : Qt::black;
}

// For style sheets.
inline QString groundStyle(const QColor& ground)
{
    return QStringLiteral("background-color: %1; color: %2;").arg(ground.name(), textColourOn(ground).name());
}
