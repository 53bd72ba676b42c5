#include "common/settings/ProductInfo.h"
#include "gui/system/HelpViewer.h"

#include <QCoreApplication>
#include <QFile>
#include <QTest>
#include <gtest/gtest.h>

class Help : public testing::Test {
protected:
    Help()
    {
        QFile::copy(folder + QStringLiteral("/mountcli.exe"), folder + QStringLiteral("/hh.exe"));
        QFile::remove(log);
    }
    ~Help() { qApp->setProperty("Lang", {}); }

    // What the viewer was started with so far.
    QStringList pages() const
    {
        QFile file(log);
        file.open(QFile::ReadOnly);
        QStringList found;
        for (const QByteArray& line : file.readAll().split('\n'))
            if (!line.isEmpty())
                found += QString::fromLocal8Bit(line).section(QLatin1Char('/'), -2).remove(QLatin1Char('"'));
        return found;
    }
    bool shows(int count) const
    {
        return QTest::qWaitFor([&] { return pages().size() >= count; }, 20000);
    }

    const QString folder = QCoreApplication::applicationDirPath(), log = folder + QStringLiteral("/hh.txt");
};

TEST_F(Help, OpensTheManualOfTheLanguage)
{
    const std::pair<int, const char*> manuals[] = {{German, "de"}, {Russian, "ru"}, {English, "en"}, {0, "en"}};
    for (const auto& [language, suffix] : manuals) {
        qApp->setProperty("Lang", language);
        const int before = pages().size();
        HelpViewer help;
        help.show(QStringLiteral("parameters"));
        ASSERT_TRUE(shows(before + 1));
        EXPECT_EQ(pages()[before], QStringLiteral("Veltrona-User-Manual-%1.chm::/parameters.html").arg(QLatin1String(suffix)));
    }
}

TEST_F(Help, OpensAgainAfterItWasClosed)
{
    HelpViewer help;
    EXPECT_TRUE(QTest::qWaitFor([&] {
        help.show(QStringLiteral("index"));
        return pages().size() > 1;
    }, 20000));
}

TEST_F(Help, OpensOneViewerAtATime)
{
    qputenv("STAY", "1");
    {
        HelpViewer help;
        help.show(QStringLiteral("index"));
        EXPECT_TRUE(shows(1));
        help.show(QStringLiteral("parameters"));
        QTest::qWait(500);
        EXPECT_EQ(pages().size(), 1);
    }
    qunsetenv("STAY");
}
