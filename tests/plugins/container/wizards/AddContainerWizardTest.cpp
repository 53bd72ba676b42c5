#include "plugins/container/wizards/AddContainerWizard.h"

#include "plugins/container/wizards/ContWizard.h"
#include "plugins/container/wizards/InputPathDialog.h"
#include "plugins/container/wizards/RemoveContainerWizard.h"
#include "protocol/messages/ObjectInfoMessages.h"
#include "tests/plugins/container/wizards/ServiceOfContainers.h"
#include "tests/windows/WindowUser.h"

#include <QAbstractButton>
#include <QLineEdit>
#include <QRadioButton>
#include <QSignalSpy>

namespace {

class ContainerOfAColleague : public testing::Test {
protected:
    void SetUp() override
    {
        m_wizard.setModal(false); // WindowUser takes modal windows for questions
        m_service.answer_letters({"E", "F"});
        ASSERT_TRUE(m_wizard.prepare());
        WindowUser::open(m_wizard);
    }
    void answer_info(uint16_t protection)
    {
        CPMCryptoObjectInfoReply reply;
        reply.info.description = L"From Anna";
        reply.info.data_size = 10 << 20;
        reply.info.protection = protection;
        m_service.service.answer(reply);
    }
    QStringList shown()
    {
        QStringList texts;
        for (const QLineEdit* field : m_wizard.findChildren<QLineEdit*>())
            if (field->isReadOnly())
                texts += field->text();
        return texts;
    }
    size_t asked() const { return m_service.service.count(MessageType::FileContainerInfoReq); }
    QAbstractButton& add() { return *WindowUser::find_button(m_wizard, "Add"); }

    ServiceOfContainers m_service;
    WindowUser m_user;
    AddContainerWizard m_wizard{nullptr};
    QSignalSpy m_added{&m_wizard, &AddContainerWizard::signalContainerAdded};
};

}

TEST_F(ContainerOfAColleague, IsShownAndAdded)
{
    EXPECT_FALSE(add().isEnabled());
    WindowUser::type(QStringLiteral("C:\\in\\letters.ovk"));
    EXPECT_TRUE(add().isEnabled());
    answer_info(CPCryptoObjectInfo::ByPassword | CPCryptoObjectInfo::ByCertificates);
    WindowUser::press(Qt::Key_Tab);
    EXPECT_EQ(shown().join(QLatin1Char('|')).toStdString(), "10,00 Mbytes|unknown (type 0)|password, certificate");
    EXPECT_TRUE(WindowUser::find_button(m_wizard, "Certificates")->isEnabled());
    WindowUser::press(Qt::Key_Tab, Qt::ShiftModifier);
    WindowUser::press(Qt::Key_Tab);
    EXPECT_EQ(asked(), 1u) << "the same path is looked up once";

    m_service.service.refuse(Error::AlreadyExists, MessageType::ContainerAddReq);
    m_user.answer("Ok");
    WindowUser::click(add());
    EXPECT_TRUE(m_wizard.isVisible());
    EXPECT_EQ(m_added.size(), 0);
    m_service.service.answer(CPMContainerIdReply(5));
    WindowUser::click(add());
    EXPECT_FALSE(m_wizard.isVisible());
    EXPECT_EQ(m_added.size(), 1);
    const auto request = m_service.last<CPMContainerAddReq>();
    EXPECT_EQ(request.path, L"C:\\in\\letters.ovk");
    EXPECT_EQ(request.letter, 'E');
    EXPECT_TRUE(request.auto_mount);
    ObjectFullInfo info;
    m_wizard.getContainerInfo(info);
    EXPECT_EQ(info.id, 5u);
    EXPECT_EQ(info.description, QStringLiteral("From Anna"));
}

TEST_F(ContainerOfAColleague, IsLookedAtBeforeAShortcutAddsIt)
{
    WindowUser::type(QStringLiteral("C:\\in\\other.ovk"));
    m_service.service.refuse(Error::PathNotFound, MessageType::FileContainerInfoReq);
    m_user.answer("Ok");
    WindowUser::press(Qt::Key_Return);
    EXPECT_EQ(asked(), 1u);
    EXPECT_FALSE(add().isEnabled());
    WindowUser::type(QStringLiteral("C:\\in\\letters.ovk"));
    EXPECT_TRUE(add().isEnabled());
    answer_info(CPCryptoObjectInfo::ByPassword);
    m_service.service.answer(CPMContainerIdReply(5));
    add().click();
    EXPECT_EQ(m_added.size(), 1);
}

TEST_F(ContainerOfAColleague, IsForgottenWithoutAQuestionWhenItsUserCancels)
{
    WindowUser::type(QStringLiteral("C:\\in\\wrong"));
    WindowUser::click(m_wizard, "Cancel");
    EXPECT_FALSE(m_wizard.isVisible());
    EXPECT_EQ(asked(), 0u);
    EXPECT_EQ(m_added.size(), 0);
}

TEST_F(ContainerOfAColleague, LeavesItToTheMainWindowToTellThatTheServiceHasLeft)
{
    WindowUser::type(QStringLiteral("C:\\in\\letters.ovk"));
    m_service.service.connected = false;
    m_service.service.fail(Error::InputOutput, MessageType::FileContainerInfoReq);
    WindowUser::press(Qt::Key_Tab);

    m_service.service.fail(Error::InputOutput, MessageType::MountPointsReq);
    EXPECT_FALSE(ContWizard(nullptr).start());
    m_service.answer_letters({"E"});
    m_service.service.fail(Error::InputOutput, MessageType::ListEncAlgReq);
    EXPECT_FALSE(ContWizard(nullptr).start());
    m_service.service.fail(Error::InputOutput, MessageType::ListRemoveAlgReq);
    EXPECT_FALSE(RemoveContainerWizard(nullptr).setObject(9, ObjectFullInfo::Closed, {}, 31));
}

TEST(MovedContainer, NeedsAPath)
{
    InputPathDialog dialog(QStringLiteral("C:\\old.ovk"), nullptr);
    dialog.setModal(false);
    WindowUser::open(dialog);
    QAbstractButton& apply = *WindowUser::find_button(dialog, "Apply");
    EXPECT_TRUE(apply.isEnabled());
    dialog.findChild<QLineEdit*>()->clear();
    EXPECT_FALSE(apply.isEnabled());
    WindowUser::type(QStringLiteral("D:\\new.ovk"));
    WindowUser::press(Qt::Key_Return);
    EXPECT_EQ(dialog.result(), QDialog::Accepted);
    EXPECT_EQ(dialog.path(), QStringLiteral("D:\\new.ovk"));
}

TEST(ContainerToRemove, GoesInTheWayThatItsUserChooses)
{
    const struct {
        int method; // by its place in the window
        CPType request;
    } cases[] = {{0, MessageType::ContainerRemoveFromListReq},
                 {1, MessageType::ContainerRemoveFromDiskReq},
                 {2, MessageType::ContainerRemoveAndDestroyReq}};
    for (const auto& test : cases) {
        ServiceOfContainers service;
        WindowUser user;
        RemoveContainerWizard wizard(nullptr);
        wizard.setModal(false);
        service.answer_algorithms({{3, L"DoD"}});
        ASSERT_TRUE(wizard.setObject(9, ObjectFullInfo::Closed, QStringLiteral("C:\\letters.ovk"), 31));
        WindowUser::open(wizard);
        WindowUser::click(*wizard.findChildren<QRadioButton*>()[test.method]);
        if (test.method != 0)
            user.answer("Yes");
        service.service.refuse(Error::NotFound, test.request); // it is gone already, which is as good
        WindowUser::click(wizard, "Remove");
        EXPECT_EQ(service.service.count(test.request), 1u);
        if (test.method != 0)
            WindowUser::click(wizard, "Done");
        EXPECT_EQ(wizard.result(), QDialog::Accepted);
    }
}
