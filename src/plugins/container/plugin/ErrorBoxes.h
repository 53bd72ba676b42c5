// ErrorBoxes.h
// Messages about what went wrong with a container. Nothing is shown after the service has left: the main window
// tells that, and whatever was asked of the service fails then.
#pragma once

#include <QString>

class QWidget;

bool isServiceLost();

QString errorTitle();
void showError(QWidget* window, const QString& text);
void showProductError(QWidget* window, const QString& text); // with the product's name in the title
