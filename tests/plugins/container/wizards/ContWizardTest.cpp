#include "plugins/container/wizards/ContWizard.h"

#include "common/paths/Folders.h"
#include "common/settings/ProductInfo.h"
#include "gui/passwords/PwdWidget.h"
#include "gui/random/RandomPage.h"
#include "plugins/container/wizards/ContWizardParamsPage.h"
#include "tests/plugins/container/wizards/ServiceOfContainers.h"
#include "tests/support/MadeCertificates.h"
#include "tests/windows/HiddenPassword.h"
#include "tests/windows/WindowUser.h"

#include <QAbstractButton>
#include <QApplication>
#include <QComboBox>
#include <QLabel>
#include <QLineEdit>
#include <QProgressBar>
#include <QRadioButton>
#include <QSignalSpy>
#include <QTest>

namespace {

const QString good_password = QStringLiteral("Correct7Horse");
constexpr uint32_t new_id = 77;

class NewContainer : public testing::Test {
protected:
    void SetUp() override { start(); }
    void start()
    {
        m_wizard.setModal(false); // WindowUser takes modal windows for questions
        m_service.answer_letters({"E", "F"});
        m_service.answer_algorithms({{1, L"AES"}, {2, L"GOST"}});
        ASSERT_TRUE(m_wizard.start());
        WindowUser::open(m_wizard);
    }
    void say_where(const QString& path = QStringLiteral("C:\\data\\letters"))
    {
        WindowUser::type(path);
        WindowUser::press(Qt::Key_Return);
    }
    void protect_by_password()
    {
        WindowUser::click(m_wizard, "Password protection");
        WindowUser::type(good_password);
        WindowUser::press(Qt::Key_Tab);
        WindowUser::type(good_password);
    }
    void order()
    {
        say_where();
        protect_by_password();
        m_service.service.answer(CPMContainerIdReply(new_id));
        WindowUser::click(m_wizard, "Create");
    }
    bool shows(const char* text)
    {
        for (const QLabel* label : m_wizard.findChildren<QLabel*>())
            if (label->isVisible() && label->text() == QLatin1String(text))
                return true;
        return false;
    }
    bool can_press(const char* caption)
    {
        const QAbstractButton* button = WindowUser::find_button(m_wizard, caption);
        return button && button->isEnabled();
    }
    size_t asked() const { return m_service.service.count(MessageType::TaskProgressReq); }
    // The service tells of its task once a second.
    void wait_for_news()
    {
        const size_t before = asked();
        EXPECT_TRUE(QTest::qWaitFor([&] { return asked() > before; }));
        QCoreApplication::processEvents();
    }

    ServiceOfContainers m_service;
    WindowUser m_user;
    ContWizard m_wizard{nullptr};
    QSignalSpy m_created{&m_wizard, &ContWizard::signalContainerCreated};
};

}

TEST_F(NewContainer, IsMadeAsItsUserSays)
{
    EXPECT_FALSE(can_press("Next"));
    order();
    const auto request = m_service.last<CPMContainerCreateReq>();
    EXPECT_EQ(request.path, L"C:\\data\\letters.ovk");
    EXPECT_EQ(request.data_size, 10u << 20);
    EXPECT_EQ(request.letter, 'E');
    EXPECT_EQ(request.algorithm_id, 1);
    EXPECT_TRUE(request.auto_mount);
    EXPECT_TRUE(request.certificates.empty());
    EXPECT_EQ(request.key_bytes.length(), 0u);

    EXPECT_TRUE(shows("Cryptocontainer wizard. Step 3."));
    EXPECT_FALSE(can_press("Cancel"));
    EXPECT_FALSE(can_press("Back"));
    m_wizard.close();
    EXPECT_TRUE(m_wizard.isVisible()) << "nobody knows yet what the service does";
    m_service.answer_progress(TaskProgressInfo::Running);
    wait_for_news();
    EXPECT_EQ(m_wizard.findChildren<QProgressBar*>().last()->value(), 40);
    EXPECT_TRUE(can_press("Cancel"));
    m_service.answer_progress(TaskProgressInfo::Done);
    wait_for_news();
    EXPECT_TRUE(shows("<b>Cryptocontainer created successfully</b>"));
    EXPECT_FALSE(can_press("Cancel"));
    EXPECT_EQ(m_created.size(), 0);
    WindowUser::press(Qt::Key_Return);
    EXPECT_FALSE(m_wizard.isVisible());
    EXPECT_EQ(m_wizard.result(), QDialog::Accepted);
    EXPECT_EQ(m_created.size(), 1);

    CreateContainerInfo info;
    uint32_t id = 0;
    m_wizard.takeCreateInfo(info, id);
    EXPECT_EQ(id, new_id);
    EXPECT_EQ(info.password, good_password);
    EXPECT_EQ(info.path, QStringLiteral("C:\\data\\letters.ovk"));
    m_wizard.takeCreateInfo(info, id);
    EXPECT_TRUE(info.password.isEmpty());
}

TEST_F(NewContainer, CountsAsMadeWhenItsWindowIsClosedInTheEnd)
{
    order();
    m_service.answer_progress(TaskProgressInfo::Done);
    wait_for_news();
    m_wizard.close();
    EXPECT_EQ(m_created.size(), 1);
    EXPECT_EQ(m_wizard.result(), QDialog::Accepted);
    start();
    EXPECT_TRUE(shows("Cryptocontainer wizard. Step 1.")) << "the next one";
    EXPECT_TRUE(can_press("Cancel"));
}

TEST_F(NewContainer, IsNotMadeWithoutACompleteProtection)
{
    say_where();
    EXPECT_FALSE(can_press("Create"));
    WindowUser::press(Qt::Key_Escape);
    EXPECT_TRUE(m_wizard.isVisible());
    WindowUser::click(m_wizard, "Password protection");
    WindowUser::press(Qt::Key_Return);
    WindowUser::type(good_password);
    m_user.answer("Ok");
    WindowUser::press(Qt::Key_Enter);
    EXPECT_EQ(m_user.last_message(), QStringLiteral("Passwords are not matched"));
    WindowUser::type(good_password); // at once
    EXPECT_TRUE(m_wizard.findChild<PwdWidget*>()->isConfirmed());

    PersonalStore store;
    store.add(imported_cert(L"alpha"));
    WindowUser::click(m_wizard, "Cancel");
    EXPECT_FALSE(m_wizard.isVisible());
    EXPECT_EQ(m_service.service.count(MessageType::ContainerCreateReq), 0u);
    start();
    say_where();
    WindowUser::click(m_wizard, "Certificates protection");
    store.clear();
    m_user.answer("Ok");
    WindowUser::click(m_wizard, "Create");
    EXPECT_EQ(m_user.last_message(), QStringLiteral("Certificate issuer to 'Alpha' not found"));
}

TEST_F(NewContainer, IsNotMadeWithoutASize)
{
    m_wizard.findChild<ContWizardParamsPage*>()->findChildren<QComboBox*>().first()->setEditText(QStringLiteral("0"));
    say_where();
    protect_by_password();
    m_user.answer("Ok");
    WindowUser::click(m_wizard, "Create");
    EXPECT_EQ(m_user.last_message(), QStringLiteral("Wrong container size"));
    EXPECT_TRUE(shows("Cryptocontainer wizard. Step 1."));
}

TEST_F(NewContainer, IsCorrectedWhereTheServiceRefusesIt)
{
    order();
    const struct {
        ErrorCode code;
        bool at_file, at_size;
    } cases[] = {
        {Error::PathNotFound, true, false}, {Error::AlreadyExists, true, false}, {Error::NoSpace, false, true},
        {Error::DriveLetterInUse, true, false}};
    for (const auto& test : cases) {
        m_service.answer_progress(TaskProgressInfo::Failed, test.code);
        if (test.code == Error::DriveLetterInUse)
            m_service.answer_letters({"G"});
        m_user.answer("Ok");
        wait_for_news();
        ASSERT_TRUE(QTest::qWaitFor([] { return qobject_cast<QLineEdit*>(QApplication::focusWidget()) != nullptr
                                                || qobject_cast<QComboBox*>(QApplication::focusWidget()) != nullptr; }));
        const auto* page = m_wizard.findChild<ContWizardParamsPage*>();
        EXPECT_EQ(page->findChildren<QLineEdit*>().first()->hasFocus(), test.at_file) << test.code;
        EXPECT_EQ(page->findChildren<QComboBox*>().first()->hasFocus()
                      || page->findChildren<QComboBox*>().first()->lineEdit()->hasFocus(), test.at_size) << test.code;
        if (test.at_file) {
            EXPECT_TRUE(page->findChildren<QLineEdit*>().first()->hasSelectedText()) << "the next name would be appended";
        }
        // Nothing that was typed is lost.
        WindowUser::click(m_wizard, "Next");
        m_service.service.answer(CPMContainerIdReply(new_id));
        WindowUser::click(m_wizard, "Create");
    }
    EXPECT_EQ(m_service.last<CPMContainerCreateReq>().letter, 'G');
}

TEST_F(NewContainer, CanBeCancelledWhileItIsMade)
{
    order();
    m_service.answer_progress(TaskProgressInfo::Running);
    wait_for_news();
    m_service.service.answer(CPMSuccessReply());
    WindowUser::click(m_wizard, "Cancel");
    EXPECT_FALSE(m_wizard.isVisible());
    EXPECT_EQ(m_wizard.result(), QDialog::Rejected);
    EXPECT_EQ(m_created.size(), 0);
    m_service.last<CPMTaskCancelReq>();
    const size_t before = asked();
    QTest::qWait(1100);
    EXPECT_EQ(asked(), before);
}

TEST_F(NewContainer, NeedsAnAllowedUser)
{
    QSignalSpy not_permitted(&m_wizard, &ContWizard::signalNotPermitted);
    for (const ErrorCode code : {Error::AlreadyExists, Error::AccessDenied}) {
        m_service.service.refuse(code, MessageType::ContainerCreateReq);
        m_user.answer("Ok");
        say_where();
        protect_by_password();
        WindowUser::press(Qt::Key_Return);
        EXPECT_EQ(m_wizard.isVisible(), code != Error::AccessDenied);
        if (m_wizard.isVisible()) {
            EXPECT_TRUE(shows("Cryptocontainer wizard. Step 1."));
            WindowUser::type(QStringLiteral("C:\\other"));
            EXPECT_EQ(m_wizard.findChild<ContWizardParamsPage*>()->findChildren<QLineEdit*>().first()->text().toStdString(),
                      "C:\\other");
            WindowUser::click(m_wizard, "Cancel");
            start();
        }
    }
    EXPECT_EQ(not_permitted.size(), 1);
}

TEST_F(NewContainer, EndsWithItsService)
{
    order();
    m_service.service.fail(Error::NotConnected, MessageType::TaskProgressReq);
    m_user.answer("Ok");
    wait_for_news();
    EXPECT_EQ(m_user.last_message(), QStringLiteral("Network connection is not establish."));
    EXPECT_FALSE(m_wizard.isVisible());
}

TEST_F(NewContainer, SaysWhereItsFileLies)
{
    auto* page = m_wizard.findChild<ContWizardParamsPage*>();
    auto* file = page->findChildren<QLineEdit*>().first();
    std::wstring documents;
    ASSERT_EQ(folder_path(FolderKind::Documents, documents), 0);
    const QString own = QString::fromStdWString(documents);
    for (const auto& [typed, path] : {std::pair(QStringLiteral("C:\\x\\y.ovk"), QStringLiteral("C:\\x\\y.ovk")),
                                      {QStringLiteral("C:/x/y"), QStringLiteral("C:\\x\\y.ovk")},
                                      {QStringLiteral("C:\\x\\y.OVK"), QStringLiteral("C:\\x\\y.OVK.ovk")},
                                      {QStringLiteral("\\\\server\\share\\y"), QStringLiteral("\\\\server\\share\\y.ovk")},
                                      {QStringLiteral("data"), own + QStringLiteral("\\data.ovk")}}) {
        file->setText(typed);
        EXPECT_TRUE(page->validatePage());
        EXPECT_EQ(page->getFilePath().toStdString(), path.toStdString());
        EXPECT_EQ(file->text(), typed);
    }
    file->setText(QStringLiteral("C:\\x\\"));
    m_user.answer("Ok");
    EXPECT_FALSE(page->validatePage());
    EXPECT_TRUE(m_user.last_message().startsWith(QStringLiteral("This is only a folder.")));

    file->setText(QStringLiteral("data"));
    qApp->setProperty("ApplicationSpec", 2);
    m_user.answer("Ok");
    EXPECT_FALSE(page->validatePage());
    qApp->setProperty("ApplicationSpec", {});
    EXPECT_EQ(m_user.last_message(), QStringLiteral("Path to cryptocontainer file is not absolute."));
}

TEST_F(NewContainer, IsCalledLikeTheFileThatWasChosenForIt)
{
    QCoreApplication::setAttribute(Qt::AA_DontUseNativeDialogs);
    m_user.next_window([](QWidget& dialog) {
        EXPECT_EQ(dialog.findChild<QComboBox*>(QStringLiteral("fileTypeCombo"))->currentText().toStdString(),
                  "Cryptocontainers (*.ovk)");
        WindowUser::type(QStringLiteral("C:\\data (1).ovk"));
        WindowUser::click(dialog, "Save");
    });
    WindowUser::click(m_wizard, "...");
    QCoreApplication::setAttribute(Qt::AA_DontUseNativeDialogs, false);
    WindowUser::press(Qt::Key_Tab); // out of the description
    WindowUser::press(Qt::Key_Return);
    EXPECT_TRUE(shows("Cryptocontainer wizard. Step 2.")) << "the program's own label is wrong";
    const auto* page = m_wizard.findChild<ContWizardParamsPage*>();
    EXPECT_EQ(page->getFilePath().toStdString(), "C:\\data (1).ovk");
    EXPECT_EQ(page->getLabel().toStdString(), "data 1");
}

TEST_F(NewContainer, HasASizeInWholeUnits)
{
    auto* page = m_wizard.findChild<ContWizardParamsPage*>();
    auto* size = page->findChildren<QComboBox*>().first();
    EXPECT_EQ(page->getSize(), 10u << 20);
    size->setFocus();
    size->lineEdit()->selectAll();
    WindowUser::type(QStringLiteral("2-.5x"));
    EXPECT_EQ(page->getSize(), 25u << 20);
    WindowUser::click(m_wizard, "Gb");
    EXPECT_EQ(page->getSize(), uint64_t(25) << 30);
    size->setEditText(QStringLiteral("-5"));
    EXPECT_EQ(page->getSize(), 0u);
}

TEST(NewContainerWithAKeyOfItsUser, WaitsForTheRandomData)
{
    const uint32_t edition = std::exchange(get_product_info().edition, 10);
    ServiceOfContainers service;
    WindowUser user;
    {
        ContWizard wizard(nullptr);
        wizard.setModal(false);
        service.answer_letters({"E"});
        service.answer_algorithms({{1, L"AES"}});
        ASSERT_TRUE(wizard.start());
        WindowUser::open(wizard);
        WindowUser::type(QStringLiteral("data"));
        WindowUser::press(Qt::Key_Return);
        WindowUser::click(wizard, "Password protection");
        WindowUser::type(good_password);
        WindowUser::press(Qt::Key_Tab);
        WindowUser::type(good_password);
        WindowUser::press(Qt::Key_Return);
        EXPECT_EQ(service.service.count(MessageType::ContainerCreateReq), 0u) << "nothing is made yet";
        EXPECT_FALSE(WindowUser::find_button(wizard, "Create")->isEnabled());

        for (int i = 0; i < 600; ++i)
            WindowUser::press(Qt::Key(Qt::Key_A + i % 26));
        service.service.answer(CPMContainerIdReply(new_id));
        WindowUser::click(wizard, "Create");
        const KeyMaterial key = service.last<CPMContainerCreateReq>().key_bytes;
        EXPECT_EQ(key.length(), KeyMaterial::MaxLength);
        service.answer_progress(TaskProgressInfo::Done);
        EXPECT_TRUE(QTest::qWaitFor([&] { return WindowUser::find_button(wizard, "Done")->isEnabled(); }));
        WindowUser::click(wizard, "Done");
        KeyMaterial left;
        wizard.findChild<RandomPage*>()->getRandomData(left);
        ASSERT_EQ(left.length(), key.length());
        EXPECT_NE(memcmp(left.data(), key.data(), key.length()), 0) << "the key stays in memory";
    }
    get_product_info().edition = edition;
}

TEST_F(NewContainer, LeavesNoPasswordBehind)
{
    const HiddenPassword secret("Xq7#Lantern-Fjord");
    say_where();
    WindowUser::click(m_wizard, "Password protection");
    WindowUser::type(secret.text());
    WindowUser::press(Qt::Key_Tab);
    WindowUser::type(secret.text());
    WindowUser::click(m_wizard, "Cancel");
    EXPECT_FALSE(secret.is_in_memory());
}

TEST_F(NewContainer, HasAWindowThatKeepsItsSize)
{
    const QSize size = m_wizard.size();
    say_where();
    WindowUser::click(m_wizard, "Cancel");
    start();
    EXPECT_EQ(m_wizard.size(), size);
}
