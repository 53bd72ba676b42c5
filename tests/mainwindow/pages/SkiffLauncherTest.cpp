#include "mainwindow/pages/SkiffLauncher.h"

#include "common/settings/ProductInfo.h"
#include "objectwindows/tiles/StartPageWidget.h"

#include <QCoreApplication>
#include <QFile>
#include <QTest>
#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

struct Skiff : testing::Test {
    ~Skiff() override
    {
        for (const QString& file : {program, log})
            QFile::remove(file);
        get_product_info().edition = 6;
    }

    void install()
    {
        QFile::copy(folder + QStringLiteral("/mountcli.exe"), program);
        QFile::remove(log);
    }

    // The options of every start so far, once there are as many.
    std::vector<std::string> options(int count)
    {
        std::vector<std::string> all;
        (void)QTest::qWaitFor([&] {
            all.clear();
            QFile file(log);
            if (file.open(QIODevice::ReadOnly))
                for (const QByteArray& line : file.readAll().trimmed().split('\n'))
                    all.push_back(line.mid(line.lastIndexOf(' ') + 1).trimmed().toStdString());
            return int(all.size()) >= count;
        }, 60000);
        return all;
    }

    const QString folder = QCoreApplication::applicationDirPath();
    const QString program = folder + QStringLiteral("/skiff.exe");
    const QString log = folder + QStringLiteral("/skiff.txt");
};

}

TEST_F(Skiff, IsOfferedWhenItIsInstalled)
{
    SkiffLauncher launcher;
    EXPECT_FALSE(launcher.isAvailable());
    install();
    EXPECT_TRUE(launcher.isAvailable());
}

TEST_F(Skiff, StartsForEachKindOfArchive)
{
    install();
    SkiffLauncher launcher;
    launcher.archiveAction()->trigger();
    EXPECT_THAT(options(1), ElementsAre("-p"));
    emit static_cast<StartPageWidget*>(launcher.sfxArchiveButton())->signalClicked();
    EXPECT_THAT(options(2), ElementsAre("-p", "-s"));
    get_product_info().edition = 9;
    launcher.archiveAction()->trigger();
    EXPECT_THAT(options(3), ElementsAre("-p", "-s", "-a"));
}

TEST_F(Skiff, EndsTheArchiveThatIsStillOpen)
{
    install();
    qputenv("STAY", "1");
    SkiffLauncher launcher;
    launcher.slotCreateSfxCryptoArch();
    options(1);
    launcher.slotCreateCryptoArch();
    options(2);
    launcher.slotCreateCryptoArch();
    EXPECT_THAT(options(3), ElementsAre("-s", "-p", "-p"));
    int running = 0;
    for (const QProcess* process : launcher.findChildren<QProcess*>())
        running += process->state() == QProcess::Running;
    EXPECT_EQ(running, 2) << "the other kind is left alone";
    qunsetenv("STAY");
}

TEST_F(Skiff, KeepsToTheUsersPermissions)
{
    SkiffLauncher launcher;
    const QString blocked = QStringLiteral("This function blocked by security policy.");
    for (const uint64_t bits : {0, 1, 2, 3}) {
        launcher.setPermissions(Permissions(bits));
        launcher.retranslateUi(); // the help stays true in another language
        EXPECT_EQ(launcher.archiveAction()->isEnabled(), (bits & 1) != 0);
        EXPECT_EQ(launcher.sfxArchiveAction()->isEnabled(), (bits & 2) != 0);
        EXPECT_EQ(launcher.archiveButton()->isEnabled(), (bits & 1) != 0);
        EXPECT_EQ(launcher.archiveButton()->toolTip().startsWith(blocked), (bits & 1) == 0);
        EXPECT_EQ(launcher.sfxArchiveAction()->statusTip().startsWith(blocked), (bits & 2) == 0);
    }
    EXPECT_EQ(launcher.sfxArchiveButton()->toolTip(), QStringLiteral("Self extracting Cryptoarchives"));
}
