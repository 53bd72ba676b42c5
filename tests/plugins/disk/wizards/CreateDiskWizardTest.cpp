#include "plugins/disk/wizards/CreateDiskWizard.h"

#include "common/settings/ProductInfo.h"
#include "plugins/disk/wizards/CreateFlashWizard.h"
#include "plugins/disk/wizards/VolumeTable.h"
#include "tests/plugins/disk/wizards/UserOfWizard.h"
#include "tests/support/MadeCertificates.h"
#include "tests/support/OrdinaryUser.h"

#include <QComboBox>
#include <QLineEdit>
#include <QSignalSpy>
#include <QTimer>

#include <atomic>
#include <windows.h>

namespace {

constexpr uint32_t new_id = 70000;

template <class Wizard> class NewDisks : public UserOfWizard<Wizard> {
protected:
    using UserOfWizard<Wizard>::m_service, UserOfWizard<Wizard>::m_wizard;

    void start(const std::vector<VolumeInfo>& volumes)
    {
        this->open();
        m_service.service.answer(CPMSuccessReply());
        m_service.answer_volumes(volumes);
        m_service.answer_algorithms({{1, L"AES"}, {2, L"GOST"}});
        m_service.answer_letters({"E", "F"});
        ASSERT_TRUE(m_wizard.start());
        EXPECT_FALSE(m_wizard.start()) << "it has begun already";
        this->wait_for_news();
    }
    void choose(int row)
    {
        auto& table = *m_wizard.template findChild<VolumeTable*>();
        QTest::mouseClick(table.viewport(), Qt::LeftButton, {}, table.visualRect(table.model()->index(row, 0)).center());
        WindowUser::click(m_wizard, "Next");
    }
    void protect_by_password()
    {
        WindowUser::click(m_wizard, "Password protection");
        this->type_password();
    }
};

class NewDisk : public NewDisks<CreateDiskWizard> {
protected:
    // Up to the page that creates.
    void decide()
    {
        choose(0);
        WindowUser::click(m_wizard, "Next");
        protect_by_password();
        WindowUser::click(m_wizard, "Next");
        WindowUser::click(m_wizard, "Next");
    }
    void create()
    {
        m_service.service.answer(CPMDiskIdReply(new_id));
        WindowUser::click(m_wizard, "Create");
    }
    void answer_letters_for_volume() { m_service.answer_letters({"E", "F"}); }
    // In the middle. What it leaves is looked at again.
    void fail(const std::vector<VolumeInfo>& left)
    {
        m_service.answer_progress(TaskProgressInfo::Failed, 99);
        m_service.service.answer(CPMSuccessReply());
        m_service.answer_volumes(left);
        m_user.answer("Ok");
        wait_for_news();
        wait_for_news();
    }

    QSignalSpy m_created{&m_wizard, &CreateDiskWizard::signalDiskCreated};
};

class NewFlash : public NewDisks<CreateFlashWizard> {};

VolumeInfo stick()
{
    VolumeInfo volume = ServiceOfDisks::partition(L"STICK");
    volume.removable = true;
    return volume;
}

}

TEST_F(NewDisk, KeepsTheDataThatAreThere)
{
    answer_letters_for_volume();
    start({ServiceOfDisks::partition(L"Family photos")});
    EXPECT_FALSE(can_press("Next"));
    decide();
    EXPECT_TRUE(shows("with keeping existing data"));
    EXPECT_FALSE(shows("will be deleted"));
    WindowUser::press(Qt::Key_Return);
    EXPECT_EQ(m_service.service.count(MessageType::DiskCreateReq), 0u) << "Return has led here, and may have been pressed once too often";
    create(); // without a question
    const auto request = m_service.last<CPMDiskCreateReq>();
    EXPECT_EQ(request.kind, ObjectFullInfo::Disk);
    EXPECT_EQ(request.device_name, L"\\Device\\Family photos");
    EXPECT_EQ(request.volume_label, L"Family photos") << "longer than the field for it";
    EXPECT_EQ(request.letter, 'D');
    EXPECT_EQ(request.create_mode, DiskCreation::KeepData);
    EXPECT_EQ(request.key_bytes.length(), 0u);

    m_service.answer_progress(TaskProgressInfo::Done);
    wait_for_news();
    EXPECT_TRUE(shows("Disk encryption procedure has been started."));
    EXPECT_FALSE(shows("Format"));
    EXPECT_EQ(m_created.size(), 0);
    WindowUser::click(m_wizard, "Done");
    EXPECT_EQ(m_created.size(), 1);

    DiskCreateInfo info;
    uint32_t id = 0;
    m_wizard.takeDiskInfo(info, id);
    EXPECT_EQ(id, new_id);
    EXPECT_EQ(info.password, good_password);
    m_wizard.takeDiskInfo(info, id);
    EXPECT_TRUE(info.password.isEmpty());
}

TEST_F(NewDisk, DestroysDataOnlyAfterAQuestion)
{
    answer_letters_for_volume();
    start({ServiceOfDisks::partition()});
    choose(0);
    WindowUser::click(m_wizard, "Keep existing data"); // no longer
    WindowUser::click(m_wizard, "Next");
    protect_by_password();
    WindowUser::click(m_wizard, "Next");
    WindowUser::click(m_wizard, "Next");
    EXPECT_TRUE(shows("All data on selected partition will be deleted!"));
    WindowUser::press(Qt::Key_Return);
    m_user.answer("No");
    WindowUser::click(m_wizard, "Create");
    EXPECT_TRUE(m_user.last_message().startsWith(QStringLiteral("<b>D:\\ PHOTOS</b>"))) << qPrintable(m_user.last_message());
    EXPECT_EQ(m_service.service.count(MessageType::DiskCreateReq), 0u);

    m_user.answer("Yes");
    create();
    EXPECT_EQ(m_service.last<CPMDiskCreateReq>().create_mode, DiskCreation::HeaderOnly);
    VolumeInfo emptied = ServiceOfDisks::partition();
    emptied.volume_label.clear();
    emptied.fs_type = 0;
    fail({emptied});
    EXPECT_TRUE(m_user.last_message().endsWith(QStringLiteral("The disk is not encrypted. What was on it may be lost.")));
    WindowUser::click(m_wizard, "Fill cryptodisk by random data");
    m_user.answer("Yes");
    create();
    EXPECT_EQ(m_service.last<CPMDiskCreateReq>().create_mode, DiskCreation::FillWithRandom);
    fail({emptied});
    WindowUser::click(m_wizard, "Fill cryptodisk by random data"); // no longer
    m_user.answer("Yes");
    create();
    EXPECT_EQ(m_service.last<CPMDiskCreateReq>().create_mode, DiskCreation::HeaderOnly);
    constexpr uint64_t not_begun = 0;
    m_service.answer_progress(TaskProgressInfo::Failed, Error::Busy, not_begun);
    m_user.answer("Ok");
    wait_for_news();
    EXPECT_TRUE(m_user.last_message().endsWith(QStringLiteral("its files are as they were.")));

    m_user.answer("Yes");
    create();
    fail({ServiceOfDisks::partition(L"OTHER")});
    EXPECT_TRUE(shows("Step 1.")) << "another disk has taken its place";
    EXPECT_FALSE(can_press("Next"));
}

TEST_F(NewDisk, IsNotSaidToHaveItsFilesWhenItIsEncryptedInPart)
{
    answer_letters_for_volume();
    start({ServiceOfDisks::partition()});
    decide();
    create();
    m_service.answer_progress(TaskProgressInfo::Failed, Error::AlreadyExists, 0);
    m_user.answer("Ok");
    wait_for_news();
    EXPECT_TRUE(m_user.last_message().endsWith(QStringLiteral("the encryption goes on then.")));
}

TEST_F(NewDisk, OfAnOrdinaryUserIsNeverAFixedOne)
{
    const OrdinaryUser user;
    start({ServiceOfDisks::partition(), stick()});
    EXPECT_EQ(m_wizard.findChild<VolumeTable*>()->model()->rowCount(), 1);
    EXPECT_TRUE(shows("only administrators can encrypt them"));
    m_wizard.close();
    m_user.answer("Ok");
    start({ServiceOfDisks::partition()});
    EXPECT_TRUE(m_user.last_message().contains(QStringLiteral("only administrators can encrypt them")));
}

TEST_F(NewDisk, IsOfferedWhereItHarmsNobody)
{
    VolumeInfo windows = ServiceOfDisks::partition(L"WINDOWS"), boot = windows, listed = windows;
    windows.system_flags = VolumeInfo::HoldsWindows;
    boot.system_flags = VolumeInfo::HoldsBootFiles;
    listed.listed = true;
    m_user.answer("Ok");
    start({windows, boot, listed});
    EXPECT_EQ(m_user.last_message(), QStringLiteral("Volumes for cryptodisk creation have not been found"));
    EXPECT_FALSE(m_wizard.isVisible());
}

TEST_F(NewDisk, RemembersWhatWasEnteredForTheSameVolume)
{
    VolumeInfo raw = ServiceOfDisks::partition(L"RAW");
    raw.fs_type = 0;
    raw.mount_path.clear();
    answer_letters_for_volume();
    start({ServiceOfDisks::partition(), raw});
    choose(0);
    auto& label = *m_wizard.findChildren<QLineEdit*>().first();
    ASSERT_TRUE(label.isVisible());
    label.setText(QStringLiteral("mine"));
    WindowUser::click(m_wizard, "Back");
    answer_letters_for_volume();
    WindowUser::click(m_wizard, "Next");
    EXPECT_EQ(label.text(), QStringLiteral("mine"));
    WindowUser::click(m_wizard, "Back");
    answer_letters_for_volume();
    choose(1);
    EXPECT_EQ(label.text(), QStringLiteral("RAW"));
    EXPECT_EQ(WindowUser::find_button(m_wizard, "Keep existing data"), nullptr) << "nothing is known there that could be kept";
}

// Each of these leads to the page where the user can mend it.
TEST_F(NewDisk, IsCorrectedWhereTheServiceRefusesIt)
{
    answer_letters_for_volume();
    start({ServiceOfDisks::partition()});
    decide();
    const struct {
        ErrorCode code;
        const char* page;
    } cases[] = {
        {Error::NoSpace, "Step 5."}, {Error::NothingAvailable, "Step 3."}, {Error::DriveLetterInUse, "Step 2."}, {Error::OutOfMemory, "Step 1."}};
    for (const auto& test : cases) {
        create();
        m_service.answer_progress(TaskProgressInfo::Failed, test.code, 0);
        for (int i = 0; i < 2 && test.code == Error::DriveLetterInUse; ++i)
            m_service.answer_letters({"G"});
        m_user.answer("Ok");
        wait_for_news();
        EXPECT_TRUE(shows(test.page)) << test.code;
        if (test.code == Error::NothingAvailable)
            protect_by_password();
        while (!can_press("Create")) {
            if (shows("Step 1."))
                answer_letters_for_volume();
            WindowUser::click(m_wizard, "Next");
        }
    }
    create();
    EXPECT_EQ(m_service.last<CPMDiskCreateReq>().letter, 'G');
}

TEST_F(NewDisk, NeedsTheCertificatesThatWereChosen)
{
    PersonalStore store;
    store.add(imported_cert(L"alpha"));
    answer_letters_for_volume();
    start({ServiceOfDisks::partition()});
    choose(0);
    WindowUser::click(m_wizard, "Next");
    WindowUser::click(m_wizard, "Certificates protection");
    WindowUser::click(m_wizard, "Next");
    WindowUser::click(m_wizard, "Next");
    store.clear();
    m_user.answer("Ok");
    WindowUser::click(m_wizard, "Create");
    EXPECT_EQ(m_user.last_message(), QStringLiteral("Certificate issuer to 'Alpha' not found"));
    EXPECT_TRUE(shows("Step 3."));
}

TEST_F(NewFlash, IsMadeOfARemovableDriveOnly)
{
    start({ServiceOfDisks::partition(), stick()});
    choose(0);
    EXPECT_FALSE(can_press("Create"));
    protect_by_password();
    m_user.answer("Yes");
    m_service.service.answer(CPMSuccessReply());
    WindowUser::press(Qt::Key_Return); // the next step is the creation
    const auto request = m_service.last<CPMFlashCreateReq>();
    EXPECT_EQ(request.device_name, L"\\Device\\STICK");
    EXPECT_EQ(request.letter, 'D');
    EXPECT_TRUE(shows("Step 3."));
    m_service.answer_progress(TaskProgressInfo::Running);
    wait_for_news();
    EXPECT_TRUE(shows("Format flash drive."));
    m_service.service.answer(CPMSuccessReply());
    std::atomic<bool> window_lives = false;
    m_service.service.before_answer = [&](CPType) {
        for (int i = 0; i < 500 && !window_lives; ++i)
            Sleep(10); // as while a file system is being checked
    };
    QTimer::singleShot(100, &m_wizard, [&] { window_lives = true; });
    WindowUser::press(Qt::Key_Escape);
    EXPECT_TRUE(window_lives) << "it is frozen until the service has stopped";
    EXPECT_FALSE(m_wizard.isVisible());
    m_service.service.before_answer = nullptr;
    m_service.last<CPMTaskCancelReq>();

    m_user.answer("Ok");
    start({ServiceOfDisks::partition()});
    EXPECT_EQ(m_user.last_message(), QStringLiteral("Removable drives not found"));
}

TEST(NewDiskWithAKeyOfItsUser, WaitsForTheRandomData)
{
    const uint32_t edition = std::exchange(get_product_info().edition, 10);
    {
        CreateDiskWizard disk;
        CreateFlashWizard flash;
        EXPECT_EQ(disk.pageIds().size(), 7);
        EXPECT_EQ(flash.pageIds().size(), 4);
        EXPECT_EQ(disk.page(6)->title(), QStringLiteral("Cryptodisk wizard. Step 7."));
        EXPECT_TRUE(flash.page(2)->isCommitPage());
        EXPECT_FALSE(flash.page(2)->isComplete());
    }
    get_product_info().edition = edition;
}
