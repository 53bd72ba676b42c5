// How long the main window needs to show many encrypted objects for the first time, one by one and together.
#include "mainwindow/pages/ObjectView.h"
#include "mainwindow/pages/StyleSheet.h"
#include "objectwindows/tiles/ObjectList.h"

#include <QApplication>
#include <QElapsedTimer>
#include <cstdio>

namespace {

qint64 milliseconds_for(int count, bool together)
{
    ObjectView view;
    view.resize(700, 500);
    view.show();
    QCoreApplication::processEvents();
    ObjectList list;
    QObject::connect(&list, &ObjectList::signalObjectAdded, &view, &ObjectView::addObjectItem);
    QList<ObjectFullInfo> objects;
    for (int i = 0; i < count; ++i) {
        ObjectFullInfo info;
        info.id = uint32_t(i + 1);
        info.size = 1 << 20;
        objects += info;
    }
    QElapsedTimer clock;
    clock.start();
    const auto update = [&] { list.updateObjects(QStringLiteral("Container"), objects); };
    if (together)
        view.addTogether(update);
    else
        update();
    QCoreApplication::processEvents();
    return clock.elapsed();
}

}

int main(int argument_count, char** arguments)
{
    QApplication application(argument_count, arguments);
    application.setStyleSheet(navigatorStyleSheet());
    for (const int count : {1, 50, 100, 200, 400})
        std::printf("%d tiles: one by one %lld ms, together %lld ms\n", count, milliseconds_for(count, false),
                    milliseconds_for(count, true));
}
