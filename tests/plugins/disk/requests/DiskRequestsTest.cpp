#include "crypto/keys/KeyContainerCertList.h"
#include "crypto/keys/KeyContainerPassword.h"
#include "plugins/disk/requests/DiskPluginManager.h"
#include "protocol/messages/ObjectInfoMessages.h"
#include "protocol/messages/ProtectionMessages.h"
#include "protocol/messages/SessionMessages.h"
#include "tests/support/Keys.h"
#include "tests/support/ScriptedConnection.h"

namespace {

constexpr uint16_t english = 31;

class DiskRequests : public testing::Test {
protected:
    DiskRequests() { manager.setConnection(&connection); }
    ~DiskRequests() override { manager.setConnection(nullptr); }

    std::string failure_of_task(ErrorCode code)
    {
        CPMTaskProgressReply reply;
        reply.state = TaskProgressInfo::Failed;
        reply.error = code;
        connection.answer(reply);
        int state = 0;
        EXPECT_EQ(manager.getTaskState(state, text), Error::Success);
        return text.toStdString();
    }

    ScriptedConnection connection;
    DiskPluginManager& manager = *DiskPluginManager::instance();
    QString text;
};

std::string hex(const std::vector<uint8_t>& bytes)
{
    return QByteArray(reinterpret_cast<const char*>(bytes.data()), int(bytes.size())).toHex().toStdString();
}

template <class Info> Info creation()
{
    Info info;
    info.volumeName = QStringLiteral("a");
    info.label = QStringLiteral("b");
    info.description = QStringLiteral("c");
    info.algorithm = 6;
    info.password = QStringLiteral("pw");
    info.letter = 'E';
    info.random = key_of("k");
    return info;
}

}

TEST_F(DiskRequests, ReachTheServiceByteForByte)
{
    ObjectFullInfo info;
    QList<ObjectFullInfo> list;
    QList<ObjectCertInfo> certificates;
    KeyContainerCertList protection;
    KeyContainerPassword password;
    std::vector<VolumeInfo> volumes;
    uint32_t id = 0;
    auto disk = creation<DiskCreateInfo>();
    disk.mode = DiskCreation::KeepData;

    const CPMSuccessReply done;
    const CPMDiskIdReply number(0x12345678);
    const CPMCryptoObjectInfoReply description;
    const CPMCryptoObjectListReply page;
    const CPMCryptoObjectCertListReply no_certificates;
    const CPMDiskKeyContainersResp no_protection;
    const CPMVolumesReply no_volumes;
    const struct {
        const CPMessage& reply;
        std::function<ErrorCode()> ask;
        const char* request;
    } cases[] = {
        {number, [&] { return manager.createDisk(disk, id, text); },
         "0319" "03" "0000000161" "0000000163" "0000000162" "0006" "0000" "000000027077" "45" "02" "0000" "00016b"},
        {done, [&] { return manager.createFlash(creation<FlashCreateInfo>(), text); },
         "031f" "0000000161" "0006" "0000" "45" "000000027077" "0000" "00016b"},
        {number, [&] { return manager.addDisk(QStringLiteral("a"), 'E', id, text); }, "031a" "0000000161" "45"},
        {done, [&] { return manager.startGetVolumesTask(text); }, "0317"},
        {no_volumes, [&] { return manager.getGetVolumesTaskResult(volumes, text); }, "0122" "00000002" "0317"},
        {description, [&] { return manager.getDiskInfoByDeviceName(english, QStringLiteral("a"), info, text); },
         "0321" "0000000161" "001f"},
        {no_certificates, [&] { return manager.getDiskCertList(QStringLiteral("a"), certificates, text); }, "031c" "0000000161"},
        {description, [&] { return manager.getObjectInfo(english, 7, info, text); }, "0322" "00000007" "001f"},
        {page, [&] { return manager.getObjectList(english, list, text); }, "0323" "001f" "00000000" "00000010"},
        {no_certificates, [&] { return manager.getObjectCertList(7, certificates, text); }, "030f" "00000007"},
        {done, [&] { return manager.setUserScripts(7, {QStringLiteral("a"), QStringLiteral("b")}, text); },
         "0316" "00000007" "0000000161" "0000000162"},
        {done, [&] { return manager.mountWithServerCert(7, 'E', text); }, "0304" "00000007" "45"},
        {done, [&] { return manager.mountByKeyMaterial(7, 'E', key_of("k"), text); }, "0315" "00000007" "45" "00016b"},
        {done, [&] { return manager.unmountObject(7, true, text); }, "0305" "00000007" "01"},
        {done, [&] { return manager.removeFromList(7, text); }, "0309" "00000007"},
        {done, [&] { return manager.removeObject(7, text); }, "030a" "00000007"},
        {done, [&] { return manager.removeAndDestroyObject(7, 2, text); }, "030b" "00000007" "0002"},
        {done, [&] { return manager.changeProtection(7, {}, {}, true, L"pw", text); },
         "031d" "00000007" "01" "000000027077" "0000" "0000"},
        {done, [&] { return manager.setKeyContainers(7, protection, password, text); }, "031e" "00000007" "000000000000"},
        {no_protection, [&] { return manager.getKeyContainers(7, protection, password, text); }, "0313" "00000007"},
    };
    for (const auto& test : cases) {
        connection.answer(test.reply);
        EXPECT_EQ(test.ask(), Error::Success);
        EXPECT_EQ(hex(connection.requests().back()), test.request);
    }
    EXPECT_EQ(id, 0x12345678u);
    EXPECT_TRUE(text.isEmpty());
}

// The same code means something else to each request.
TEST_F(DiskRequests, SayWhatWentWrong)
{
    uint32_t id = 0;
    const struct {
        std::function<ErrorCode()> ask;
        ErrorCode code;
        const char* text;
    } cases[] = {
        {[&] { return manager.createDisk({}, id, text); }, Error::AlreadyExists, "Cryptodisk already exists."},
        {[&] { return manager.createFlash({}, text); }, 99, "Error happend during Crytpoflash creation.\nError code: 99."},
        {[&] { return manager.unmountObject(7, false, text); }, Error::NotFound,
         "Cryptodisk not found.\nIt will be removed from list."},
        {[&] { return manager.removeFromList(7, text); }, Error::NotFound, "Cryptodisk not found."},
        {[&] { return manager.removeObject(7, text); }, Error::NotReady, "Cryptodisk is use now.\n"},
        {[&] { return manager.removeAndDestroyObject(7, 1, text); }, Error::NotReady, "Cryptodisk not found."},
    };
    for (const auto& test : cases) {
        connection.refuse(test.code);
        EXPECT_EQ(test.ask(), test.code);
        EXPECT_EQ(text.toStdString(), test.text);
    }
    EXPECT_EQ(id, 0u);
}

TEST_F(DiskRequests, SayWhyTheTaskFailedThatTheyStarted)
{
    uint32_t id = 0;
    connection.answer(CPMDiskIdReply(1));
    ASSERT_EQ(manager.createDisk(creation<DiskCreateInfo>(), id, text), Error::Success);
    EXPECT_EQ(failure_of_task(Error::Busy), "Create cryptodisk error: cryptodisk can not be create, because disk E is using now.\n"
                                            "Close all applications, using this disk.");
    EXPECT_EQ(failure_of_task(66), "Create cryptodisk error.\nError code: 66.");
    connection.answer(CPMSuccessReply());
    ASSERT_EQ(manager.mountWithServerCert(7, 'E', text), Error::Success);
    EXPECT_EQ(failure_of_task(Error::Busy), "Open cryptodisk error: cryptodisk can not be opened, because it used.");
    EXPECT_EQ(failure_of_task(Error::NotFound), "The drive of this cryptodisk is not connected.") << "it stays in the list";
    connection.answer(CPMSuccessReply());
    ASSERT_EQ(manager.removeObject(7, text), Error::Success);
    EXPECT_EQ(failure_of_task(Error::WriteProtected), "Remove cryptodisk error: media is write protected.");
}
