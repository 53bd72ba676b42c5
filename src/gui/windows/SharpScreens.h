// SharpScreens.h
// Windows keep their size on screens of 125, 150 or 200 percent, with pictures drawn for them.
// Every program calls this before it makes its QApplication.
#pragma once

#include <QApplication>
#include <QIcon>
#include <QImageReader>
#include <QPixmapCache>

inline void prepareForSharpScreens()
{
    QApplication::setAttribute(Qt::AA_EnableHighDpiScaling);
    QApplication::setAttribute(Qt::AA_UseHighDpiPixmaps);
    QApplication::setHighDpiScaleFactorRoundingPolicy(Qt::HighDpiScaleFactorRoundingPolicy::PassThrough);
}

// A picture of the program as the screen has room for it: QPixmap alone takes the coarse one and enlarges it.
// It is read once: Qt keeps what it draws from every new copy for a while, so windows that come and go would cost memory.
inline QPixmap sharpPicture(const QString& name)
{
    QPixmap picture;
    if (!QPixmapCache::find(name, &picture)) {
        picture = QIcon(name).pixmap(QImageReader(name).size());
        QPixmapCache::insert(name, picture);
    }
    return picture;
}
