// ContainerFileDialogs.h
// Choosing a container's file: with Windows' own dialog, or among the files of the computer on which the service
// runs, where the program manages another one. The answer is empty when nothing was chosen, and has backslashes.
#pragma once

#include <QString>

class QWidget;

bool isAbsolutePath(const QString& path); // on a drive or another computer
QString documentsFolder(); // empty when there is none
QString chooseContainerFile(QWidget* parent, const QString& start, const QString& extension);
// An existing file is not asked about: the service overwrites none.
QString chooseNewContainerFile(QWidget* parent, const QString& extension);
