#include "tests/mainwindow/window/RunningWindow.h"
#include "tests/windows/Pictures.h"

#include <gtest/gtest.h>

namespace {

void show_window_with(const QVariantList& objects)
{
    const WindowService service;
    std::unique_ptr<RunningWindow> running;
    show_in_every_language([&] {
        RunningWindow::useLanguage(get_product_info().language);
        running = std::make_unique<RunningWindow>();
        running->plugin().setProperty("objects", objects);
        running->window.connectToService();
        running->window.slotStart(false);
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
