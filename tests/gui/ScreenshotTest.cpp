#include "tests/windows/Screenshot.h"

#include <QFileInfo>
#include <QLabel>
#include <gtest/gtest.h>

TEST(Screenshot, ShowsWhatIsOnTheScreen)
{
    QLabel window(QStringLiteral("Veltrona Pro"));
    window.setStyleSheet(QStringLiteral("background: #205080; color: white; font-size: 30px"));
    window.resize(300, 120);
    const QImage picture = take_screenshot(window, QStringLiteral("label"));
    EXPECT_EQ(picture.pixelColor(5, 5), QColor(0x20, 0x50, 0x80));
    EXPECT_TRUE(QFileInfo(QStringLiteral("label.png")).size() > 0);
}
