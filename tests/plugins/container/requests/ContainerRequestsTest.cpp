#include "crypto/keys/KeyContainerCertList.h"
#include "crypto/keys/KeyContainerPassword.h"
#include "plugins/container/requests/ContainerErrorTexts.h"
#include "plugins/container/requests/ContainerPluginManager.h"
#include "protocol/messages/ContainerMessages.h"
#include "protocol/messages/ObjectInfoMessages.h"
#include "protocol/messages/ProtectionMessages.h"
#include "protocol/messages/SessionMessages.h"
#include "tests/support/Keys.h"
#include "tests/support/MadeCertificates.h"
#include "tests/support/ScriptedConnection.h"

namespace {

constexpr uint16_t english = 31;

class ContainerRequests : public testing::Test {
protected:
    ContainerRequests() { manager.setConnection(&connection); }
    ~ContainerRequests() override { manager.setConnection(nullptr); }

    ScriptedConnection connection;
    ContainerPluginManager& manager = *ContainerPluginManager::instance();
    QString text;
};

std::string hex(const std::vector<uint8_t>& bytes)
{
    return QByteArray(reinterpret_cast<const char*>(bytes.data()), int(bytes.size())).toHex().toStdString();
}

CPMCryptoObjectListReply page(uint32_t first, uint32_t count, uint32_t total)
{
    CPMCryptoObjectListReply reply;
    reply.total = total;
    for (uint32_t i = 0; i < count; ++i)
        reply.items.emplace_back().object_id = first + i;
    return reply;
}

}

TEST_F(ContainerRequests, ReachTheServiceByteForByte)
{
    ObjectFullInfo info;
    QList<ObjectCertInfo> certificates;
    KeyContainerCertList protection;
    KeyContainerPassword password;
    uint32_t id = 0;
    CreateContainerInfo creation;
    creation.path = QStringLiteral("a");
    creation.label = QStringLiteral("b");
    creation.description = QStringLiteral("c");
    creation.size = 0x1122334455;
    creation.algorithm = 6;
    creation.password = QStringLiteral("pw");
    creation.autoMount = true;
    creation.letter = 'E';
    creation.random = key_of("k");

    const CPMSuccessReply done;
    const CPMContainerIdReply number(9);
    const CPMCryptoObjectInfoReply description;
    const CPMCryptoObjectCertListReply no_certificates;
    const CPMContainerKeyContainersResp no_protection;
    const struct {
        const CPMessage& reply;
        std::function<ErrorCode()> ask;
        const char* request;
    } cases[] = {
        {description, [&] { return manager.getCryptoContainerInfo(english, QStringLiteral("a"), info, text); }, "021b0000000161001f"},
        {description, [&] { return manager.getObjectInfo(english, 7, info, text); }, "021c00000007001f"},
        {number, [&] { return manager.addContainer('E', QStringLiteral("a"), id, true, text); }, "020400000001610145"},
        {done, [&] { return manager.editContainer(7, QStringLiteral("a"), text); }, "020f000000070000000161"},
        {done, [&] { return manager.removeFromList(7, text); }, "020700000007"},
        {done, [&] { return manager.removeObject(7, text); }, "020800000007"},
        {done, [&] { return manager.removeAndDestroyObject(7, 2, text); }, "0209000000070002"},
        {done, [&] { return manager.unmountObject(7, true, text); }, "02030000000701"},
        {done, [&] { return manager.setContainerAutoMount(7, true, text); }, "02110000000701"},
        {done, [&] { return manager.setUserScripts(7, {QStringLiteral("a"), QStringLiteral("b")}, text); },
         "02170000000700000001610000000162"},
        {done, [&] { return manager.mountWithServerCert(7, 'E', text); }, "02020000000745"},
        {done, [&] { return manager.mountByKeyMaterial(7, 'E', key_of("k"), text); }, "0214000000074500016b"},
        {number, [&] { return manager.createContainer(creation, id, text); },
         "02130000000161000000016200000001630006000000000011223344554501000000027077000000016b"},
        {done, [&] { return manager.changeProtection(7, {}, {CertID()}, true, L"pw", text); },
         "021800000007010000000270770001" "0000000000000000" "0000"},
        {no_certificates, [&] { return manager.getContainerCertList(QStringLiteral("a"), certificates, text); }, "020e00000001610000"},
        {no_certificates, [&] { return manager.getObjectCertList(7, certificates, text); }, "020d00000007"},
        {done, [&] { return manager.setKeyContainers(7, protection, password, text); }, "021900000007000000000000"},
        {no_protection, [&] { return manager.getKeyContainers(7, protection, password, text); }, "021500000007"},
    };
    for (const auto& test : cases) {
        connection.answer(test.reply);
        EXPECT_EQ(test.ask(), Error::Success);
        EXPECT_EQ(hex(connection.requests().back()), test.request);
    }
    EXPECT_EQ(id, 9u);
    EXPECT_TRUE(text.isEmpty());
}

TEST_F(ContainerRequests, ListContainersPageByPage)
{
    QList<ObjectFullInfo> list;
    const auto ids = [&] {
        std::vector<uint32_t> result;
        for (const ObjectFullInfo& info : qAsConst(list))
            result.push_back(info.id);
        return result;
    };

    connection.answer(page(0, 16, 18));
    connection.answer(page(16, 2, 18));
    EXPECT_EQ(manager.getObjectList(english, list, text), Error::Success);
    EXPECT_EQ(list.size(), 18);
    EXPECT_EQ(list.back().id, 17u);
    EXPECT_EQ(hex(connection.requests()[0]), "021d001f0000000000000010");
    EXPECT_EQ(hex(connection.requests()[1]), "021d001f0000001000000010");

    connection.answer(page(0, 16, 16));
    EXPECT_EQ(manager.getObjectList(english, list, text), Error::Success) << "a full page can be the last one";

    connection.refuse(Error::PastEnd);
    EXPECT_EQ(manager.getObjectList(english, list, text), Error::Success) << "there are none";
    EXPECT_TRUE(list.isEmpty());

    connection.answer(page(5, 1, 3));
    connection.refuse(Error::PastEnd);
    EXPECT_EQ(manager.getObjectList(english, list, text), Error::Success) << "one was removed meanwhile";
    EXPECT_EQ(ids(), std::vector<uint32_t>{5});

    connection.answer(page(5, 1, 3));
    connection.answer(page(6, 0, 3));
    EXPECT_EQ(manager.getObjectList(english, list, text), Error::Success) << "an empty page ends the list";

    connection.answer(page(5, 1, 3));
    connection.refuse(Error::AccessDenied);
    EXPECT_EQ(manager.getObjectList(english, list, text), Error::AccessDenied);
    EXPECT_EQ(ids(), std::vector<uint32_t>{5});
    EXPECT_EQ(text.toStdString(), "Error get cryptocontainer list.\nError code: 7.");
}

TEST_F(ContainerRequests, ReadHowAContainerIsProtected)
{
    CPMContainerKeyContainersResp reply;
    ASSERT_EQ(reply.certs.encrypt({made_cert(L"alpha")}, key_of("secret")), Error::Success);
    connection.answer(reply);
    KeyContainerCertList certificates;
    KeyContainerPassword password;
    EXPECT_EQ(manager.getKeyContainers(7, certificates, password, text), Error::Success);
    ASSERT_EQ(certificates.size(), 1u);
    EXPECT_EQ(certificates.begin()->entries().at(0).id, made_cert(L"alpha").get_cert_id());

    connection.refuse(Error::PathNotFound);
    EXPECT_EQ(manager.getKeyContainers(7, certificates, password, text), Error::PathNotFound);
    EXPECT_EQ(certificates.size(), 1u) << "as it was";
}

// The same code means something else to each request.
TEST_F(ContainerRequests, SayWhatWentWrong)
{
    ObjectFullInfo info;
    QList<ObjectCertInfo> certificates;
    KeyContainerCertList protection;
    KeyContainerPassword password;
    uint32_t id = 0;
    const struct {
        std::function<ErrorCode()> ask;
        ErrorCode code;
        const char* text;
        const char* text_of_others; // of code 99
    } cases[] = {
        {[&] { return manager.getCryptoContainerInfo(english, QString(), info, text); }, Error::PathNotFound,
         "Cryptocontainer file not found.", "Error get cryptocontainer information.\nError code: 99."},
        {[&] { return manager.getObjectInfo(english, 7, info, text); }, Error::NotFound,
         "Cryptocontainer not found.\nIt will be remove from list.", "Error get cryptocontainer information.\nError code: 99."},
        {[&] { return manager.addContainer('E', QString(), id, true, text); }, Error::AlreadyExists,
         "Error add cryptocontainer: file already exists in the list.", "Error add cryptocontainer.\nError code: 99."},
        {[&] { return manager.editContainer(7, QString(), text); }, Error::OtherObject,
         "Unable choose cryptocontainer with other identifier.", "Error edit cryptocontainer.\nError code: 99."},
        {[&] { return manager.removeFromList(7, text); }, Error::NotFound, "Cryptocontainer not found.",
         "Remove cryptocontainer error.\nError code: 99."},
        {[&] { return manager.removeObject(7, text); }, Error::NotReady, "Cryptocontainer not found.\n",
         "Remove cryptocontainer error.\nError code: 99."},
        {[&] { return manager.removeAndDestroyObject(7, 1, text); }, Error::Busy, "Cryptocontainer is use now.\n",
         "Remove cryptocontainer error.\nError code: 99."},
        {[&] { return manager.unmountObject(7, false, text); }, Error::NotReady, "Error unmount cryptocontainer: no access.",
         "Error unmount cryptocontainer.\nError code: 99."},
        {[&] { return manager.setContainerAutoMount(7, true, text); }, Error::NotFound,
         "Error set automatic opening after reboot: cryptocontainer not found.\nIt will be removed from list.",
         "Error set automatic opening after reboot.\nError code: 99."},
        {[&] { return manager.setUserScripts(7, {}, text); }, Error::NotFound, "Error set user scripts.\nError code: 15.",
         "Error set user scripts.\nError code: 99."},
        {[&] { return manager.mountWithServerCert(7, 'E', text); }, Error::NothingAvailable,
         "Open cryptocontainer error.\nError code: 9.", "Open cryptocontainer error.\nError code: 99."},
        {[&] { return manager.mountByKeyMaterial(7, 'E', {}, text); }, Error::NotReady, "Error open cryptocontainer: no access.",
         "Error open cryptocontainer.\nError code: 99."},
        {[&] { return manager.createContainer({}, id, text); }, Error::Busy,
         "Create cryptocontainer error: cryptocontainer is in use now.", "Error create cryptocontainer.\nError code: 99."},
        {[&] { return manager.changeProtection(7, {}, {}, false, {}, text); }, Error::NothingAvailable,
         "Error change cryptoobject protection.\nCertificate not found.", "Error change cryptoobject protection.\nError code: 99."},
        {[&] { return manager.getContainerCertList(QString(), certificates, text); }, Error::AccessDenied,
         "Access to cryptocontainer file denied.", "Error get certificate list.\nError code: 99."},
        {[&] { return manager.getObjectCertList(7, certificates, text); }, Error::PathNotFound, "File not found.",
         "Error get certificate list.\nError code: 99."},
        {[&] { return manager.setKeyContainers(7, protection, password, text); }, Error::NotFound,
         "Cryptocontainer not found.\nIt will be removed from list.", "Error set container protection scheme.\nError code: 99."},
        {[&] { return manager.getKeyContainers(7, protection, password, text); }, Error::PathNotFound,
         "Error open cryptocontainer: file not found.", "Mount cryptocontainer error.\nError code: 99."},
    };
    for (const auto& test : cases) {
        connection.refuse(test.code);
        EXPECT_EQ(test.ask(), test.code);
        EXPECT_EQ(text.toStdString(), test.text);
        connection.refuse(99);
        EXPECT_EQ(test.ask(), 99u);
        EXPECT_EQ(text.toStdString(), test.text_of_others);
        EXPECT_EQ(manager.lastError(), 99u);
    }

    connection.fail(Error::TimeOut);
    EXPECT_EQ(manager.removeFromList(7, text), Error::InputOutput);
    EXPECT_EQ(text.toStdString(), "Timeout expired during wait for cryptoserver reply.");
    manager.setConnection(nullptr);
    EXPECT_NE(manager.removeFromList(7, text), Error::Success);
    EXPECT_EQ(text.toStdString(), "Network connection is not establish.");
}

// A task fails long after its request was accepted.
TEST_F(ContainerRequests, SayWhyTheTaskFailedThatTheyStarted)
{
    uint32_t id = 0;
    const auto failure = [&](ErrorCode code) {
        CPMTaskProgressReply reply;
        reply.state = TaskProgressInfo::Failed;
        reply.error = code;
        connection.answer(reply);
        int state = 0;
        EXPECT_EQ(manager.getTaskState(state, text), Error::Success);
        EXPECT_EQ(manager.lastError(), code);
        return text.toStdString();
    };
    const struct {
        const CPMessage& reply;
        std::function<ErrorCode()> ask;
        const char* access_denied;
        const char* other;
    } cases[] = {
        {CPMContainerIdReply(1), [&] { return manager.createContainer({}, id, text); },
         "Create cryptocontainer file error: write access denied.", "Create cryptocontainer error.\nError code: 66."},
        {CPMSuccessReply(), [&] { return manager.mountWithServerCert(7, 'E', text); },
         "Open cryptocontainer error: no access.", "Open cryptocontainer error.\nError code: 66."},
        {CPMSuccessReply(), [&] { return manager.unmountObject(7, false, text); }, "Close cryptocontainer error: no access.",
         "Close cryptocontainer error.\nError code: 66."},
        {CPMSuccessReply(), [&] { return manager.removeObject(7, text); },
         "Remove cryptocontainer error: you do not have enough rights to delete this cryptocontainer.",
         "Remove cryptocontainer error.\nError code: 66."},
        {CPMSuccessReply(), [&] { return manager.mountByKeyMaterial(7, 'E', {}, text); },
         "Open cryptocontainer error: no access.", "Open cryptocontainer error.\nError code: 66."},
    };
    for (const auto& test : cases) {
        connection.answer(test.reply);
        ASSERT_EQ(test.ask(), Error::Success);
        EXPECT_EQ(failure(Error::AccessDenied), test.access_denied);
        EXPECT_EQ(failure(66), test.other);
    }

    connection.refuse(Error::Busy);
    EXPECT_EQ(manager.removeObject(7, text), Error::Busy);
    EXPECT_EQ(failure(Error::WrongKey),
              "Open cryptocontainer error: wrong password.\nCheck CAPS LOCK button state and input language.")
        << "a refused request starts nothing";
}
