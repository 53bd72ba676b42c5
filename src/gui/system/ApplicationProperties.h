// ApplicationProperties.h
// What the program tells its parts and plug-ins about itself, through properties of its QApplication.
#pragma once

#include <QCoreApplication>
#include <QVariant>

inline uint16_t interfaceLanguage() // a number of QLocale
{
    return uint16_t(QCoreApplication::instance()->property("Lang").toUInt());
}

enum ApplicationSpec {
    OwnComputer = 0,   // the navigator: the service runs on the computer where the windows are
    ServiceSetup = 1,  // sets up a service elsewhere, with all that it can do
    RemoteService = 3, // files and certificates are those of another computer
};

inline int applicationSpec()
{
    return QCoreApplication::instance()->property("ApplicationSpec").toInt();
}
