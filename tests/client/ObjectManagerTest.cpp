#include "client/objects/ObjectManager.h"
#include "client/service/ServiceRequests.h"
#include "protocol/messages/RedButtonMessages.h"
#include "protocol/messages/SessionMessages.h"
#include "tests/support/MadeCertificates.h"
#include "tests/support/ScriptedConnection.h"

namespace {

class Manager final : public ObjectManager {
public:
    using ObjectManager::sendRequest;

private:
    void getTaskErrorText(uint16_t code, QString& text) override { text = QStringLiteral("task error %1").arg(code); }
};

class ClientRequests : public testing::Test {
protected:
    ClientRequests() { manager.setConnection(&connection); }

    ScriptedConnection connection;
    Manager manager;
    const ServiceRequests service{&connection};
    QString text;
};

std::vector<Cert> certificates(size_t count)
{
    return std::vector<Cert>(count, made_cert(L"letters"));
}

// The start and the number that a request for a page carries.
std::vector<std::pair<int, int>> pages(const ScriptedConnection& connection)
{
    std::vector<std::pair<int, int>> result;
    for (const std::vector<uint8_t>& request : connection.requests())
        result.emplace_back(request.at(5), request.at(9));
    return result;
}

using Pages = std::vector<std::pair<int, int>>;

}

TEST_F(ClientRequests, WordTheirFailures)
{
    const struct {
        ErrorCode result;
        const char* text;
    } cases[] = {
        {Error::Busy, "Request error. Other request allready processing."},
        {Error::AccessDenied, "Access denied"},
        {Error::Cancelled, "Operation canceled by user."},
        {Error::TimeOut, "Timeout expired during wait for cryptoserver reply."},
        {Error::NotConnected, "Network connection is not establish."},
        {Error::Network, "Network error."},
        {Error::InvalidArgument, "Internal system error. Error code: 2"},
    };
    for (const auto& test : cases) {
        connection.fail(test.result);
        EXPECT_EQ(manager.cancelProgress(text), Error::InputOutput);
        EXPECT_EQ(text.toStdString(), test.text);
    }

    QList<ObjectManager::AlgorithmData> list;
    const struct {
        ErrorCode code;
        const char* text;
    } refusals[] = {
        {Error::NotFound, "Error get algorithm list.\nAlgorithms not found."},
        {Error::DriverNotFound, "Error get algorithm list.\nDriver not found."},
        {Error::Failure, "Error get algorithm list.\nError code: 1."},
    };
    for (const auto& test : refusals) {
        connection.refuse(test.code);
        EXPECT_EQ(manager.getListEncAlgorithm(31, list, text), test.code);
        EXPECT_EQ(text.toStdString(), test.text);
        EXPECT_EQ(manager.lastError(), test.code);
    }

    connection.refuse(Error::Success);
    EXPECT_NE(manager.cancelProgress(text), Error::Success) << "a refusal without a reason";
    EXPECT_NE(Manager().cancelProgress(text), Error::Success) << "without a connection";
}

TEST_F(ClientRequests, FollowTheTaskOfTheService)
{
    CPMTaskProgressReply reply;
    reply.state = TaskProgressInfo::Running;
    reply.stage_count = 3;
    reply.current_stage = 2;
    reply.stage_total = 1000;
    reply.stage_position = 10;
    connection.answer(reply);
    ObjectManager::ProgressInfo info;
    EXPECT_EQ(manager.getStateProgress(info, text), Error::Success);
    EXPECT_EQ(info.state, TaskProgressInfo::Running);
    EXPECT_EQ(info.stageCount, 3);
    EXPECT_EQ(info.currentStage, 2);
    EXPECT_EQ(info.total, 1000u);
    EXPECT_EQ(info.position, 10u);

    connection.refuse(Error::NotFound);
    int state = 77;
    EXPECT_EQ(manager.getTaskState(state, text), Error::NotFound);
    EXPECT_EQ(text.toStdString(), "Error get state progress.\nError code: 15.");
    EXPECT_EQ(state, 77);

    reply.state = TaskProgressInfo::Failed;
    reply.error = Error::WrongKey;
    connection.answer(reply);
    EXPECT_EQ(manager.getTaskState(state, text), Error::Success);
    EXPECT_EQ(state, TaskProgressInfo::Failed);
    EXPECT_EQ(text.toStdString(), "task error 13");
    EXPECT_EQ(manager.lastError(), Error::WrongKey);
}

TEST_F(ClientRequests, OfferOnlyRealDriveLetters)
{
    CPMMountPointsReply reply;
    reply.letters = {"E", "", "F"};
    connection.answer(reply);
    QStringList letters{QStringLiteral("Z")};
    EXPECT_EQ(manager.fillLettersList(letters, text), Error::Success);
    EXPECT_EQ(letters.join(QLatin1Char(' ')).toStdString(), "E F");

    reply.letters = {"", ""};
    connection.answer(reply);
    EXPECT_EQ(manager.fillLettersList(letters, text), Error::Failure);
    EXPECT_EQ(text.toStdString(), "Free system disk letters not found.");
    EXPECT_TRUE(letters.isEmpty());

    connection.refuse(Error::CipherNotSupported);
    EXPECT_EQ(manager.fillLettersList(letters, text), Error::CipherNotSupported);
    EXPECT_EQ(text.toStdString(), "Not find encryption algorithms.");
}

TEST_F(ClientRequests, ReadTheServicesCertificatesPageByPage)
{
    const auto page = [](size_t count, uint32_t total) {
        CPMCServerCertListReply reply;
        reply.total = total;
        reply.items = certificates(count);
        return reply;
    };
    for (const size_t count : {5, 5, 2})
        connection.answer(page(count, 12));
    CertList found;
    EXPECT_EQ(manager.getCServerCertList(found, text), Error::Success);
    EXPECT_EQ(found.size(), 12u);
    EXPECT_EQ(pages(connection), (Pages{{0, 5}, {5, 5}, {10, 5}}));

    connection.answer(page(5, 12));
    connection.refuse(Error::AccessDenied);
    found.clear();
    EXPECT_EQ(manager.getCServerCertList(found, text), Error::AccessDenied);
    EXPECT_EQ(found.size(), 5u);
    EXPECT_EQ(text.toStdString(), "Unknown error: 7.");

    connection.answer(page(5, 12));
    connection.answer(page(0, 12));
    EXPECT_EQ(manager.getCServerCertList(found, text), Error::Success) << "an empty page ends the list";
    connection.refuse(Error::PastEnd);
    EXPECT_EQ(manager.getCServerCertList(found, text), Error::Success);
}

TEST_F(ClientRequests, ReadTheUsersMasterCertificatesPageByPage)
{
    const auto page = [](std::initializer_list<const wchar_t*> names, uint32_t total) {
        CPMMasterCertsReply reply;
        reply.total = total;
        for (const wchar_t* name : names)
            reply.certificates.push_back(made_cert(name));
        return reply;
    };
    connection.answer(page({L"alpha", L"bravo"}, 3));
    connection.answer(page({L"charlie"}, 3));
    CertList found;
    EXPECT_EQ(service.getUserMasterCerts(found, text), Error::Success);
    EXPECT_EQ(found.size(), 3u);
    EXPECT_EQ(pages(connection), (Pages{{0, 16}, {2, 16}}));

    connection.refuse(Error::PastEnd);
    EXPECT_EQ(service.getUserMasterCerts(found, text), Error::Success);
    EXPECT_TRUE(text.isEmpty());
    connection.refuse(Error::AccessDenied);
    EXPECT_EQ(service.getUserMasterCerts(found, text), Error::AccessDenied);
    EXPECT_EQ(text.toStdString(), "Unknown error: 7");
    connection.fail(Error::PastEnd);
    EXPECT_NE(service.getUserMasterCerts(found, text), Error::Success) << "a reply that was cut short";
}

TEST_F(ClientRequests, ForgetOldAnswersWhenTheServiceFails)
{
    Permissions permissions(5);
    connection.refuse(Error::AccessDenied);
    EXPECT_EQ(service.getPermissions(permissions, text), Error::AccessDenied);
    EXPECT_EQ(text.toStdString(), "Error load security policies.\nError code: 7.");
    EXPECT_EQ(permissions.bits(), 0u);

    connection.fail(Error::NotConnected);
    EXPECT_EQ(service.getPermissions(permissions, text), Error::NotConnected);
    EXPECT_EQ(text.toStdString(), "Unknown error: 28");

    int mode = 1, connected = 1;
    QString server = QStringLiteral("old");
    connection.fail(Error::InputOutput);
    EXPECT_EQ(service.getControlModeInfo(mode, connected, server, text), Error::InputOutput);
    EXPECT_EQ(text.toStdString(), "Unable get information from service");
    EXPECT_EQ(mode, 0);
    EXPECT_EQ(connected, 0);
    EXPECT_TRUE(server.isEmpty());

    std::vector<uint8_t> digest{1, 2, 3};
    connection.answer(CPMRBActivateWrongPassReply());
    EXPECT_EQ(service.getRBWrongPassHash(digest), Error::NotConnected);
    EXPECT_TRUE(digest.empty());
}

TEST_F(ClientRequests, TakeNoPasswordOfTheRedButtonThatIsSwitchedOff)
{
    CPMRBActivateWrongPassReply stored;
    stored.digest = {1, 2, 3};
    for (const auto& [button, trigger] : {std::pair(true, true), std::pair(true, false), std::pair(false, true)}) {
        CPMRBGetConfigReply config;
        config.settings.enabled = button;
        config.settings.triggers.wrong_password.enabled = trigger;
        connection.answer(stored);
        connection.answer(config);
        std::vector<uint8_t> digest;
        EXPECT_EQ(service.getRBWrongPassHash(digest), button && trigger ? Error::Success : Error::NotConnected);
        EXPECT_EQ(digest.empty(), !(button && trigger));
    }
    std::vector<uint8_t> digest;
    connection.answer(stored);
    connection.refuse(Error::AccessDenied);
    EXPECT_EQ(service.getRBWrongPassHash(digest), Error::Success);
    EXPECT_EQ(digest, stored.digest);
}

TEST(ObjectDescription, IsReadableForPeople)
{
    CPCryptoObjectInfo info;
    info.state = ObjectFullInfo::Closed;
    info.version = 0x0304;
    info.algorithm_id = 7;
    info.letter = 0x0045;
    info.location = L"C:\\Документы.ovk";
    ObjectFullInfo shown;
    ObjectManager::convertObjectInfo(info, shown);
    EXPECT_EQ(shown.version.toStdString(), "3.4");
    EXPECT_EQ(shown.algorithm.toStdString(), "unknown (type 7)");
    EXPECT_EQ(shown.letter, 'E');
    EXPECT_EQ(shown.location.toStdString(), "C:\\Документы.ovk");
    EXPECT_TRUE(shown.creationDate.isEmpty());

    info.state = ObjectFullInfo::Unavailable;
    info.version = 0;
    info.created = 86400 * 365;
    ObjectManager::convertObjectInfo(info, shown);
    EXPECT_TRUE(shown.algorithm.isEmpty());
    EXPECT_TRUE(shown.version.isEmpty());
    EXPECT_EQ(shown.creationDate.size(), int(strlen("01.01.1971 00:00:00")));
}

TEST(ProtectingCertificates, AreUsableWithTheirPrivateKeyOrThroughTheService)
{
    PersonalStore store;
    store.add(imported_cert(L"alpha"));
    store.add(made_cert(L"charlie"));
    std::vector<ProtectingCert> certificates;
    for (const wchar_t* name : {L"alpha", L"bravo", L"charlie", L"bravo"}) {
        ProtectingCert& certificate = certificates.emplace_back();
        certificate.entry.assign_from_cert(made_cert(name));
    }
    certificates.back().usable = true;
    BYTE department[64];
    DWORD size = sizeof department;
    ASSERT_TRUE(CertStrToNameW(X509_ASN_ENCODING, L"OU=Sales", CERT_X500_NAME_STR, nullptr, department, &size, nullptr));
    certificates.back().entry.subject = CertBlob({size, department});
    QList<ObjectCertInfo> shown;
    ObjectManager::toObjectCertInfoList(certificates, shown);
    ASSERT_EQ(shown.size(), 4);
    EXPECT_TRUE(shown[0].access);
    EXPECT_FALSE(shown[1].access) << "not in the store";
    EXPECT_FALSE(shown[2].access) << "without a private key";
    EXPECT_TRUE(shown[3].access);
    EXPECT_EQ(shown[0].issuedTo.toStdString(), "Alpha");
    EXPECT_EQ(shown[1].issuedBy.toStdString(), "Браво");
    EXPECT_EQ(shown[3].issuedTo.toStdString(), "Sales") << "a name without a common one";
}
