// Screenshot.h
// A picture of a window as it stands on the screen, for tests that look at what users see.
// The picture is kept as NAME.png in the test program's folder.
#pragma once

#include <QImage>
#include <QString>

class QWidget;

QImage take_screenshot(QWidget& window, const QString& name);
