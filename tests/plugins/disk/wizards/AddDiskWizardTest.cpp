#include "plugins/disk/wizards/AddDiskWizard.h"

#include "plugins/disk/wizards/VolumeTable.h"
#include "protocol/messages/ObjectInfoMessages.h"
#include "tests/plugins/disk/wizards/ServiceOfDisks.h"
#include "tests/windows/WindowUser.h"

#include <QAbstractButton>
#include <QLineEdit>
#include <QSignalSpy>
#include <QTest>

namespace {

VolumeInfo disk_of_colleague(const wchar_t* label)
{
    VolumeInfo volume = ServiceOfDisks::partition(label);
    volume.header_found = VolumeInfo::PartitionHeader;
    return volume;
}

class AddedDisk : public testing::Test {
protected:
    void start(const std::vector<VolumeInfo>& volumes)
    {
        m_wizard.setModal(false); // WindowUser takes modal windows for questions
        WindowUser::open(m_wizard);
        m_service.service.answer(CPMSuccessReply());
        m_service.answer_volumes(volumes);
        m_service.answer_letters({"E", "F"});
        ASSERT_TRUE(m_wizard.start());
        EXPECT_TRUE(QTest::qWaitFor([&] { return m_service.service.count(MessageType::TaskReq) > m_started; }));
        ++m_started;
        QCoreApplication::processEvents();
    }
    QStringList fields()
    {
        QStringList texts;
        for (const QLineEdit* field : m_wizard.findChildren<QLineEdit*>())
            if (field->isVisible())
                texts += field->text();
        return texts;
    }

    ServiceOfDisks m_service;
    WindowUser m_user;
    AddDiskWizard m_wizard;
    QSignalSpy m_added{&m_wizard, &AddDiskWizard::signalDiskAdded};
    size_t m_started = 0;
};

}

TEST_F(AddedDisk, IsDescribedFirst)
{
    VolumeInfo listed = disk_of_colleague(L"LISTED");
    listed.listed = true;
    start({ServiceOfDisks::partition(), listed, disk_of_colleague(L"REPORTS")});
    auto& table = *m_wizard.findChild<VolumeTable*>();
    ASSERT_EQ(table.model()->rowCount(), 1);
    table.setFocus();
    WindowUser::press(Qt::Key_Down);

    m_service.service.refuse(Error::AccessDenied, MessageType::DiskInfoByDeviceNameReq);
    m_user.answer("Ok");
    WindowUser::click(m_wizard, "Next");
    EXPECT_EQ(m_user.last_message(), QStringLiteral("Access denied."));
    EXPECT_TRUE(table.isVisible());

    CPMCryptoObjectInfoReply description;
    description.info.location = L"\\Device\\REPORTS";
    description.info.data_size = 1536;
    description.info.algorithm_name = L"AES";
    description.info.protection = ObjectFullInfo::ByPassword | ObjectFullInfo::ByCertificates;
    m_service.service.answer(description);
    WindowUser::press(Qt::Key_Return);
    EXPECT_EQ(fields().join(QLatin1Char('|')).toStdString(), "\\Device\\REPORTS|1,50 Kbytes|AES|Password + Certificate");

    m_service.service.refuse(Error::DigestMismatch, MessageType::DiskAddReq);
    m_user.answer("Ok");
    WindowUser::click(m_wizard, "Add");
    EXPECT_EQ(m_user.last_message(), QStringLiteral("Add cryptodisk error: disk corrupted."));
    EXPECT_TRUE(m_wizard.isVisible());
    m_service.service.answer(CPMDiskIdReply(70000));
    WindowUser::click(m_wizard, "Add");
    EXPECT_EQ(m_service.last<CPMDiskAddReq>().letter, 'E');
    EXPECT_EQ(m_added.size(), 1);
    EXPECT_EQ(m_wizard.diskInfo().id, 70000u);
    EXPECT_FALSE(m_wizard.isVisible());
}

TEST_F(AddedDisk, MustBeThere)
{
    m_user.answer("Ok");
    start({ServiceOfDisks::partition()});
    EXPECT_EQ(m_user.last_message(), QStringLiteral("No cryptodisk has been found."));
    EXPECT_FALSE(m_wizard.isVisible());
    EXPECT_EQ(m_added.size(), 0);
}
