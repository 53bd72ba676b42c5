#include "gui/passwords/WipeString.h"
#include "plugins/disk/wizards/CreateDiskWizardLabel.h"
#include "plugins/disk/wizards/CreateDiskWizardProtect.h"
#include "objectwindows/wizards/VolumeFields.h"
#include "picker/tabs/ServerCertSelectWidget.h"
#include "tests/objectwindows/wizards/AnyObjectManager.h"
#include "tests/support/MadeCertificates.h"
#include "tests/windows/WindowUser.h"

#include <QAbstractButton>
#include <QApplication>
#include <QComboBox>
#include <QLineEdit>
#include <QSignalSpy>
#include <QTest>
#include <QTextEdit>
#include <QWizard>

namespace {

const QString good_password = QStringLiteral("Correct7Horse");

class DiskPages : public testing::Test {
protected:
    DiskPages()
    {
        m_wizard.setPage(0, m_label);
        m_wizard.setPage(1, m_protection);
        m_wizard.setPage(2, new QWizardPage);
    }

    void open(QWizardPage* page)
    {
        WindowUser::open(m_wizard);
        while (m_wizard.currentPage() != page)
            m_wizard.next();
    }
    QStringList letters()
    {
        QStringList texts;
        const auto& box = *m_label->findChild<QComboBox*>();
        for (int index = 0; index < box.count(); ++index)
            texts += (index == box.currentIndex() ? QStringLiteral("*") : QString()) + box.itemText(index);
        return texts;
    }
    bool may_go_on() { return m_wizard.button(QWizard::NextButton)->isEnabled(); }

    AnyObjectManager m_manager;
    WindowUser m_user;
    QWizard m_wizard;
    CreateDiskWizardLabel* m_label = new CreateDiskWizardLabel(m_manager);
    CreateDiskWizardProtect* m_protection = new CreateDiskWizardProtect(m_manager);
};

}

TEST_F(DiskPages, TakeLabelsThatWindowsTakes)
{
    open(m_label);
    for (const char* right : {"", "My disk-1_", "Архив"}) {
        m_label->findChild<QLineEdit*>()->setText(QString::fromUtf8(right));
        EXPECT_TRUE(m_label->checkLabel()) << right;
    }
    for (const QChar symbol : wrongLabelSymbols) {
        m_label->findChild<QLineEdit*>()->setText(QStringLiteral("a") + symbol);
        m_user.answer("Ok");
        EXPECT_FALSE(m_label->checkLabel()) << symbol.toLatin1();
    }
    EXPECT_EQ(m_user.last_message(), QStringLiteral("Disk label contains wrong symbols:\n*?/|\\.,;:+=<>[]()&^\""));
    ASSERT_TRUE(QTest::qWaitFor([&] { return m_label->findChild<QLineEdit*>()->hasFocus(); }));
    WindowUser::type(QStringLiteral("better than that"));
    EXPECT_EQ(m_label->getLabel(), QStringLiteral("better tha"));
}

TEST_F(DiskPages, CutLongDescriptions)
{
    auto& description = *m_label->findChild<QTextEdit*>();
    const QString longest(max_description_length, QLatin1Char('x'));
    description.setPlainText(longest);
    EXPECT_EQ(description.textCursor().position(), 0);
    description.insertPlainText(QStringLiteral("more and more"));
    EXPECT_EQ(m_label->getDescription().size(), max_description_length);
    EXPECT_TRUE(m_label->getDescription().startsWith(QStringLiteral("more and morex")));
    EXPECT_TRUE(description.textCursor().atEnd());
}

TEST_F(DiskPages, PutTheVolumesOwnLetterIntoItsPlace)
{
    char letter = 0;
    EXPECT_EQ(m_label->getLetter(letter), -1);
    for (const auto& [own, expected] : {std::pair('\0', "*E F G"), {'F', "E *F G"}, {'D', "*D E F G"}, {'H', "E F G *H"}}) {
        m_manager.answer_letters({"E", "F", "G"});
        EXPECT_TRUE(m_label->fillLetters(own));
        EXPECT_EQ(letters().join(QLatin1Char(' ')), QLatin1String(expected));
    }
    EXPECT_EQ(m_label->getLetter(letter), 0);
    EXPECT_EQ(letter, 'H');

    m_manager.answer_letters({});
    m_user.answer("Ok");
    EXPECT_FALSE(m_label->fillLetters('D'));
    EXPECT_EQ(m_user.last_message(), QStringLiteral("Free system disk letters not found."));
    EXPECT_EQ(m_label->getLetter(letter), -1);
}

TEST_F(DiskPages, GoOnWithReturnOnlyWhenNextIsAllowed)
{
    open(m_label);
    m_label->findChild<QLineEdit*>()->setFocus();
    QSignalSpy help(m_label, &CreateDiskWizardLabel::signalHelpRequested);
    WindowUser::press(Qt::Key_F1);
    EXPECT_EQ(help.size(), 1);
    WindowUser::press(Qt::Key_Escape);
    m_wizard.button(QWizard::NextButton)->setEnabled(false);
    WindowUser::press(Qt::Key_Return);
    EXPECT_EQ(m_wizard.currentPage(), m_label);
    m_wizard.button(QWizard::NextButton)->setEnabled(true);
    WindowUser::press(Qt::Key_Return);
    EXPECT_EQ(m_wizard.currentPage(), m_protection);
}

TEST_F(DiskPages, WantAPasswordBeforeTheyGoOn)
{
    open(m_protection);
    EXPECT_FALSE(may_go_on());
    WindowUser::click(*WindowUser::find_button(*m_protection, "Password protection"));
    WindowUser::type(QStringLiteral("weak"));
    EXPECT_FALSE(may_go_on());
    WindowUser::press(Qt::Key_Return);
    EXPECT_EQ(m_wizard.currentPage(), m_protection);

    WindowUser::type(good_password);
    EXPECT_TRUE(may_go_on()) << "the wizard checks the confirmation";
    EXPECT_FALSE(m_protection->isPasswordReady());
    WipedString password;
    EXPECT_EQ(m_protection->getPassword(password), -1);
    WindowUser::press(Qt::Key_Tab);
    WindowUser::type(QStringLiteral("weak") + good_password);
    EXPECT_TRUE(m_protection->isPasswordReady());
    EXPECT_EQ(m_protection->getPassword(password), 0);
    EXPECT_EQ(password, QStringLiteral("weak") + good_password);
    WindowUser::press(Qt::Key_Return);
    EXPECT_EQ(m_wizard.currentId(), 2);

    m_protection->reset();
    EXPECT_FALSE(m_protection->isPasswordProtection());
    EXPECT_EQ(m_protection->getPassword(password), 0);
    EXPECT_TRUE(password.isEmpty());
}

TEST_F(DiskPages, CreateWithReturnWhereThatIsTheNextStep)
{
    m_protection->setCommitPage(true);
    open(m_protection);
    QSignalSpy created(m_wizard.button(QWizard::CommitButton), &QAbstractButton::clicked);
    WindowUser::click(*WindowUser::find_button(*m_protection, "Password protection"));
    WindowUser::press(Qt::Key_Return);
    EXPECT_EQ(created.size(), 0);
    WindowUser::type(good_password);
    WindowUser::press(Qt::Key_Return);
    EXPECT_EQ(created.size(), 1);
}

TEST_F(DiskPages, OfferTheUsersOnlyCertificate)
{
    PersonalStore store;
    const Cert mine = imported_cert(L"alpha");
    store.add(mine);
    m_protection->reset();
    open(m_protection);
    EXPECT_TRUE(m_protection->getCertificates().empty()) << "nobody has asked for certificates";
    EXPECT_FALSE(may_go_on());
    WindowUser::click(*WindowUser::find_button(*m_protection, "Certificates protection"));
    EXPECT_TRUE(may_go_on());
    ASSERT_EQ(m_protection->getCertificates().size(), 1u);
    EXPECT_TRUE(m_protection->getCertificates().front().cert == mine);
    EXPECT_EQ(m_protection->findMissingCertificate(), std::nullopt);

    store.clear();
    EXPECT_EQ(m_protection->findMissingCertificate(), QString::fromStdWString(mine.get_subject_name()));
    m_protection->reset();
    WindowUser::click(*WindowUser::find_button(*m_protection, "Certificates protection"));
    EXPECT_FALSE(may_go_on());
    m_user.next_window([](QWidget& picker) { WindowUser::click(picker, "Cancel"); });
    WindowUser::click(*WindowUser::find_button(*m_protection, "Certificates list"));
    EXPECT_FALSE(may_go_on());
}

TEST_F(DiskPages, PreferTheUsualAlgorithm)
{
    int id = 0;
    QString name;
    EXPECT_EQ(m_protection->getAlgorithm(id, name), -1);
    for (const auto& [algorithms, chosen] : {std::pair<std::vector<std::pair<uint16_t, std::wstring>>, const char*>
             {{{5, L"a"}, {1, L"b"}, {1, L"c"}, {2, L"d"}}, "c"}, {{{5, L"a"}, {2, L"b"}}, "a"}}) {
        m_manager.answer_algorithms(algorithms);
        EXPECT_TRUE(m_protection->loadAlgorithms());
        EXPECT_EQ(m_protection->getAlgorithm(id, name), 0);
        EXPECT_EQ(name, QLatin1String(chosen));
    }
    open(m_protection);
    m_manager.service.refuse(Error::NotFound, MessageType::ListEncAlgReq);
    m_user.answer("Ok");
    EXPECT_FALSE(m_protection->loadAlgorithms());
    EXPECT_FALSE(m_wizard.isVisible());
}

TEST_F(DiskPages, TakeTheServicesCertificatesWhenItRunsElsewhere)
{
    EXPECT_EQ(m_protection->findChild<ServerCertSelectWidget*>(), nullptr);
    qApp->setProperty("ApplicationSpec", 3);
    CreateDiskWizardProtect page(m_manager);
    qApp->setProperty("ApplicationSpec", {});
    EXPECT_NE(page.findChild<ServerCertSelectWidget*>(), nullptr);
}
