#include "mainwindow/pages/StartPageNav.h"
#include "objectwindows/tiles/StartPageWidget.h"
#include "tests/mainwindow/window/RunningWindow.h"
#include "tests/windows/Pictures.h"

#include <QFile>
#include <gtest/gtest.h>

namespace {

void show_window_with(const QVariantList& objects)
{
    const WindowService service;
    std::unique_ptr<RunningWindow> running;
    show_in_every_language([&] {
        RunningWindow::useLanguage(get_product_info().language);
        QFile::remove(WindowSettings().file().fileName()); // as large as at the very first start
        running = std::make_unique<RunningWindow>();
        running->plugin().setProperty("objects", objects);
        running->window.connectToService();
        running->window.slotStart(false);
        auto* disks = new StartPageWidget(QPixmap(QStringLiteral(":/disk_plugin/start_icon.png")));
        disks->setText(QCoreApplication::translate("DiskPlugin", "Cryptodisks"));
        running->window.findChild<StartPageNav*>()->addFunctionWidget(disks); // as most installations have it
        return running->owner.release();
    });
    RunningWindow::useLanguage(English);
}

}

TEST(Pictures, NavigatorStartPage)
{
    show_window_with({});
}

TEST(Pictures, NavigatorObjects)
{
    show_window_with({1, 2, 3, 4});
}
