// ContainerFileDialogs.h
// The name of a container's file, and choosing one as gui/files/ChooseFile.h does it.
#pragma once

#include <QString>

class QWidget;

QString containerExtension(); // behind the point

QString chooseContainerFile(QWidget* parent, const QString& start);
QString chooseNewContainerFile(QWidget* parent); // the service overwrites none
