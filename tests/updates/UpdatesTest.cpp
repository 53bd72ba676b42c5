#include "common/settings/ConfigIni.h"
#include "common/values/FileTime.h"
#include "gui/network/ProxySettings.h"
#include "tests/support/FolderLink.h"
#include "tests/support/WebServer.h"
#include "tests/windows/Pictures.h"
#include "tests/windows/WindowUser.h"
#include "updates/PackageSignature.h"
#include "updates/WebUpdateChecker.h"
#include "updates/WebUpdaterPackage.h"

#include <QDirIterator>
#include <QApplication>
#include <QFileInfo>
#include <QSettings>
#include <QTest>
#include <gtest/gtest.h>

namespace {

class UpdateServer final : public WebServer {
public:
    QByteArray version = "99.0";
    QByteArray file_name = "Setup 2.exe";
    QByteArray package;
    int missing = 0; // bytes that the server announces and does not send
    QStringList requests;

private:
    QByteArray answerTo(const QString& target) override
    {
        requests += target;
        if (!target.contains(QStringLiteral("do=check_update")))
            return answer_with("200 OK", package.left(package.size() - missing));
        return answer_with("200 OK", "<?xml version=\"1.0\"?><update><other/><version>" + version + "</version><version_kb>5</version_kb>"
                                     "<download_msi src=\"http://files.example/get.php?id=7\" name=\"" + file_name
                                     + "\" size=\"" + QByteArray::number(package.size()) + "\"/></update>");
    }
};

QByteArray content_of(const char* program)
{
    QFile file(QApplication::applicationDirPath() + QLatin1Char('/') + QLatin1String(program));
    EXPECT_TRUE(file.open(QIODevice::ReadOnly)) << program;
    return file.readAll();
}

class Updates : public testing::Test {
protected:
    Updates()
    {
        writeProxySettings(server.proxy());
        settings().remove(QStringLiteral("update"));
        installation().setValue(QStringLiteral("update/publisher"), QStringLiteral("Alpha"));
        server.package = content_of("alpha.exe");
    }
    ~Updates() override
    {
        writeProxySettings(QNetworkProxy(QNetworkProxy::NoProxy));
        for (const QString& note : packages(".txt"))
            QFile::remove(note);
    }

    static QString config_ini(FolderKind folder)
    {
        std::wstring path;
        EXPECT_EQ(product_data_path(folder, L"config.ini", path), Error::Success);
        return QString::fromStdWString(path);
    }
    static QSettings& settings() // the user's
    {
        static QSettings settings(config_ini(FolderKind::UserAppData), QSettings::IniFormat);
        return settings;
    }
    static QSettings& installation() // for all users
    {
        static QSettings settings(config_ini(FolderKind::CommonAppData), QSettings::IniFormat);
        return settings;
    }

    // Each download has a folder of its own, and what was installed stays in it.
    static QStringList packages(const char* suffix)
    {
        std::wstring folder;
        product_data_path(FolderKind::Temporary, L"", folder);
        QDirIterator files(QString::fromStdWString(folder), {QStringLiteral("Setup 2") + QLatin1String(suffix)}, QDir::Files,
                           QDirIterator::Subdirectories);
        QStringList found;
        while (files.hasNext())
            found += files.next();
        return found;
    }

    static void run_round()
    {
        settings().sync();
        installation().sync();
        WebUpdateChecker::instance()->check();
        WebUpdateChecker::instance()->check(); // one is enough
        EXPECT_TRUE(QTest::qWaitFor([] { return !WebUpdateChecker::instance()->isRunning(); }, 60000));
    }

    // The update writes down that it was started.
    static bool was_installed(int patience = 60000)
    {
        return QTest::qWaitFor([] { return !packages(".txt").isEmpty(); }, patience);
    }

    UpdateServer server;
    WindowUser user;
};

}

TEST_F(Updates, ANewVersionIsOfferedFetchedAndInstalled)
{
    user.answer("Yes");
    user.answer("Yes");
    run_round();
    EXPECT_EQ(user.last_message(), QStringLiteral("Do you want to install updates?"));
    EXPECT_TRUE(was_installed());
    QFile package(packages(".exe").value(0));
    EXPECT_FALSE(package.open(QIODevice::ReadWrite)) << "it could be exchanged after its check";
    EXPECT_TRUE(package.open(QIODevice::ReadOnly));
    EXPECT_EQ(server.requests, QStringList({QStringLiteral("http://online.morvelin.example/?do=check_update&prod_id=6&version=21.09.0.33"),
                                            QStringLiteral("http://files.example/get.php?id=7&platform=64")}));
}

TEST_F(Updates, OnlyThePublishersUnchangedPackageIsInstalled)
{
    const QStringList before = packages(".exe");
    QByteArray altered = server.package;
    altered[altered.size() / 4] = char(altered[altered.size() / 4] ^ 1);
    settings().setValue(QStringLiteral("update/check"), WebUpdater::InstallUnasked);
    for (const QByteArray& package : {altered, content_of("mountcli.exe"), content_of("charlie.exe")}) {
        server.package = package;
        user.answer("Yes");
        run_round();
        EXPECT_EQ(packages(".exe"), before);
    }
    EXPECT_FALSE(was_installed(500));
}

TEST(PackageSignature, IsWorthNothingOnceItsPublisherIsRevoked)
{
    const auto is_signed_by = [](const QString& name) {
        const QString path = QApplication::applicationDirPath() + QLatin1Char('/') + name + QStringLiteral(".exe");
        return isSignedBy(QDir::toNativeSeparators(path).toStdWString(), name.toStdWString());
    };
    EXPECT_TRUE(QFile::copy(QApplication::applicationDirPath() + QStringLiteral("/made/revoked.crl"), QStringLiteral("C:/revoked.crl")));
    EXPECT_TRUE(is_signed_by(QStringLiteral("member")));
    EXPECT_FALSE(is_signed_by(QStringLiteral("revoked")));
    EXPECT_TRUE(is_signed_by(QStringLiteral("unlisted"))) << "a list that cannot be reached says nothing";
}

TEST_F(Updates, PackagesOfEarlierRunsGoOnceTheirInstallersAreDone)
{
    std::wstring parent;
    ASSERT_EQ(product_data_path(FolderKind::Temporary, L"", parent), Error::Success);
    const QDir folder(QString::fromStdWString(parent));
    const auto make = [&](const char* name, int age_in_hours) {
        folder.mkpath(QLatin1String(name));
        const QString path = folder.filePath(QLatin1String(name));
        QFile file(path + QStringLiteral("/Setup 3.exe"));
        EXPECT_TRUE(file.open(QIODevice::WriteOnly));
        file.close();
        const ScopedHandle opened(CreateFileW(path.toStdWString().c_str(), FILE_WRITE_ATTRIBUTES, FILE_SHARE_READ, nullptr, OPEN_EXISTING,
                                              FILE_FLAG_BACKUP_SEMANTICS, nullptr));
        FILETIME time;
        GetSystemTimeAsFileTime(&time);
        const uint64_t then = filetime_value(time) - age_in_hours * 36'000'000'000ull;
        time = {DWORD(then), DWORD(then >> 32)};
        EXPECT_TRUE(SetFileTime(opened.get(), nullptr, nullptr, &time));
        return path;
    };
    const QString old = make("update-aBcDeF", 25), fresh = make("update-gHiJkL", 23), in_use = make("update-mNoPqR", 25);
    const QString others = make("update-notes", 25), target = make("papers", 25), link = folder.filePath(QStringLiteral("update-sTuVwX"));
    const auto native = [](const QString& path) { return QDir::toNativeSeparators(path).toStdWString(); };
    EXPECT_TRUE(link_folder(native(target), native(link)));
    QFile running(in_use + QStringLiteral("/Setup 3.exe"));
    const ScopedHandle held(CreateFileW(native(running.fileName()).c_str(), GENERIC_READ, FILE_SHARE_READ, nullptr, OPEN_EXISTING, 0, nullptr));

    settings().setValue(QStringLiteral("update/check"), WebUpdater::Never);
    run_round();
    EXPECT_FALSE(QFileInfo::exists(old));
    for (const QString& kept : {fresh, in_use, others, target})
        EXPECT_TRUE(QFileInfo::exists(kept + QStringLiteral("/Setup 3.exe"))) << kept.toStdString();
}

TEST_F(Updates, WhatCouldNeverBeInstalledIsNotOffered)
{
    installation().remove(QStringLiteral("update/publisher"));
    run_round();
    EXPECT_TRUE(server.requests.isEmpty());
    installation().setValue(QStringLiteral("update/publisher"), QStringLiteral("Alpha"));
    for (const char* name : {"", "..", "..\\Setup.exe", "a/b.exe", "C:Setup.exe", "a%PATH%.exe", "&quot;.exe"}) {
        server.file_name = name;
        run_round();
    }
    server.file_name = "Setup.exe";
    server.version = "21.9.0.33"; // the one that runs
    run_round();
    server.version = "99.0";
    settings().setValue(QStringLiteral("update/check"), WebUpdater::Never);
    server.requests.clear();
    run_round();
    EXPECT_TRUE(server.requests.isEmpty());
}

TEST_F(Updates, HalfAPackageIsNotInstalled)
{
    const QStringList before = packages(".exe");
    settings().setValue(QStringLiteral("update/check"), WebUpdater::DownloadUnasked); // its one question does not come
    server.missing = 100;
    run_round();
    EXPECT_EQ(packages(".exe"), before);
}

TEST_F(Updates, TheUserCanCancelTheDownload)
{
    QTcpServer silent;
    silent.listen(QHostAddress::LocalHost);
    writeProxySettings({QNetworkProxy::HttpCachingProxy, QStringLiteral("127.0.0.1"), silent.serverPort()});
    WebUpdaterPackage package({QUrl(QStringLiteral("http://files.example/a")), QStringLiteral("Setup 2.exe"), 1000});
    QObject::connect(&silent, &QTcpServer::newConnection, &package, [&] {
        EXPECT_TRUE(QFileInfo::exists(package.localFilePath()));
        WindowUser::click(package, "Cancel");
    });
    EXPECT_FALSE(package.download());
    EXPECT_FALSE(package.isVisible());
    EXPECT_FALSE(QFileInfo::exists(package.localFilePath()));
}

TEST_F(Updates, AServerWithoutAnAnswerDoesNotKeepTheProgramFromEnding)
{
    QTcpServer silent;
    silent.listen(QHostAddress::LocalHost);
    writeProxySettings({QNetworkProxy::HttpCachingProxy, QStringLiteral("127.0.0.1"), silent.serverPort()});
    QObject::connect(&silent, &QTcpServer::newConnection, qApp, &QCoreApplication::quit);
    WebUpdateChecker::instance()->check();
    QApplication::exec();
    EXPECT_FALSE(WebUpdateChecker::instance()->isRunning());
}

TEST_F(Updates, RemembersWhatTheServerSaid)
{
    WebUpdater updater;
    EXPECT_EQ(updater.checkMode(), WebUpdater::AskFirst);
    EXPECT_FALSE(updater.lastCheckTime().isValid());
    EXPECT_FALSE(updater.isNewVersionAvailable());

    updater.setCheckMode(WebUpdater::InstallUnasked);
    EXPECT_TRUE(updater.checkForUpdate());
    settings().sync();
    EXPECT_EQ(settings().value(QStringLiteral("update/version_kb")).toString(), QStringLiteral("5"));
    const WebUpdater later;
    EXPECT_EQ(later.checkMode(), WebUpdater::InstallUnasked);
    EXPECT_LT(later.lastCheckTime().secsTo(QDateTime::currentDateTime()), 60);
    EXPECT_EQ(later.availableVersion(), updater.availableVersion());

    for (const char* no_version : {"", "1</wrong>"}) {
        server.version = no_version;
        EXPECT_FALSE(updater.checkForUpdate());
        EXPECT_EQ(updater.availableVersion(), later.availableVersion());
    }
}

TEST(Versions, AreComparedByTheirNumbers)
{
    const char* const in_order[] = {"9.9", "10.0", "10.0.1", "10.0.a", "10.0.b", "21.09.0.33", "21.10.0.1"};
    for (size_t i = 0; i < std::size(in_order); ++i)
        for (size_t k = 0; k < std::size(in_order); ++k)
            EXPECT_EQ(isOlderVersion(QLatin1String(in_order[i]), QLatin1String(in_order[k])), i < k) << in_order[i] << ' ' << in_order[k];
    EXPECT_FALSE(isOlderVersion(QStringLiteral("21.9"), QStringLiteral("21.09")));
}

TEST(WebUpdaterPackage, ShowsRoundedSizes)
{
    const std::pair<qint64, const char*> sizes[] = {{0, "0 B."}, {1024, "1024 B."}, {1535, "1 KB"}, {1536, "2 KB"},
                                                    {1048576, "1024 KB"}, {1048577, "1 MB"}, {1572864, "2 MB"}};
    for (const auto& [bytes, text] : sizes)
        EXPECT_EQ(WebUpdaterPackage::sizeText(bytes), QLatin1String(text));
}

TEST(Pictures, UpdateDownload)
{
    show_in_every_language([] {
        return new WebUpdaterPackage({QUrl(), QStringLiteral("veltrona-pro-21.10.0.1.msi"), 52428800});
    });
}
