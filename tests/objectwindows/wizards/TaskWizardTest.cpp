#include "objectwindows/wizards/TaskWizard.h"

#include "gui/progress/ProgressPage.h"
#include "tests/objectwindows/wizards/AnyObjectManager.h"
#include "tests/windows/WindowUser.h"

#include <QAbstractButton>
#include <QApplication>
#include <QTest>

namespace {

constexpr int patience = 60000; // milliseconds

// Finds something out before its first page can be used.
class Wizard final : public TaskWizard {
public:
    explicit Wizard(ObjectManager& manager) : TaskWizard(manager, QStringLiteral("help"), {}, nullptr)
    {
        setModal(false); // WindowUser takes modal windows for questions
        setWindowTitle(QStringLiteral("Wizard"));
        setPage(0, new QWizardPage);
        setPage(1, &progressPage());
        retranslateUi();
    }

    bool start()
    {
        return startWith([this](QString& error) { return error = QStringLiteral("refused"), refusal; },
                         [this] { return found = true, has_something; });
    }

    ErrorCode refusal = Error::Success;
    bool has_something = true;
    bool found = false;

private:
    QString successText() const override { return {}; }
    void correctAfter(const Failure&) override {}
};

class LookingAround : public testing::Test {
protected:
    static bool asks_for_patience() // and lets nobody use anything else
    {
        const QWidget* window = QApplication::activeModalWidget();
        return window && window->inherits("AddComponentDialog");
    }

    AnyObjectManager m_manager;
    Wizard m_wizard{m_manager};
    WindowUser m_user;
};

}

TEST_F(LookingAround, KeepsThePagesShutUntilTheServiceHasFoundEverything)
{
    for (const bool shown_first : {true, false}) {
        SCOPED_TRACE(shown_first);
        m_wizard.found = false;
        m_manager.answer_progress(TaskProgressInfo::Running);
        m_manager.answer_progress(TaskProgressInfo::Done);
        if (shown_first)
            m_wizard.show();
        EXPECT_TRUE(m_wizard.start());
        if (!shown_first)
            m_wizard.show();
        EXPECT_TRUE(QTest::qWaitFor(asks_for_patience, patience));
        EXPECT_FALSE(m_wizard.found);
        EXPECT_TRUE(QTest::qWaitFor([&] { return m_wizard.found; }, patience));
        EXPECT_FALSE(asks_for_patience());
        EXPECT_TRUE(m_wizard.isVisible());
        m_wizard.close();
        EXPECT_FALSE(m_wizard.isVisible());
    }
    m_wizard.has_something = false;
    m_manager.answer_progress(TaskProgressInfo::Done);
    m_wizard.show();
    EXPECT_TRUE(m_wizard.start());
    EXPECT_TRUE(QTest::qWaitFor([&] { return !m_wizard.isVisible(); }, patience));
}

TEST_F(LookingAround, DoesNotBeginWhileTheServiceIsBusy)
{
    m_wizard.refusal = Error::Busy;
    m_user.answer("Ok");
    EXPECT_FALSE(m_wizard.start());
    EXPECT_EQ(m_user.last_message(), QStringLiteral("refused"));
    m_wizard.refusal = Error::Success;

    QString message;
    const TaskClaim other = m_manager.claimTask(QStringLiteral("somebody is at work"), message);
    m_user.answer("Ok");
    EXPECT_FALSE(m_wizard.start());
    EXPECT_EQ(m_user.last_message(), QStringLiteral("somebody is at work"));
}
