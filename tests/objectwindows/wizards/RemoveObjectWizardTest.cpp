#include "client/objects/ObjectFullInfo.h"
#include "objectwindows/wizards/RemoveObjectWizard.h"
#include "tests/objectwindows/wizards/AnyObjectManager.h"
#include "tests/windows/Pictures.h"
#include "tests/windows/WindowUser.h"

#include <QAbstractButton>
#include <QComboBox>
#include <QLabel>
#include <QSignalSpy>
#include <QTest>

namespace {

constexpr int patience = 60000; // milliseconds
const QString path = QStringLiteral("D:\\letters & <b>drafts\\2026\\old.ovk");

class Wizard final : public RemoveObjectWizard {
public:
    explicit Wizard(ObjectManager& manager) : RemoveObjectWizard(manager, QStringLiteral("remove"), {}, nullptr)
    {
        setModal(false); // WindowUser takes modal windows for questions
        setTexts({QStringLiteral("Remove object"), QStringLiteral("Step 1."), QStringLiteral("Step 2."),
                  QStringLiteral("<b>Object</b>"), QStringLiteral("<b>From list.</b><br>It can be added again."),
                  QStringLiteral("<b>Remove.</b><br>Its key goes."), QStringLiteral("<b>Destroy.</b><br>Everything goes."),
                  QStringLiteral("Removing."), QStringLiteral("<b>Removed</b>")});
    }

    ErrorCode answer = Error::Success; // of the service to the removal
    std::function<void()> meanwhile = [] {}; // what happens while it is asked
    std::vector<std::pair<int, int>> removals; // method and algorithm

private:
    ErrorCode removeObject(uint32_t id, QString& error) override
    {
        EXPECT_EQ(id, 7u);
        removals.emplace_back(getRemoveMethod(), getDestroyAlgorithm());
        error = QStringLiteral("refused");
        meanwhile();
        return answer;
    }
};

class RemovingAnObject : public testing::Test {
protected:
    void SetUp() override
    {
        m_manager.answer_algorithms({{4, L"Quick"}, {9, L"Thorough"}});
        ASSERT_TRUE(m_wizard.setObject(7, ObjectFullInfo::Closed, path, 31));
        WindowUser::open(m_wizard);
    }

    void choose(const char* method)
    {
        for (QLabel* label : m_wizard.findChildren<QLabel*>())
            if (label->text().contains(QLatin1String(method)))
                return WindowUser::click(*label);
        ADD_FAILURE() << method << " is not offered";
    }
    void start(const char* method)
    {
        choose(method);
        m_user.answer("Yes");
        WindowUser::click(m_wizard, "Remove");
    }
    bool shows(const char* button) { return WindowUser::find_button(m_wizard, button) != nullptr; }
    size_t polls() const { return m_manager.service.count(MessageType::TaskProgressReq); }
    bool polled(size_t count)
    {
        return QTest::qWaitFor([&] { return polls() >= count; }, patience);
    }
    bool is_closed() { return QTest::qWaitFor([&] { return !m_wizard.isVisible(); }, patience); }

    AnyObjectManager m_manager;
    Wizard m_wizard{m_manager};
    WindowUser m_user;
};

}

TEST_F(RemovingAnObject, FromTheListNeedsNoQuestionAndNoProgress)
{
    WindowUser::click(m_wizard, "Remove");
    EXPECT_FALSE(m_wizard.isVisible());
    EXPECT_EQ(m_wizard.result(), QDialog::Accepted);
    EXPECT_EQ(m_wizard.removals, (std::vector<std::pair<int, int>>{{0, 4}}));
}

TEST_F(RemovingAnObject, SendsNothingWhenTheUserThinksBetterOfIt)
{
    choose("Destroy.");
    m_user.answer("No");
    WindowUser::click(m_wizard, "Remove");
    EXPECT_TRUE(m_user.last_message().contains(path.toHtmlEscaped())) << "the path is no markup";
    EXPECT_TRUE(m_wizard.removals.empty());
    EXPECT_TRUE(shows("Remove"));
}

TEST_F(RemovingAnObject, ShowsTheProgressUntilItIsDone)
{
    auto& algorithms = *m_wizard.findChild<QComboBox*>();
    EXPECT_FALSE(algorithms.isEnabled());
    choose("Destroy.");
    EXPECT_TRUE(algorithms.isEnabled());
    algorithms.setCurrentIndex(1);
    for (const auto state : {TaskProgressInfo::NotStarted, TaskProgressInfo::Running, TaskProgressInfo::Done})
        m_manager.answer_progress(state);
    start("Destroy.");
    EXPECT_EQ(m_wizard.removals, (std::vector<std::pair<int, int>>{{2, 9}}));
    EXPECT_FALSE(shows("Remove"));
    EXPECT_FALSE(WindowUser::find_button(m_wizard, "Done")->isEnabled());
    ASSERT_TRUE(polled(3));
    EXPECT_FALSE(WindowUser::find_button(m_wizard, "Cancel")->isEnabled());
    WindowUser::press(Qt::Key_Return);
    EXPECT_FALSE(m_wizard.isVisible());
    EXPECT_EQ(m_wizard.result(), QDialog::Accepted);
}

TEST_F(RemovingAnObject, CountsAsDoneHoweverItsWindowIsClosedInTheEnd)
{
    const QSignalSpy done(&m_wizard, &QDialog::accepted); // otherwise the object stays in the list
    const std::function<void()> ways[] = {[] { WindowUser::press(Qt::Key_Escape); }, [&] { m_wizard.close(); }};
    for (const auto& close : ways) {
        const int before = done.size();
        m_wizard.restart();
        WindowUser::open(m_wizard);
        m_manager.answer_progress(TaskProgressInfo::Done);
        start("Destroy.");
        ASSERT_TRUE(QTest::qWaitFor([&] { return WindowUser::find_button(m_wizard, "Done")->isEnabled(); }, patience));
        close();
        EXPECT_FALSE(m_wizard.isVisible());
        EXPECT_EQ(done.size(), before + 1);
    }
}

TEST_F(RemovingAnObject, ThatTheServiceNoLongerKnowsIsASuccess)
{
    m_wizard.answer = Error::NotFound;
    start("Remove.");
    WindowUser::click(m_wizard, "Done");
    EXPECT_EQ(m_wizard.result(), QDialog::Accepted);
    EXPECT_EQ(polls(), 0u) << "there is no task to ask about";
}

TEST_F(RemovingAnObject, CanBeTriedAgainAfterAFailure)
{
    m_wizard.answer = Error::Busy;
    choose("Remove.");
    m_user.answer("Yes");
    m_user.answer("Ok");
    WindowUser::click(m_wizard, "Remove");
    EXPECT_EQ(m_user.last_message(), QStringLiteral("refused"));
    EXPECT_FALSE(shows("Done"));

    m_wizard.answer = Error::Success;
    m_manager.answer_progress(TaskProgressInfo::Failed, 23);
    start("Remove.");
    m_user.answer("Ok");
    ASSERT_TRUE(QTest::qWaitFor([&] { return shows("Remove"); }, patience));
    EXPECT_EQ(m_user.last_message(), QStringLiteral("task failed: 23"));

    m_manager.answer_progress(TaskProgressInfo::Failed, 23);
    start("Destroy.");
    m_user.answer("Ok");
    ASSERT_TRUE(QTest::qWaitFor([&] { return shows("Remove"); }, patience));
    EXPECT_EQ(m_user.last_message(), QStringLiteral("task failed: 23\n\nSome of the data may be destroyed already."));

    constexpr uint64_t not_begun = 0;
    m_manager.answer_progress(TaskProgressInfo::Failed, 23, not_begun);
    start("Destroy.");
    m_user.answer("Ok");
    ASSERT_TRUE(QTest::qWaitFor([&] { return shows("Remove"); }, patience));
    EXPECT_EQ(m_user.last_message(), QStringLiteral("task failed: 23"));

    start("Remove.");
    m_wizard.close();
    EXPECT_TRUE(m_wizard.isVisible()) << "nobody knows yet how the second removal stands";
    m_manager.answer_progress(TaskProgressInfo::Cancelled);
    EXPECT_TRUE(is_closed());
    EXPECT_EQ(m_wizard.result(), QDialog::Rejected);
}

// Each way of closing while the service removes.
class ClosingWhileRemoving : public RemovingAnObject, public testing::WithParamInterface<std::function<void(QWidget&)>> {};

TEST_P(ClosingWhileRemoving, CancelsOnce)
{
    m_manager.answer_progress(TaskProgressInfo::Running);
    start("Destroy.");
    GetParam()(m_wizard);
    EXPECT_TRUE(m_wizard.isVisible()) << "too early";
    ASSERT_TRUE(polled(1));
    m_manager.service.refuse(Error::Failure, MessageType::TaskCancelReq);
    m_user.answer("Ok");
    GetParam()(m_wizard);
    EXPECT_TRUE(is_closed());
    EXPECT_EQ(m_manager.service.count(MessageType::TaskCancelReq), 1u);
    EXPECT_EQ(polls(), 1u);
    EXPECT_EQ(m_wizard.result(), QDialog::Rejected);
}

INSTANTIATE_TEST_SUITE_P(Ways, ClosingWhileRemoving, testing::Values([](QWidget&) { WindowUser::press(Qt::Key_Escape); },
                                                                     [](QWidget& window) { window.close(); },
                                                                     [](QWidget& window) { WindowUser::click(window, "Cancel"); }));

TEST_F(RemovingAnObject, EndsWithAMessageWhenTheServiceIsGone)
{
    m_manager.service.fail(Error::InputOutput, MessageType::TaskProgressReq);
    start("Remove.");
    m_user.answer("Ok");
    EXPECT_TRUE(is_closed());
    EXPECT_EQ(polls(), 1u);
}

TEST_F(RemovingAnObject, EndsQuietlyWhenTheMainWindowClosesItOverALostConnection)
{
    m_wizard.answer = Error::InputOutput;
    m_wizard.meanwhile = [&] {
        m_manager.service.connected = false;
        m_wizard.close();
    };
    start("Destroy.");
    EXPECT_FALSE(m_wizard.isVisible());
}

TEST_F(RemovingAnObject, WithoutItsStorageIsOnlyPossibleFromTheList)
{
    m_wizard.close();
    m_manager.answer_algorithms({});
    ASSERT_TRUE(m_wizard.setObject(7, ObjectFullInfo::Unavailable, path, 31));
    WindowUser::open(m_wizard);
    for (const char* method : {"Remove.", "Destroy."}) {
        for (QLabel* label : m_wizard.findChildren<QLabel*>())
            EXPECT_FALSE(label->isEnabled() && label->text().contains(QLatin1String(method)));
    }
    WindowUser::click(m_wizard, "Remove");
    EXPECT_EQ(m_wizard.removals.at(0).first, 0);
}

TEST_F(RemovingAnObject, OffersHelp)
{
    QSignalSpy help(&m_wizard, &RemoveObjectWizard::signalHelpRequested);
    WindowUser::press(Qt::Key_F1);
    WindowUser::click(m_wizard, "Help");
    ASSERT_EQ(help.size(), 2);
    EXPECT_EQ(help.at(0).at(0), QStringLiteral("remove"));
}

TEST(RemoveObjectWizard, IsNotShownWithoutItsAlgorithms)
{
    AnyObjectManager manager;
    Wizard wizard(manager);
    WindowUser user;
    manager.service.refuse(Error::NotFound, MessageType::ListRemoveAlgReq);
    user.answer("Ok");
    EXPECT_FALSE(wizard.setObject(7, ObjectFullInfo::Closed, path, 31));
}

TEST(Pictures, RemovingAnObject)
{
    static AnyObjectManager manager;
    show_in_every_language([] {
        auto* wizard = new Wizard(manager);
        manager.answer_algorithms({{1, L"DoD 5220.22-M"}});
        wizard->setObject(7, ObjectFullInfo::Closed, QStringLiteral("C:/Users/Jörg Müller/Documents/Geschäftsberichte/") + path, 31);
        return wizard;
    });
}
