#include "common/settings/ConfigIni.h"
#include "gui/network/Http.h"
#include "gui/network/ProxySettings.h"
#include "tests/support/WebServer.h"

#include <QBuffer>
#include <QFile>
#include <QSettings>
#include <gtest/gtest.h>
#include <memory>

namespace {

const QString address = QStringLiteral("https://example.org:8080/a/b.php?old=1#part");

class HttpTest : public testing::Test {
protected:
    HttpTest() { http.applyProxy(server.proxy()); }

    WebServer server;
    Http http;
};

}

TEST_F(HttpTest, SendsTheQueryWithItsSeparators)
{
    server.answer = WebServer::answer_with("200 OK", "<xml/>");
    EXPECT_EQ(http.get(nullptr, address, QStringLiteral("do=check&version=1.0 +%/я&to=a@b?")), 200);
    EXPECT_EQ(http.result(), QStringLiteral("<xml/>"));
    EXPECT_EQ(server.target(), QStringLiteral("http://example.org/a/b.php?do=check&version=1.0%20%2B%25%2F%D1%8F&to=a@b?"));
}

TEST_F(HttpTest, ShowsRedirectsAndRefusalsToTheCaller)
{
    const std::pair<const char*, int> answers[] = {{"302 Found", 302}, {"404 Not Found", 404}, {"500 Error", 500}, {"", Http::NoAnswer}};
    for (const auto& [status, code] : answers) {
        http.reset();
        server.answer = *status ? WebServer::answer_with(status, "text") : QByteArray();
        EXPECT_EQ(http.get(nullptr, address, QStringLiteral("q")), code);
        EXPECT_EQ(http.result(), code == 302 ? QStringLiteral("text") : QString());
    }
}

TEST_F(HttpTest, DownloadsIntoAFile)
{
    const QByteArray content(300000, 'x');
    server.answer = WebServer::answer_with("200 OK", content);
    QBuffer file;
    file.open(QIODevice::WriteOnly);
    EXPECT_EQ(http.get(&file, address, {}), 200);
    EXPECT_EQ(file.data().size(), content.size());
    EXPECT_TRUE(http.result().isEmpty());
}

TEST_F(HttpTest, HalfADownloadIsNone)
{
    server.answer = WebServer::answer_with("200 OK", QByteArray(1000, 'x'));
    server.answer.chop(500);
    QBuffer file;
    file.open(QIODevice::WriteOnly);
    EXPECT_EQ(http.get(&file, address, {}), Http::NoAnswer);

    http.reset();
    server.answer = WebServer::answer_with("200 OK", QByteArray(1000, 'x'));
    QBuffer full; // takes nothing, like a full disk
    full.open(QIODevice::ReadOnly);
    EXPECT_EQ(http.get(&full, address, {}), Http::NoAnswer);
}

TEST_F(HttpTest, ADownloadThatGetsNoAnswerEnds)
{
    server.close();
    QTcpServer silent;
    silent.listen(QHostAddress::LocalHost);
    http.applyProxy({QNetworkProxy::HttpCachingProxy, QStringLiteral("127.0.0.1"), silent.serverPort()});
    http.setPatience(200);
    EXPECT_EQ(http.get(nullptr, address, {}), Http::NoAnswer);

    http.setPatience(600000);
    QObject::connect(&silent, &QTcpServer::newConnection, &http, [&] { http.reset(); });
    EXPECT_EQ(http.get(nullptr, address, {}), Http::NoAnswer);
}

class ProxySettingsTest : public testing::Test {
protected:
    ProxySettingsTest() { set_installation_key("ONE*TWO*THREE*FOUR"); }
    ~ProxySettingsTest() override { writeProxySettings(QNetworkProxy(QNetworkProxy::NoProxy)); }

    static void set_installation_key(const char* key)
    {
        file(FolderKind::CommonAppData)->setValue(QStringLiteral("proxy/key"), QLatin1String(key));
    }

    static std::unique_ptr<QSettings> file(FolderKind folder)
    {
        std::wstring path;
        EXPECT_EQ(product_data_path(folder, L"config.ini", path), Error::Success);
        return std::make_unique<QSettings>(QString::fromStdWString(path), QSettings::IniFormat);
    }

    const QNetworkProxy proxy{QNetworkProxy::HttpProxy, QStringLiteral("proxy.example.org"), 3128, QStringLiteral("somebody"),
                              QStringLiteral("secret word")};
};

TEST_F(ProxySettingsTest, KeepTheUserAndThePasswordEnciphered)
{
    EXPECT_EQ(writeProxySettings(proxy), Error::Success);
    EXPECT_EQ(proxyFromSettings(), proxy);
    const auto settings = file(FolderKind::UserAppData);
    EXPECT_EQ(settings->value(QStringLiteral("proxy/user")).toByteArray().size(), proxy.user().size());
    QFile stored(settings->fileName());
    ASSERT_TRUE(stored.open(QIODevice::ReadOnly));
    const QByteArray content = stored.readAll();
    EXPECT_FALSE(content.contains("somebody") || content.contains("secret"));

    settings->setValue(QStringLiteral("proxy/id"), QByteArray("1234"));
    settings->sync();
    EXPECT_EQ(proxyFromSettings().hostName(), proxy.hostName());
    EXPECT_TRUE(proxyFromSettings().user().isEmpty());
}

TEST_F(ProxySettingsTest, KeepLoginsAndPasswordsOfEveryScript)
{
    QNetworkProxy other = proxy;
    for (const char* text : {"Jürgen", "Иван", "Łucja", "李"}) {
        other.setUser(QString::fromUtf8(text));
        other.setPassword(QString::fromUtf8(text) + QStringLiteral("?1"));
        EXPECT_EQ(writeProxySettings(other), Error::Success);
        EXPECT_EQ(proxyFromSettings(), other) << text;
    }
}

TEST_F(ProxySettingsTest, StoreNoPasswordWithoutTheInstallationsKey)
{
    set_installation_key("");
    EXPECT_EQ(writeProxySettings(proxy), Error::Failure);
    set_installation_key("ONE*TWO*THREE*FOUR");
    EXPECT_EQ(proxyFromSettings().hostName(), proxy.hostName());
    EXPECT_TRUE(proxyFromSettings().user().isEmpty());
    EXPECT_TRUE(proxyFromSettings().password().isEmpty());
}
