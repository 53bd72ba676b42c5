// ContainerFileDialogs.h
// Choosing a container's file as gui/files/ChooseFile.h does it.
#pragma once

#include <QString>

class QWidget;

QString chooseContainerFile(QWidget* parent, const QString& start);
QString chooseNewContainerFile(QWidget* parent); // the service overwrites none
