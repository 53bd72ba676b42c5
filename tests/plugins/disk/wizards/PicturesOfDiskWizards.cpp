#include "plugins/disk/requests/DiskMountTexts.h"
#include "plugins/disk/wizards/AddDiskWizard.h"
#include "plugins/disk/wizards/CreateDiskWizard.h"
#include "plugins/disk/wizards/CreateDiskWizardParams.h"
#include "plugins/disk/wizards/CreateFlashWizard.h"
#include "plugins/disk/wizards/RemoveDiskWizard.h"
#include "plugins/disk/wizards/VolumeTable.h"
#include "protocol/messages/ObjectInfoMessages.h"
#include "tests/plugins/disk/wizards/ServiceOfDisks.h"
#include "tests/support/OrdinaryUser.h"
#include "tests/windows/Pictures.h"

#include <QAbstractButton>
#include <QCheckBox>
#include <QLineEdit>
#include <QTest>

namespace {

ServiceOfDisks& service()
{
    static ServiceOfDisks service;
    return service;
}

std::vector<VolumeInfo> volumes()
{
    VolumeInfo stick = ServiceOfDisks::partition(L"STICK");
    stick.mount_path = L"F:\\";
    stick.removable = true;
    stick.fs_type = 2;
    VolumeInfo disk = ServiceOfDisks::partition(L"REPORTS");
    disk.header_found = VolumeInfo::PartitionHeader;
    disk.mount_path.clear();
    disk.fs_type = 0;
    disk.extents = {{1, 1}, {2, 1}};
    disk.dynamic = 1;
    return {ServiceOfDisks::partition(), stick, disk};
}

// On the page that so many clicks on "Next" lead to.
template <class Wizard> Wizard* started(int page)
{
    auto* wizard = new Wizard;
    wizard->show();
    service().service.answer(CPMSuccessReply());
    service().answer_volumes(volumes());
    if constexpr (!std::is_same_v<Wizard, AddDiskWizard>)
        service().answer_algorithms({{1, L"AES 256"}});
    service().answer_letters({"E", "F"});
    wizard->start();
    auto& table = *wizard->template findChild<VolumeTable*>();
    EXPECT_TRUE(QTest::qWaitFor([&] { return table.model()->rowCount() > 0; }));
    QCoreApplication::processEvents();
    table.setFocus();
    QTest::keyClick(&table, Qt::Key_Up);
    for (int i = 0; i < page; ++i) {
        if (i == 0 && std::is_same_v<Wizard, CreateDiskWizard>)
            service().answer_letters({"E", "F"});
        wizard->next();
        for (QLineEdit* field : wizard->currentPage()->template findChildren<QLineEdit*>()) {
            if (field->echoMode() == QLineEdit::Normal)
                continue;
            wizard->currentPage()->template findChild<QCheckBox*>()->setChecked(true);
            field->setText(QStringLiteral("Correct7Horse"));
        }
    }
    return wizard;
}

}

TEST(Pictures, NewDiskVolume)
{
    show_in_every_language([] { return started<CreateDiskWizard>(0); });
}

TEST(Pictures, NewDiskOfAnOrdinaryUser)
{
    const OrdinaryUser user;
    show_in_every_language([] { return started<CreateDiskWizard>(0); });
}

TEST(Pictures, NewDiskLabel)
{
    show_in_every_language([] { return started<CreateDiskWizard>(1); });
}

TEST(Pictures, NewDiskProtection)
{
    show_in_every_language([] { return started<CreateDiskWizard>(2); });
}

TEST(Pictures, NewDiskSummary)
{
    show_in_every_language([] { return started<CreateDiskWizard>(3); });
}

TEST(Pictures, NewDiskKeepingData)
{
    show_in_every_language([] { return started<CreateDiskWizard>(4); });
}

TEST(Pictures, NewDiskWithoutData)
{
    show_in_every_language([] {
        auto* wizard = started<CreateDiskWizard>(1);
        wizard->currentPage()->findChild<QCheckBox*>()->setChecked(false);
        wizard->next();
        for (QLineEdit* field : wizard->currentPage()->findChildren<QLineEdit*>()) {
            wizard->currentPage()->findChild<QCheckBox*>()->setChecked(true);
            field->setText(QStringLiteral("Correct7Horse"));
        }
        wizard->next();
        wizard->next();
        return wizard;
    });
}

TEST(Pictures, NewDiskQuestion)
{
    show_in_every_language([] {
        QWizard wizard;
        auto* page = new CreateDiskWizardParams;
        wizard.addPage(page);
        wizard.show();
        page->showVolumes(volumes(), [](const VolumeInfo&) { return true; });
        QTest::keyClick(&page->table(), Qt::Key_Down);
        page->confirmDataLoss();
    });
}

TEST(Pictures, NewDiskInTheEnd)
{
    show_in_every_language([] {
        auto* wizard = started<CreateDiskWizard>(4);
        service().service.answer(CPMDiskIdReply(1));
        service().answer_progress(TaskProgressInfo::Done);
        wizard->next();
        EXPECT_TRUE(QTest::qWaitFor([&] { return wizard->button(QWizard::FinishButton)->isEnabled(); }));
        return wizard;
    });
}

TEST(Pictures, OpenDisk)
{
    show_in_every_language([] {
        CPMCryptoObjectInfoReply reply;
        reply.info.location = L"\\Device\\HarddiskVolume7";
        reply.info.state = ObjectFullInfo::Closed;
        reply.info.protection = ObjectFullInfo::ByPassword;
        service().service.answer(reply);
        service().answer_letters({"E", "F"});
        MountManager(*DiskPluginManager::instance(), disk_mount_texts).mountObject(1);
    });
}

TEST(Pictures, NewFlash)
{
    show_in_every_language([] { return started<CreateFlashWizard>(1); });
}

TEST(Pictures, AddDiskVolume)
{
    show_in_every_language([] { return started<AddDiskWizard>(0); });
}

TEST(Pictures, AddDisk)
{
    show_in_every_language([] {
        CPMCryptoObjectInfoReply reply;
        reply.info.location = L"\\Device\\HarddiskVolume7";
        reply.info.description = L"Reports of the last ten years";
        reply.info.data_size = 5ull << 30;
        reply.info.algorithm_name = L"AES 256";
        reply.info.protection = ObjectFullInfo::ByPassword | ObjectFullInfo::ByCertificates;
        service().service.answer(reply);
        return started<AddDiskWizard>(1);
    });
}

TEST(Pictures, RemoveDisk)
{
    const OrdinaryUser user; // who reads more
    show_in_every_language([] {
        auto* wizard = new RemoveDiskWizard(nullptr);
        service().answer_algorithms({{1, L"DoD 5220.22-M"}});
        wizard->setObject(1, ObjectFullInfo::Closed, QStringLiteral("\\Device\\HarddiskVolume7"), 31);
        return wizard;
    });
}
