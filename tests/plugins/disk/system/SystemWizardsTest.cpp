#include "common/settings/ProductInfo.h"
#include "common/system/WindowsVersion.h"
#include "plugins/disk/system/DecryptSystemPartitionWizard.h"
#include "plugins/disk/system/EncryptSystemPartitionWizard.h"
#include "tests/plugins/disk/wizards/UserOfWizard.h"
#include "tests/support/OrdinaryUser.h"

#include <QComboBox>
#include <QLineEdit>
#include <QSignalSpy>

namespace {

constexpr uint32_t new_id = 70000;

VolumeInfo windows_partition()
{
    VolumeInfo volume = ServiceOfDisks::partition(L"WINDOWS+10");
    volume.mount_path = L"C:\\";
    volume.system_flags = VolumeInfo::HoldsWindows | VolumeInfo::HoldsBootFiles;
    return volume;
}

class SystemEncryption : public UserOfWizard<EncryptSystemPartitionWizard::Wizard> {
protected:
    void start(const std::vector<VolumeInfo>& volumes = {windows_partition()})
    {
        open();
        m_service.service.answer(CPMSuccessReply());
        m_service.answer_volumes(volumes);
        ASSERT_TRUE(m_wizard.start());
        EXPECT_FALSE(m_wizard.start()) << "it has begun already";
        wait_for_news();
    }
    // Up to the page that begins with it. What was entered before is still there.
    void decide()
    {
        click("Next");
        click("Next");
        if (!can_press("Next"))
            type_password();
        click("Next");
    }
    void encrypt()
    {
        m_user.answer("Yes");
        m_service.service.answer(CPMDiskIdReply(new_id));
        click("Create");
    }
    void report(TaskProgressInfo::State state, ErrorCode error = Error::Success)
    {
        m_service.answer_progress(state, error);
        wait_for_news();
    }
    size_t orders() const { return m_service.service.count(MessageType::DiskCreateReq); }

    QSignalSpy m_complete{&m_wizard, &EncryptSystemPartitionWizard::Wizard::signalComplete};
};

class SystemDecryption : public UserOfWizard<DecryptSystemPartitionWizard::Wizard> {
protected:
    void start()
    {
        ASSERT_TRUE(m_wizard.start(new_id));
        open();
    }
    void decrypt()
    {
        m_service.service.answer(CPMSuccessReply());
        click("Next");
    }
    void report(TaskProgressInfo::State state, ErrorCode error = Error::Success)
    {
        m_service.answer_progress(state, error);
        wait_for_news();
    }

    QSignalSpy m_complete{&m_wizard, &DecryptSystemPartitionWizard::Wizard::signalComplete};
};

}

TEST_F(SystemEncryption, IsLeftToAdministratorsBeforeAnythingIsTyped)
{
    const OrdinaryUser user;
    m_user.answer("Ok");
    EXPECT_FALSE(m_wizard.start());
    EXPECT_TRUE(m_user.last_message().startsWith(QStringLiteral("Only administrators can encrypt")));
}

TEST_F(SystemDecryption, IsLeftToAdministratorsToo)
{
    const OrdinaryUser user;
    m_user.answer("Ok");
    EXPECT_FALSE(m_wizard.start(new_id));
    EXPECT_TRUE(m_user.last_message().startsWith(QStringLiteral("Only administrators can decrypt")));
}

TEST_F(SystemEncryption, BeginsOnlyWhenTheUserKnowsWhatItMeans)
{
    VolumeInfo boot_only = windows_partition();
    boot_only.volume_name = L"\\Device\\BOOT";
    boot_only.system_flags = VolumeInfo::HoldsBootFiles;
    start({ServiceOfDisks::partition(), boot_only, windows_partition()});
    WindowUser::press(Qt::Key_Return);
    EXPECT_TRUE(shows("Step 1."));
    decide();
    EXPECT_TRUE(shows("Step 4."));
    const QList<QLineEdit*> fields = m_wizard.findChildren<QLineEdit*>();
    EXPECT_TRUE(std::any_of(fields.begin(), fields.end(), [](QLineEdit* field) { return field->text() == QLatin1String("5,00 Gbytes"); }));
    for (const char* way : {"Return", "click"}) {
        m_user.answer("No");
        *way == 'R' ? WindowUser::press(Qt::Key_Return) : click("Create");
        EXPECT_TRUE(m_user.last_message().startsWith(QStringLiteral("<b>C:\\ WINDOWS+10 (\\Device\\WINDOWS+10)</b>")));
        EXPECT_TRUE(m_user.last_message().contains(QStringLiteral("whoever forgets the password loses them")));
        EXPECT_EQ(orders(), 0u);
    }

    encrypt();
    const auto request = m_service.last<CPMDiskCreateReq>();
    EXPECT_EQ(request.kind, ObjectFullInfo::SystemPartition);
    EXPECT_EQ(request.device_name, L"\\Device\\WINDOWS+10");
    EXPECT_EQ(request.volume_label, L"WINDOWS+10");
    EXPECT_EQ(request.letter, 'C');
    EXPECT_EQ(request.algorithm_id, 3);
    EXPECT_EQ(request.create_mode, DiskCreation::KeepData);
    EXPECT_EQ(request.password, good_password.toStdWString());
    EXPECT_TRUE(request.certificates.empty());
    EXPECT_EQ(request.key_bytes.length(), 0u);
    m_wizard.close();
    EXPECT_TRUE(m_wizard.isVisible()) << "nobody knows yet how the task stands";

    report(TaskProgressInfo::Done);
    EXPECT_TRUE(shows("Disk encryption procedure has been started."));
    EXPECT_EQ(m_complete.size(), 0);
    m_user.answer("No");
    click("Done");
    EXPECT_TRUE(m_user.last_message().startsWith(QStringLiteral("For start system encryption need to reboot. Do it now?\n\n")));
    EXPECT_TRUE(m_user.last_message().endsWith(QStringLiteral("shutting down is not enough.")));
    EXPECT_EQ(m_complete.size(), 1);
    EXPECT_FALSE(m_wizard.isVisible());
}

TEST_F(SystemEncryption, NeedsAPlainSystemPartition)
{
    VolumeInfo encrypted = windows_partition(), boot_only = windows_partition(), dynamic = windows_partition();
    encrypted.listed = true;
    dynamic.dynamic = 1;
    boot_only.system_flags = VolumeInfo::HoldsBootFiles;
    for (const auto& [volume, message] : {std::pair(encrypted, "System disk already exist."),
                                          {dynamic, "The system partition cannot be encrypted, because it lies on a dynamic disk."},
                                          {boot_only, "The service does not recognize the volume that Windows runs from"}}) {
        m_user.answer("Ok");
        start({ServiceOfDisks::partition(), volume});
        EXPECT_TRUE(m_user.last_message().startsWith(QLatin1String(message))) << qPrintable(m_user.last_message());
        EXPECT_FALSE(m_wizard.isVisible());
    }
}

TEST_F(SystemEncryption, TakesPasswordsThatCanBeTypedBeforeWindowsStarts)
{
    start();
    click("Next");
    click("Next");
    EXPECT_TRUE(shows("every keyboard works as an American one"));
    EXPECT_FALSE(can_press("Next"));
    WindowUser::type(QStringLiteral("Верный7Пароль"));
    const QList<QLineEdit*> fields = m_wizard.currentPage()->findChildren<QLineEdit*>();
    EXPECT_EQ(fields.first()->text(), QStringLiteral("7"));
    fields.first()->clear();
    WindowUser::type(good_password);
    m_user.answer("Ok");
    WindowUser::press(Qt::Key_Return);
    EXPECT_EQ(m_user.last_message(), QStringLiteral("Passwords are not matched"));
    EXPECT_TRUE(shows("Step 3."));
}

TEST_F(SystemEncryption, IsCorrectedOrGivenUpWhenTheServiceRefusesIt)
{
    start();
    decide();
    m_service.service.refuse(Error::AlreadyExists, MessageType::DiskCreateReq);
    m_user.answer("Yes");
    m_user.answer("Ok");
    click("Create");
    EXPECT_TRUE(shows("Step 1."));

    decide();
    encrypt();
    m_user.answer("Ok");
    report(TaskProgressInfo::Failed, Error::NoSpace);
    EXPECT_TRUE(shows("Step 1."));

    decide();
    encrypt();
    m_user.answer("Ok");
    report(TaskProgressInfo::Failed, Error::DriveLetterInUse);
    EXPECT_FALSE(m_wizard.isVisible());

    start();
    decide();
    m_service.service.refuse(Error::AccessDenied, MessageType::DiskCreateReq);
    m_user.answer("Yes");
    m_user.answer("Ok");
    click("Create");
    EXPECT_FALSE(m_wizard.isVisible());
    EXPECT_EQ(m_complete.size(), 0);
}

TEST_F(SystemEncryption, LooksAgainWhenThePartitionIsAnotherOneNow)
{
    start();
    decide();
    VolumeInfo present = windows_partition();
    present.volume_name = L"\\Device\\PRESENT";
    m_service.service.refuse(Error::NotFound, MessageType::DiskCreateReq);
    m_service.service.answer(CPMSuccessReply());
    m_service.answer_volumes({present});
    m_user.answer("Yes");
    m_user.answer("Ok");
    click("Create");
    wait_for_news();
    EXPECT_TRUE(shows("Step 1."));

    decide();
    encrypt();
    EXPECT_EQ(m_service.last<CPMDiskCreateReq>().device_name, L"\\Device\\PRESENT");
}

TEST_F(SystemEncryption, IsCancelledWithTheWizard)
{
    start();
    decide();
    encrypt();
    report(TaskProgressInfo::Running);
    EXPECT_TRUE(shows("Prepare to encrypt system disk."));
    m_service.service.answer(CPMSuccessReply());
    m_wizard.close();
    m_service.last<CPMTaskCancelReq>();
    EXPECT_FALSE(m_wizard.isVisible());
    EXPECT_EQ(m_complete.size(), 0);
}

TEST_F(SystemEncryption, DoesNotBeginAfterTheWizardHasClosed)
{
    start();
    decide();
    m_user.next_window([&](QWidget& question) {
        m_wizard.close(); // as when the service leaves
        WindowUser::click(question, "Yes");
    });
    click("Create");
    EXPECT_EQ(orders(), 0u);
}

TEST(SystemEncryptionAtItsEnd, RestartsTheComputerWhenTheUserWants)
{
    ServiceOfDisks service;
    WindowUser user;
    int restarts = 0;
    EncryptSystemPartitionWizard::Wizard wizard(nullptr, [&] { ++restarts; });
    for (const char* answer : {"No", "Yes"}) {
        user.answer(answer);
        wizard.accept();
    }
    EXPECT_EQ(restarts, 1);
}

TEST(SystemEncryptionInEditions, HasWhatTheyOffer)
{
    ServiceOfDisks service;
    const uint32_t edition = get_product_info().edition;
    const struct {
        uint32_t edition;
        int pages;
        int algorithms;
    } cases[] = {{edition, 5, 2}, {5, 5, 3}, {10, 6, 2}};
    for (const auto& test : cases) {
        get_product_info().edition = test.edition;
        EncryptSystemPartitionWizard::Wizard wizard;
        service.service.answer(CPMSuccessReply());
        service.answer_volumes({windows_partition()});
        wizard.show();
        EXPECT_TRUE(wizard.start());
        const auto& algorithms = *wizard.page(2)->findChild<QComboBox*>();
        EXPECT_TRUE(QTest::qWaitFor([&] { return algorithms.count() == test.algorithms; })) << test.edition;
        EXPECT_EQ(wizard.pageIds().size(), test.pages);
        EXPECT_EQ(wizard.page(6)->title(), QStringLiteral("System disk encryption wizard. Step %1.").arg(test.pages));
    }
    get_product_info().edition = edition;
}

TEST(NewerWindows, KeepTheirSystemPartition)
{
    if (check_windows_8() != Error::Success)
        GTEST_SKIP() << "this one is old enough";
    ServiceOfDisks service;
    WindowUser user;
    user.answer("Ok");
    EncryptSystemPartitionWizard::Wizard wizard;
    EXPECT_FALSE(wizard.start());
    EXPECT_EQ(user.last_message(), QStringLiteral("Sorry, this operation system not supported yet"));
    EXPECT_TRUE(service.service.requests().empty());
}

TEST_F(SystemDecryption, BeginsWithAClick)
{
    start();
    WindowUser::press(Qt::Key_Return); // by which many have opened this window
    EXPECT_EQ(m_service.service.count(MessageType::DiskRemoveReq), 0u);
    decrypt();
    EXPECT_EQ(m_service.last<CPMDiskRemoveReq>().object_id, new_id);
    m_wizard.close();
    EXPECT_TRUE(m_wizard.isVisible()) << "nobody knows yet how the task stands";
    report(TaskProgressInfo::Done);
    EXPECT_TRUE(shows("Disk decryption procedure has been started."));
    click("Done");
    EXPECT_EQ(m_complete.size(), 1);

    start();
    EXPECT_TRUE(shows("Step 1."));
    decrypt();
    report(TaskProgressInfo::Running);
    EXPECT_FALSE(shows("Disk decryption procedure has been started.")) << "that was the last time";
    m_service.service.answer(CPMSuccessReply());
    click("Cancel");
    m_service.last<CPMTaskCancelReq>();
    EXPECT_FALSE(m_wizard.isVisible());
    EXPECT_EQ(m_complete.size(), 1);
}

TEST_F(SystemDecryption, IsTriedAgainOrGivenUpWhenTheServiceRefusesIt)
{
    const struct {
        ErrorCode code;
        bool may_try_again;
    } refusals[] = {{Error::Busy, true}, {Error::AccessDenied, false}, {Error::NotReady, false}},
      failures[] = {{Error::InputOutput, true}, {Error::AccessDenied, false}, {Error::OutOfMemory, false}};
    for (const auto& test : refusals) {
        start();
        m_service.service.refuse(test.code, MessageType::DiskRemoveReq);
        m_user.answer("Ok");
        click("Next");
        EXPECT_EQ(m_wizard.isVisible(), test.may_try_again) << test.code;
    }
    for (const auto& test : failures) {
        start();
        decrypt();
        m_user.answer("Ok");
        report(TaskProgressInfo::Failed, test.code);
        EXPECT_EQ(m_wizard.isVisible(), test.may_try_again) << test.code;
    }
    EXPECT_EQ(m_complete.size(), 0);
}
