// ShellIcons.h
// The pictures that Windows itself has for folders, files and drives.
#pragma once

#include <QIcon>

QIcon folderIcon();
QIcon fileIconForPath(const QString& path); // by its suffix only; the file need not exist here
QIcon removableDriveIcon();
QIcon flashDriveIcon();
