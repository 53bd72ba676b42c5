#include "picker/directories/LDAPDirsObtainerInterface.h"
#include "picker/ldap/LDAPConnection.h"
#include "picker/reading/CertThreadSet.h"
#include "tests/support/DirectoryServer.h"

#include <QEventLoop>
#include <QTimer>

namespace {

constexpr int patience_ms = 60000;

// The certificates of a search, once it has ended.
struct Found {
    explicit Found(CertThreadSet& set)
    {
        QObject::connect(&set, &CertThreadSet::signalAddCert, &loop,
                         [this](const Cert& cert, const QString& path, int) { certificates.emplace_back(cert, path); });
        QObject::connect(&set, &CertThreadSet::signalFinished, &loop, [this] {
            ++ends;
            loop.quit();
        });
    }
    void wait()
    {
        QTimer::singleShot(patience_ms, &loop, &QEventLoop::quit);
        loop.exec();
    }

    QEventLoop loop;
    std::vector<std::pair<Cert, QString>> certificates;
    int ends = 0;
};

LDAPDirectoryInfo directory(const std::wstring& server, const std::wstring& login)
{
    LDAPDirectoryInfo info;
    info.name = info.server = server;
    info.account.login = login;
    info.account.password = L"secret";
    return info;
}

}

TEST_F(DirectoryServer, IsBrowsedLevelByLevel)
{
    std::vector<ADNode> nodes;
    ASSERT_EQ(LDAPClient().readCatalog(root, nodes), Error::Success);
    std::ranges::sort(nodes, {}, &ADNode::kind);
    ASSERT_EQ(nodes.size(), 2u) << "a computer and an empty unit are neither";
    EXPECT_EQ(nodes[0].kind, ADNode::User);
    EXPECT_EQ(nodes[0].name, L"Директор");
    EXPECT_EQ(nodes[1].kind, ADNode::Container);
    EXPECT_EQ(nodes[1].name, L"Отдел продаж");

    const std::wstring sales = nodes[1].dn;
    ASSERT_EQ(LDAPClient(host).readCatalog(sales, nodes), Error::Success);
    ASSERT_EQ(nodes.size(), 3u);
    for (const ADNode& node : nodes)
        EXPECT_TRUE(node.dn.starts_with(host + L"/") && node.dn.ends_with(sales));

    EXPECT_NE(LDAPClient().readCatalog(L"ou=nowhere," + root, nodes), Error::Success);
    EXPECT_EQ(nodes.size(), 3u) << "a failure changes nothing";
}

TEST_F(DirectoryServer, FindsPeopleByNameAndMail)
{
    const LDAPClient client(host);
    const struct {
        const wchar_t* text;
        size_t count;
    } cases[] = {
        {L"Юг*", 3000}, {L"Север 000*", 10}, {L"petrov@*", 1}, {L"Иван (старший)*", 1}, {L"Иван*", 1},
        {L"Без*", 0},   {L"server@*", 0},    {L"*)(cn=*", 0},  {L"\\2a", 0},
    };
    std::vector<ADUser> users;
    for (const auto& test : cases) {
        EXPECT_EQ(client.findByNameOrMail({}, reader, password, test.text, users), Error::Success);
        EXPECT_EQ(users.size(), test.count) << QString::fromWCharArray(test.text).toStdString();
    }
    EXPECT_EQ(client.findByAccountOrMail(root, LDAPClient::ByMail, L"petrov@*", users), Error::Success);
    ASSERT_EQ(users.size(), 1u);
    EXPECT_EQ(users[0].name, L"petrov");
    std::wstring name;
    EXPECT_EQ(client.readName(L"ou=Отдел продаж," + root, name), Error::Success);
    EXPECT_EQ(name, L"Отдел продаж");
}

TEST_F(DirectoryServer, TellsWhyItCannotBeSearched)
{
    std::vector<ADUser> users(1);
    EXPECT_EQ(LDAPClient(host).findByNameOrMail({}, reader, L"wrong", L"*", users), Error::AuthenticationFailed);
    EXPECT_EQ(LDAPClient(L"localhost:1").findByNameOrMail({}, reader, password, L"*", users), Error::NoDomain);
    EXPECT_ANY_THROW(LDAPClient(host).findByNameOrMail({}, reader, password, std::wstring(256, L'x'), users));
    EXPECT_EQ(users.size(), 1u);
}

TEST_F(DirectoryServer, ShowsItsOwnPeopleWhenAnotherServerFailsForAPart)
{
    std::vector<ADUser> users;
    EXPECT_EQ(LDAPClient(host).findByNameOrMail(L"dc=branch", reader, password, L"Branch*", users), Error::Success);
    EXPECT_EQ(users.size(), 150u);
}

TEST_F(DirectoryServer, MayStopBetweenTwoPages)
{
    LDAPConnection connection;
    ASSERT_EQ(connection.connect(host, reader, password), Error::Success);
    size_t count = 0;
    const ErrorCode result = connection.pagedSearch(root, LDAPRequest(LDAPRequest::Subtree, L"(objectClass=user)", {L"cn"}),
                                                    [&](LDAPConnection::Page&& page) {
                                                        if (count == 0)
                                                            signal("SIGKILL");
                                                        count += page.size();
                                                        return true;
                                                    });
    EXPECT_EQ(result, Error::NoDomain);
    EXPECT_EQ(count, 100u);
}

TEST_F(DirectoryServer, IsSearchedTogetherWithOthersThatFail)
{
    LDAPDirectorySettings settings;
    settings.account.login = reader;
    settings.account.password = password;
    settings.directories.insert(directory(host, {}));
    settings.directories.insert(directory(L"localhost:1", reader));
    CertThreadSet set;
    Found found(set);
    set.start(FindCertThread::forAll(settings, QStringLiteral("Север*")));
    found.wait();
    EXPECT_EQ(found.certificates.size(), 250u);
    EXPECT_TRUE(found.certificates.at(0).second.endsWith(QString::fromStdWString(root)));
    EXPECT_EQ(set.lastError(), Error::NoDomain);
    EXPECT_EQ(set.errorLines().toStdString(), "localhost:1: LDAP server is unavailable.\n");

    set.start({});
    found.wait();
    EXPECT_EQ(found.ends, 2) << "there was nothing to search";
    EXPECT_EQ(set.lastError(), Error::Success);
}

TEST_F(DirectoryServer, MayHangWhileItsSearcherGoesAway)
{
    LDAPDirectorySettings settings;
    settings.directories.insert(directory(host, reader));
    signal("SIGSTOP");
    {
        CertThreadSet abandoned;
        abandoned.start(FindCertThread::forAll(settings, QStringLiteral("*")));
    }
    CertThreadSet set;
    Found found(set);
    set.start(FindCertThread::forAll(settings, QStringLiteral("*")));
    set.start(FindCertThread::forAll(settings, QStringLiteral("petrov*"))); // instead of the first
    signal("SIGCONT");
    found.wait();
    EXPECT_EQ(found.certificates.size(), 1u);
    EXPECT_EQ(found.ends, 1);
}

TEST_F(DirectoryServer, OfTheOwnDomainIsOfferedForSearches)
{
    LDAPDirectorySettings settings;
    settings.directories.insert(directory(L"old", {}));
    QString text;
    EXPECT_EQ(LDAPDirectoriesLocalDomain().getDirectories(settings, text), Error::Success);
    ASSERT_EQ(settings.directories.size(), 1u);
    EXPECT_EQ(settings.directories.begin()->name, host);
    EXPECT_EQ(settings.directories.begin()->server, host);
}
