#include "client/objects/ObjectFullInfo.h"
#include "common/settings/ProductInfo.h"
#include "crypto/certificates/CertStore.h"
#include "picker/dialogs/CertsProtectDialog.h"
#include "picker/dialogs/ListCertDialog.h"
#include "picker/tabs/ServerCertSelectWidget.h"
#include "tests/support/MadeCertificates.h"
#include "tests/windows/WindowUser.h"

#include <gtest/gtest.h>

#include <QLineEdit>
#include <QTabBar>
#include <QTabWidget>
#include <QTest>
#include <QToolButton>

namespace {

class Service final : public CertListInterface {
public:
    ErrorCode getCertList(CertList& certs, QString& error) override
    {
        error = QStringLiteral("The service is gone.");
        certs.insert(certs.end(), offered.begin(), offered.end());
        return offered.empty() ? Error::InputOutput : Error::Success;
    }
    CertList offered;
};

class CertificatePicker : public testing::Test {
protected:
    CertificatePicker()
    {
        m_personal.add(m_alpha);
        m_dialog.setModal(false); // WindowUser takes modal windows for questions
    }

    CertTable& available() { return *m_dialog.findChild<QTabWidget*>()->currentWidget()->findChild<CertTable*>(); }
    CertTable& chosen()
    {
        for (CertTable* table : m_dialog.findChildren<CertTable*>())
            if (!m_dialog.findChild<QTabWidget*>()->isAncestorOf(table))
                return *table;
        throw std::logic_error("the dialog has no list of chosen certificates");
    }
    // The user selects all that a list shows and moves it across.
    void move(CertTable& from, const char* help)
    {
        from.selectAll();
        for (QToolButton* button : m_dialog.findChildren<QToolButton*>())
            if (button->toolTip() == QLatin1String(help))
                WindowUser::click(*button);
    }
    void add() { move(available(), "Add certificates to selection list"); }
    void remove() { move(chosen(), "Remove certificates from selection list"); }
    void open_tab(int index, size_t expected)
    {
        m_dialog.findChild<QTabWidget*>()->setCurrentIndex(index);
        EXPECT_TRUE(QTest::qWaitFor([&] { return available().certs().size() == expected; }));
    }

    PersonalStore m_personal;
    const Cert m_alpha = imported_cert(L"alpha");
    const Cert m_letters = made_cert(L"letters");
    Service m_service;
    LDAPDirectoriesLocalList m_directories{{}};
    WindowUser m_user;
    ListCertDialog m_dialog{CertThread::WithPrivateKey};
};

}

TEST_F(CertificatePicker, MovesCertificatesAcrossWithTheStoreThatTheyCameFrom)
{
    m_service.offered = {m_alpha, m_letters};
    m_dialog.addPersonalTab();
    m_dialog.addServerTab(&m_service);
    WindowUser::open(m_dialog);
    open_tab(0, 1);
    add();
    ASSERT_EQ(m_dialog.selectedCertCount(), 1);
    EXPECT_FALSE(available().hasChosen());

    open_tab(1, 2);
    add();
    m_service.offered.clear(); // the tab forgets them; what was chosen stays
    const std::vector<ListedCert> all = m_dialog.selectedCerts();
    ASSERT_EQ(all.size(), 2u) << "one of the two was chosen before";
    EXPECT_EQ(all[0].cert, m_letters);
    EXPECT_FALSE(all[0].store);
    EXPECT_EQ(all[1].cert, m_alpha);
    EXPECT_EQ(all[1].store, CertStoreID(CurrentUserStore, L"MY"));

    remove();
    EXPECT_EQ(m_dialog.selectedCertCount(), 0);
}

TEST_F(CertificatePicker, RefusesMoreCertificatesThanAnObjectTakes)
{
    m_service.offered = many_certs(L"alpha", 60);
    m_dialog.addServerTab(&m_service);
    WindowUser::open(m_dialog);
    add();
    ASSERT_EQ(m_dialog.selectedCertCount(), 60);
    m_user.answer("Ok");
    WindowUser::click(m_dialog, "Ok");
    const QString refusal = QStringLiteral("These are too many certificates for one object. Choose fewer of them.\nThere is room for ");
    EXPECT_TRUE(m_user.last_message().startsWith(refusal)) << m_user.last_message().toStdString();
    const size_t room = m_user.last_message().mid(refusal.size()).remove(QLatin1Char('.')).toULong();
    EXPECT_GT(room, 20u);
    EXPECT_TRUE(m_dialog.isVisible());

    CertList few;
    for (const ListedCert& listed : m_dialog.selectedCerts())
        if (few.size() < room)
            few.push_back(listed.cert);
    m_dialog.setSelectedCerts(few);
    WindowUser::click(m_dialog, "Ok");
    EXPECT_EQ(m_dialog.result(), QDialog::Accepted);
}

TEST_F(CertificatePicker, SearchesNoDirectoryOutsideADomain)
{
    m_dialog.addPersonalTab();
    m_dialog.addFindTab();
    WindowUser::open(m_dialog);
    const auto* tabs = m_dialog.findChild<QTabWidget*>();
    EXPECT_FALSE(tabs->isTabEnabled(1));
    EXPECT_EQ(tabs->tabToolTip(1), QStringLiteral("Find unavailable, because the computer is not in domain"));
    m_dialog.retranslateUi();
    EXPECT_FALSE(tabs->isTabEnabled(1));
}

TEST_F(CertificatePicker, SwitchesOffWhatCannotBeRead)
{
    m_dialog.addPersonalTab();
    m_dialog.addServerTab(&m_service);
    WindowUser::open(m_dialog);
    auto* tabs = m_dialog.findChild<QTabWidget*>();
    m_user.answer("Ok");
    tabs->setCurrentIndex(1);
    EXPECT_EQ(m_user.last_message(), QStringLiteral("The service is gone."));
    EXPECT_FALSE(tabs->isTabEnabled(1));
    EXPECT_EQ(tabs->tabToolTip(1), QStringLiteral("Access error to cert store"));
    EXPECT_TRUE(tabs->isTabEnabled(0));
}

TEST_F(CertificatePicker, TakesTheOnlyPersonalCertificateByItself)
{
    EXPECT_TRUE(m_dialog.selectSinglePersonalCert());
    EXPECT_EQ(m_dialog.selectedCertCount(), 1);
    m_dialog.clearSelectedCerts();
    m_personal.add(m_letters);
    EXPECT_FALSE(m_dialog.selectSinglePersonalCert());
    EXPECT_EQ(m_dialog.selectedCertCount(), 0);
}

TEST_F(CertificatePicker, IsUsedWithTheKeyboardFromLeftToRight)
{
    m_service.offered = {m_letters};
    m_dialog.addPersonalTab();
    m_dialog.addServerTab(&m_service);
    m_dialog.addFindTabWithDirectories(&m_directories);
    m_dialog.addUsersTab();
    WindowUser::open(m_dialog);
    auto* tabs = m_dialog.findChild<QTabWidget*>();
    for (const int index : {0, 1, 2, 3}) {
        tabs->setCurrentIndex(index);
        tabs->tabBar()->setFocus();
        if (auto* search = tabs->currentWidget()->findChild<QLineEdit*>()) {
            WindowUser::press(Qt::Key_Tab);
            EXPECT_TRUE(search->hasFocus());
        }
        WindowUser::press(Qt::Key_Tab);
        EXPECT_TRUE(available().hasFocus()) << index;
        for (int i = 0; i < 3; ++i)
            WindowUser::press(Qt::Key_Tab);
        EXPECT_TRUE(chosen().hasFocus()) << index;
    }
}

TEST_F(CertificatePicker, ListsEverythingWhenItsUserLeavesATabThatIsBeingReadAndComesBack)
{
    // Leaves after the first certificate and before the second.
    struct Leaving final : QObject {
        bool eventFilter(QObject*, QEvent* event) override
        {
            if (event->type() == QEvent::MetaCall && ++arrived == 2) {
                tabs->setCurrentIndex(1);
                tabs->setCurrentIndex(0);
            }
            return false;
        }
        QTabWidget* tabs = nullptr;
        int arrived = 0;
    } leaving;
    m_personal.add(imported_cert(L"signer"));
    m_service.offered = {m_letters};
    m_dialog.addPersonalTab();
    m_dialog.addServerTab(&m_service);
    leaving.tabs = m_dialog.findChild<QTabWidget*>();
    leaving.tabs->widget(0)->findChild<CertThreadSet*>()->installEventFilter(&leaving);
    WindowUser::open(m_dialog);
    EXPECT_TRUE(QTest::qWaitFor([&] { return leaving.arrived >= 5; })); // two certificates and the end of the second read
    EXPECT_EQ(available().certs().size(), 2u);
}

TEST_F(CertificatePicker, ClosesWhileATabIsStillReading)
{
    auto* dialog = new ListCertDialog(0);
    dialog->addPersonalTab();
    dialog->addUsersTab();
    dialog->show();
    delete dialog;
    QTest::qWait(50); // for what the reading thread has sent
}

TEST_F(CertificatePicker, RemovesFromTheAddressBookOnlyWhatTheUserConfirms)
{
    const uint32_t edition = std::exchange(get_product_info().edition, 5); // with central management
    CertRegisterSystemStore(L"AddressBook", CERT_SYSTEM_STORE_CURRENT_USER, nullptr, nullptr);
    const CertStoreID address_book(CurrentUserStore, L"AddressBook");
    CertStore store;
    ASSERT_EQ(store.open(address_book, true), 0);
    ASSERT_EQ(store.add(m_letters), 0);
    store.close();

    ListCertDialog dialog(CertThread::WithPrivateKey); // which counts for the user's own
    dialog.addUsersTab();
    dialog.setModal(false);
    WindowUser::open(dialog);
    auto* table = dialog.findChild<QTabWidget*>()->currentWidget()->findChild<CertTable*>();
    ASSERT_TRUE(QTest::qWaitFor([&] { return table->certs().size() == 1; }));
    const auto press_remove = [&] {
        QToolButton* button = nullptr;
        EXPECT_TRUE(QTest::qWaitFor([&] {
            for (QToolButton* shown : table->findChildren<QToolButton*>())
                if (shown->toolTip() == QLatin1String("Remove certificate from store"))
                    button = shown;
            return button != nullptr;
        }));
        WindowUser::click(*button);
    };
    const auto is_stored = [&] {
        CertStore again;
        Cert found;
        return again.open(address_book, false) == 0 && again.find_by_id(m_letters.get_cert_id(), found) == CertStore::Found;
    };
    m_user.answer("No");
    press_remove();
    EXPECT_TRUE(is_stored());
    EXPECT_EQ(table->certs().size(), 1u);

    m_user.answer("Yes");
    press_remove();
    EXPECT_FALSE(is_stored());
    EXPECT_TRUE(table->certs().empty());
    get_product_info().edition = edition;
}

TEST(ProtectionCertificates, GoWhenTheirButtonIsPressedHoweverTheyAreSorted)
{
    CertsProtectDialog dialog;
    dialog.setEditable(true);
    QList<ObjectCertInfo> list;
    for (const char* name : {"b", "c", "a"}) {
        ObjectCertInfo info;
        info.issuedTo = info.issuedBy = QLatin1String(name);
        list.append(info);
    }
    dialog.setCertList(list);
    dialog.setModal(false);
    WindowUser::open(dialog);
    auto* table = dialog.findChild<QTableView*>();
    const auto press = [&](int row) {
        WindowUser::click(*table->indexWidget(table->model()->index(row, 5))->findChild<QToolButton*>());
        QCoreApplication::processEvents();
    };
    press(0); // "a", which came last
    ASSERT_EQ(dialog.certList().size(), 2);
    EXPECT_EQ(dialog.certList()[0].issuedTo, QStringLiteral("c"));
    EXPECT_EQ(dialog.certList()[1].issuedTo, QStringLiteral("b"));
}
