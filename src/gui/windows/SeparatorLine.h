// SeparatorLine.h
// The line above the buttons of a window.
#pragma once

#include <QFrame>

inline QFrame* separatorLine()
{
    auto* line = new QFrame;
    line->setFrameShape(QFrame::HLine);
    line->setFrameShadow(QFrame::Sunken);
    return line;
}
