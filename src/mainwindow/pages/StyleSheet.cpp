#include "mainwindow/pages/StyleSheet.h"

#include <QFile>

QString navigatorStyleSheet()
{
    QFile file(QStringLiteral(":/navigator.qss"));
    return file.open(QIODevice::ReadOnly) ? QString::fromLatin1(file.readAll()) : QString();
}
