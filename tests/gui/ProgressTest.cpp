#include "gui/progress/AddComponentDialog.h"
#include "gui/progress/ProgressPage.h"
#include "gui/progress/RemainingTime.h"
#include "gui/progress/WaitWidget.h"
#include "tests/windows/WindowUser.h"

#include <QLabel>
#include <QProgressBar>
#include <QScreen>
#include <QTest>
#include <gtest/gtest.h>
#include <windows.h>

TEST(RemainingTime, IsEstimatedFromTheWorkSoFar)
{
    EXPECT_EQ(remaining_time(100, 10, 30), 270);
    EXPECT_EQ(remaining_time(1000, 300, 2), 4);
    EXPECT_EQ(remaining_time(UINT64_MAX, UINT64_MAX / 2, 10), 10);
    EXPECT_EQ(remaining_time(100, 0, 30), std::nullopt);
    EXPECT_EQ(remaining_time(100, 10, 0), std::nullopt);
}

TEST(ProgressPage, ShowsTheStepAndMovesOnlyForwardInIt)
{
    ProgressPage page;
    const auto* bar = page.findChild<QProgressBar*>();
    const auto* step = page.findChild<QLabel*>();
    page.setSteps({QStringLiteral("One"), QStringLiteral("Two"), QStringLiteral("Three")});
    page.setProgress(3, 2, 50, 25);
    EXPECT_EQ(step->text(), QStringLiteral("Step 2 from 3. Two"));
    EXPECT_EQ(bar->value(), 50);
    page.setProgress(3, 2, 50, 10);
    EXPECT_EQ(bar->value(), 50);
    page.setProgress(3, 3, 50, 5);
    EXPECT_EQ(bar->value(), 10);
    page.setProgress(9, 9, 0, 0);
    EXPECT_EQ(step->text(), QStringLiteral("Step 9 from 9. ")) << "a step without a name";
    page.setFinished(QStringLiteral("Done"));
    EXPECT_EQ(step->text(), QStringLiteral("Step 3 from 3. Three"));
    EXPECT_EQ(bar->value(), 100);
}

TEST(WaitWidget, StandsStillAfterTwoStartsAndOneStop)
{
    WaitWidget animation;
    animation.start();
    animation.start();
    EXPECT_TRUE(QTest::qWaitFor([&] { return animation.pixmap(Qt::ReturnByValue).width() > 0; }));
    animation.stop();
    const qint64 shown = animation.pixmap(Qt::ReturnByValue).cacheKey();
    QTest::qWait(250);
    EXPECT_EQ(animation.pixmap(Qt::ReturnByValue).cacheKey(), shown);
}

TEST(AddComponentDialog, StaysUntilItsOwnerClosesIt)
{
    AddComponentDialog dialog;
    WindowUser::open(dialog);
    WindowUser::press(Qt::Key_Escape);
    EXPECT_TRUE(dialog.isVisible());
    QTest::keyClick(&dialog, Qt::Key_Alt, Qt::AltModifier);
    SendMessageW(HWND(dialog.winId()), WM_CLOSE, 0, 0); // Alt+F4
    QCoreApplication::processEvents();
    EXPECT_TRUE(dialog.isVisible());
    EXPECT_TRUE(dialog.close());
}

TEST(AddComponentDialog, IsPaintedBeforeWorkThatHoldsUpEverything)
{
    AddComponentDialog dialog;
    dialog.setText(QStringLiteral("Please wait"));
    dialog.showAtOnce();
    const QColor ground = dialog.palette().color(QPalette::Window);
    QColor shown;
    for (int waited = 0; waited < 60000 && shown != ground; waited += 10) {
        Sleep(10);
        shown = dialog.screen()->grabWindow(dialog.winId()).toImage().pixelColor(2, 2);
    }
    EXPECT_EQ(shown, ground);
}
