// PathText.h
// Paths as windows show them: with backslashes, and without their beginning where there is no room for it.
#pragma once

#include <QString>

class QLabel;
class QWidget;

QString elidePathForLabel(const QLabel& label, const QString& path);   // drops whole folders
QString elidePathForWidget(const QWidget& widget, const QString& path); // drops single characters
void toBackslashPath(QString& path);
bool isAbsolutePath(const QString& path); // on a drive or another computer
QString containerExtension(); // of an encrypted container's file, behind the point
