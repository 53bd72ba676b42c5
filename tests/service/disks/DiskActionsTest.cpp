#include "protocol/records/DiskActionRecords.h"
#include "service/objects/CryptoObjectTypes.h"
#include "tests/service/disks/DiskService.h"
#include "tests/support/MadeCertificates.h"

namespace {

template <class Order> CPMActionReq order(uint8_t action, uint16_t code, const Order& order)
{
    CPMActionReq request;
    request.object_kind = 1;
    request.action = action;
    request.data.write_object(code, order);
    return request;
}

CPMActionReq creation(const DiskCreateCtx& disk) { return order(1, DiskActionData::Create, disk); }
CPMActionReq reprotection(const DiskReprotectCtx& change) { return order(5, DiskActionData::Reprotect, change); }

}

TEST(DiskActionRecords, TakeOnlyWhatNamesSomething)
{
    DiskCreateCtx disk;
    EXPECT_EQ(disk.set_cipher("aes_256"), Error::Success);
    EXPECT_EQ(disk.set_cipher("AES"), Error::NotFound);
    EXPECT_EQ(disk.cipher, 2);
    EXPECT_EQ(disk.set_drive(L"C:"), Error::Success);
    for (const wchar_t* text : {L"C:\\", L"1:", L"", L"C"})
        EXPECT_EQ(disk.set_drive(text), Error::MalformedData);
    EXPECT_EQ(disk.drive, L"C:");
}

TEST_F(DiskService, FollowsTheCentralManagement)
{
    const ImageVolumeName volume = m_disks.show(image(L"disk", 8 * MiB), 'K');
    CPMActionReq wrong = creation({});
    EXPECT_EQ(ask(wrong), Error::NotConnected) << "no drive";
    wrong.action = 3;
    EXPECT_EQ(ask(wrong), Error::UnsupportedFormat);
    wrong.action = 5;
    EXPECT_EQ(ask(wrong), Error::UnsupportedFormat) << "the data of another action";
    wrong.data.set(DiskActionData::Reprotect, {});
    EXPECT_EQ(ask(wrong), Error::NotFound);
    wrong.data.set(DiskActionData::Reprotect, {1, 2});
    EXPECT_NE(ask(wrong), Error::Success);

    DiskCreateCtx disk;
    disk.set_drive(L"K:");
    disk.set_format(true);
    disk.password = L"first";
    const std::wstring opened = m_folder / L"opened";
    disk.mount_script = L"echo $L>" + opened;
    CPMDiskIdReply created;
    ASSERT_EQ(complete(creation(disk), created), Error::Success);
    const uint32_t id = created.object_id;
    EXPECT_EQ(info(id).location, volume.device);

    DiskReprotectCtx change;
    change.new_password = L"second";
    EXPECT_EQ(ask(reprotection(change)), Error::NotFound);
    change.guid = info(id).guid;
    change.old_password = L"guessed";
    EXPECT_EQ(ask(reprotection(change)), Error::NothingAvailable);
    change.old_password = L"first";
    PersonalStore user;
    change.serials = {"FFFF"}; // nobody's
    EXPECT_EQ(ask(reprotection(change)), Error::AccessDenied);
    EXPECT_EQ(info(id).protection, CPCryptoObjectInfo::ByPassword);

    user.add(imported_cert(L"alpha"));
    change.serials = {"0123456789"};
    ASSERT_EQ(ask(reprotection(change)), Error::Success);
    EXPECT_EQ(info(id).protection, CPCryptoObjectInfo::ByPassword | CPCryptoObjectInfo::ByCertificates);
    change.serials.clear(); // the old password is wrong now, but the user's certificate opens the key
    change.new_password = L"third";
    EXPECT_EQ(ask(reprotection(change)), Error::Success);

    ASSERT_EQ(open(id, 'P', L"third"), Error::Success);
    EXPECT_TRUE(std::filesystem::exists(opened)) << "its script";
    EXPECT_EQ(ask(reprotection(change)), Error::Busy);
    EXPECT_EQ(info(id).state, CryptoObjectState_Opened);
    EXPECT_EQ(close(id), Error::Success);
}

TEST_F(DiskService, MakesADiskForCertificatesThatAreNamedByTheirSerialNumbers)
{
    m_disks.show(image(L"disk", 8 * MiB), 'K');
    DiskCreateCtx disk;
    disk.set_drive(L"K:");
    disk.set_format(true);
    disk.serials = {"0123456789", "01020304"};
    PersonalStore user;
    user.add(imported_cert(L"alpha"));
    CPMDiskIdReply created;
    EXPECT_EQ(complete(creation(disk), created), Error::AccessDenied) << "the second one is nobody's";
    EXPECT_TRUE(list().empty());

    user.add(imported_cert(L"bravo"));
    ASSERT_EQ(complete(creation(disk), created), Error::Success);
    EXPECT_EQ(info(created.object_id).protection, CPCryptoObjectInfo::ByCertificates);
    CPMDiskKeyContainersResp protection;
    ASSERT_EQ(ask(CPMDiskKeyContainersReq(created.object_id), protection), Error::Success);
    user.clear();
    for (const wchar_t* name : {L"alpha", L"bravo"}) {
        PersonalStore alone;
        alone.add(imported_cert(name));
        KeyMaterial key;
        ASSERT_EQ(protection.certs.decrypt(CertStoreID(CurrentUserStore, L"MY"), key), Error::Success) << name;
        EXPECT_EQ(complete(CPMDiskMountByKeyMaterialReq(created.object_id, 'P', key)), Error::Success);
        EXPECT_EQ(close(created.object_id), Error::Success);
    }
}
