#include "crypto/keys/KeyMaterial.h"
#include "gui/random/InputRandomDataWidget.h"
#include "gui/random/RandomPage.h"
#include "gui/random/RandomWidget.h"
#include "tests/windows/WindowUser.h"

#include <QApplication>
#include <QMouseEvent>
#include <QProgressBar>
#include <QSignalSpy>
#include <gtest/gtest.h>
#include <set>
#include <string>

TEST(RandomPage, OneHeldKeyYieldsNothingThatCanBeGuessed)
{
    std::set<std::string> results;
    for (int round = 0; round < 3; ++round) {
        RandomPage page(256);
        WindowUser::open(page);
        QSignalSpy complete(&page, &RandomPage::signalRandomDataRecieved);
        page.findChild<RandomWidget*>()->setFocus();
        for (int i = 0; i < 512; ++i) {
            EXPECT_EQ(complete.count(), 0);
            WindowUser::press(Qt::Key_A);
        }
        EXPECT_EQ(complete.count(), 1);
        KeyMaterial data;
        EXPECT_EQ(page.getRandomData(data), Error::Success);
        ASSERT_EQ(data.length(), 256u);
        const std::string bytes(reinterpret_cast<const char*>(data.data()), data.length());
        EXPECT_GT(std::set(bytes.begin(), bytes.end()).size(), 100);
        results.insert(bytes);
    }
    EXPECT_EQ(results.size(), 3);
}

TEST(RandomPage, CountsMouseMovesInsideTheArea)
{
    RandomPage page(256);
    page.resize(300, 300);
    WindowUser::open(page);
    auto* area = page.findChild<InputRandomDataWidget*>();
    auto* progress = page.findChild<QProgressBar*>();
    const int right = area->width() - 1, bottom = area->height() - 1;
    const QPoint outside[] = {{1, 20}, {20, 1}, {right, 20}, {20, bottom}}, inside[] = {{20, 20}, {2, 2}, {right - 1, bottom - 1}};
    const auto move_to = [area](const QPoint& point) {
        QMouseEvent move(QEvent::MouseMove, point, Qt::NoButton, Qt::NoButton, Qt::NoModifier);
        QApplication::sendEvent(area, &move);
    };
    std::for_each(std::begin(outside), std::end(outside), move_to);
    EXPECT_LE(progress->value(), 0);
    std::for_each(std::begin(inside), std::end(inside), move_to);
    EXPECT_EQ(progress->value(), 3);
    EXPECT_EQ(area->grab().toImage().pixelColor(11, 11), QColor(209, 5, 17)) << "the trail is not shown";
    page.reset();
    EXPECT_LE(progress->value(), 0);
}
