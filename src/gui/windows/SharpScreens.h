// SharpScreens.h
// Windows keep their size on screens of 125, 150 or 200 percent, with pictures drawn for them.
// Every program calls this before it makes its QApplication.
#pragma once

#include <QApplication>

inline void prepareForSharpScreens()
{
    QApplication::setAttribute(Qt::AA_EnableHighDpiScaling);
    QApplication::setAttribute(Qt::AA_UseHighDpiPixmaps);
    QApplication::setHighDpiScaleFactorRoundingPolicy(Qt::HighDpiScaleFactorRoundingPolicy::PassThrough);
}
