#include "tests/windows/Screenshot.h"

#include <QApplication>
#include <QElapsedTimer>
#include <QScreen>
#include <QWidget>
#include <QWindow>

namespace {

bool is_blank(const QImage& image)
{
    for (int y = 0; y < image.height(); ++y)
        for (int x = 0; x < image.width(); ++x)
            if (image.pixel(x, y) != image.pixel(0, 0))
                return false;
    return true;
}

}

QImage take_screenshot(QWidget& window, const QString& name)
{
    window.show();
    window.raise();
    QImage picture;
    QElapsedTimer waited;
    // The first paint reaches the screen some time after the window is shown.
    for (waited.start(); waited.elapsed() < 60000;) {
        QApplication::processEvents(QEventLoop::AllEvents, 50);
        picture = window.screen()->grabWindow(window.winId()).toImage();
        if (!picture.isNull() && !is_blank(picture))
            break;
    }
    picture.save(name + QStringLiteral(".png"));
    return picture;
}
