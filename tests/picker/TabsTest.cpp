#include "crypto/certificates/CertStore.h"
#include "picker/ldap/LDAPConnection.h"
#include "picker/tabs/CertsFindSelectWidget.h"
#include "picker/tabs/LdapCertSelectWidget.h"
#include "tests/support/DirectoryServer.h"
#include "tests/support/MadeCertificates.h"
#include "tests/windows/Pictures.h"
#include "tests/windows/WindowUser.h"

#include <QAbstractButton>
#include <QLineEdit>
#include <QTabWidget>
#include <QTest>

namespace {

constexpr int patience_ms = 60000;

QAbstractItemModel& rows(QWidget& tab)
{
    return *tab.findChild<CertTable*>()->model();
}

bool shows(QWidget& tab, int count)
{
    return QTest::qWaitFor([&] { return rows(tab).rowCount() == count; }, patience_ms);
}

ListedCert listed(const wchar_t* name)
{
    return {made_cert(name), CertStoreID(CurrentUserStore, L"MY")};
}

QString name_in_row(const CertTable& table, int row)
{
    return table.model()->index(row, 1).data().toString();
}

// With the texts that the tab gives to its rider.
QWidget* in_tabs(CertificatesSelectWidget* tab)
{
    auto* tabs = new QTabWidget;
    tabs->setTabPosition(QTabWidget::West);
    tabs->addTab(tab, {});
    tab->setTabTexts(*tabs, 0);
    tabs->resize(700, 400);
    return tabs;
}

}

TEST(CertTable, ListsACertificateOnceAndSortsByWhatPeopleRead)
{
    CertTable table(CertTable::SelectRows);
    for (const wchar_t* name : {L"charlie", L"alpha", L"bravo", L"alpha"})
        table.addCert(listed(name));
    WindowUser::open(table);
    ASSERT_EQ(table.model()->rowCount(), 3);
    EXPECT_EQ(name_in_row(table, 0).toStdString(), "Alpha");
    EXPECT_EQ(name_in_row(table, 2).toStdString(), "Браво");
    EXPECT_TRUE(table.certs().front().cert == made_cert(L"bravo")) << "the last one comes first";

    EXPECT_FALSE(table.hasChosen());
    table.selectRow(1);
    ASSERT_EQ(table.chosenCerts().size(), 1u);
    EXPECT_TRUE(table.chosenCerts().front().cert == made_cert(L"charlie"));
    table.removeCert(made_cert(L"charlie"));
    EXPECT_FALSE(table.containsCert(made_cert(L"charlie")));
    EXPECT_FALSE(table.hasChosen());
}

TEST(CertTable, OffersButtonsForASingleOrSeveralChoices)
{
    for (const auto mode : {CertTable::SingleChoice, CertTable::MultiChoice}) {
        CertTable table(mode);
        table.addCert(listed(L"alpha"));
        table.addCert(listed(L"bravo"));
        table.resize(602, 200);
        WindowUser::open(table);
        EXPECT_EQ(table.columnWidth(0), 17);
        EXPECT_EQ(table.columnWidth(1), table.columnWidth(2));
        for (int row : {0, 1, 1})
            QTest::mouseClick(table.viewport(), Qt::LeftButton, {}, table.visualRect(table.model()->index(row, 1)).center());
        EXPECT_EQ(table.chosenCerts().size(), mode == CertTable::SingleChoice ? 1u : 2u);
        table.clearChoice();
        EXPECT_FALSE(table.hasChosen());
    }
}

TEST_F(DirectoryServer, IsATreeOfWhichEachLevelIsReadOnce)
{
    WindowUser user;
    LdapCertSelectWidget tab(CertTable::SelectRows);
    WindowUser::open(tab);
    ASSERT_TRUE(tab.reload(0));
    auto& tree = *tab.findChild<QTreeWidget*>();
    const auto is_read = [&] { return tree.isEnabled(); };
    ASSERT_TRUE(QTest::qWaitFor(is_read, patience_ms));
    EXPECT_EQ(rows(tab).rowCount(), 1) << "the one who stands above all units";
    ASSERT_EQ(tree.topLevelItemCount(), 1);
    QTreeWidgetItem* sales = tree.topLevelItem(0);
    EXPECT_EQ(sales->text(0).toStdString(), "Отдел продаж");

    const auto click = [&](QTreeWidgetItem* item) {
        QTest::mouseClick(tree.viewport(), Qt::LeftButton, {}, tree.visualItemRect(item).center());
        EXPECT_TRUE(QTest::qWaitFor(is_read, patience_ms));
    };
    click(sales);
    EXPECT_TRUE(tree.hasFocus());
    EXPECT_TRUE(sales->isExpanded());
    ASSERT_EQ(sales->childCount(), 2);
    EXPECT_EQ(rows(tab).rowCount(), 1);
    QTreeWidgetItem* north = sales->child(sales->child(0)->text(0).startsWith(QStringLiteral("Север")) ? 0 : 1);
    click(north);
    EXPECT_EQ(rows(tab).rowCount(), 250);

    signal("SIGSTOP");
    click(sales);
    EXPECT_EQ(rows(tab).rowCount(), 1) << "without asking the server again";
    click(north);
    EXPECT_EQ(rows(tab).rowCount(), 250);
    signal("SIGCONT");
}

TEST_F(DirectoryServer, ThatHangsLetsItsUserCancelAndTryAgain)
{
    WindowUser user;
    LdapCertSelectWidget tab(CertTable::SelectRows);
    WindowUser::open(tab);
    auto& tree = *tab.findChild<QTreeWidget*>();
    const auto click_first = [&] {
        QTest::mouseClick(tree.viewport(), Qt::LeftButton, {}, tree.visualItemRect(tree.topLevelItem(0)).center());
    };
    const std::function<void()> readings[] = {[&] { EXPECT_TRUE(tab.reload(0)); }, click_first};
    for (const auto& read : readings) {
        signal("SIGSTOP");
        read();
        QAbstractButton* cancel = nullptr;
        ASSERT_TRUE(QTest::qWaitFor([&] { return (cancel = WindowUser::find_button(tab, "Cancel")); }, patience_ms));
        WindowUser::click(*cancel);
        EXPECT_FALSE(cancel->isVisible());
        signal("SIGCONT");
        read();
        EXPECT_TRUE(QTest::qWaitFor([&] { return tree.isEnabled(); }, patience_ms));
        EXPECT_EQ(rows(tab).rowCount(), 1);
    }
}

TEST_F(DirectoryServer, IsSearchedByNameFromAWindow)
{
    WindowUser user;
    CertsFindSelectWidget tab(CertTable::SelectRows);
    WindowUser::open(tab);
    ASSERT_TRUE(tab.reload(0));
    tab.findChild<QLineEdit*>()->setFocus();
    WindowUser::type(QStringLiteral("Север"));
    WindowUser::click(tab, "Search");
    EXPECT_TRUE(shows(tab, 250));
    ASSERT_TRUE(QTest::qWaitFor([&] { return WindowUser::find_button(tab, "Search")->isEnabled(); }, patience_ms));

    WindowUser::click(*tab.findChild<QLineEdit*>());
    WindowUser::type(QStringLiteral("xyz"));
    user.answer("Ok");
    WindowUser::click(tab, "Search");
    EXPECT_TRUE(QTest::qWaitFor([&] { return !user.last_message().isEmpty(); }, patience_ms));
    EXPECT_EQ(user.last_message().toStdString(), "Certificates have not been found. No match.");
    EXPECT_EQ(rows(tab).rowCount(), 0);
}

TEST_F(DirectoryServer, ThatFailsAfterItsWindowWasClosedIsHeardOfNoMore)
{
    WindowUser user; // expects no message
    CertsFindSelectWidget tab(CertTable::SelectRows);
    WindowUser::open(tab);
    ASSERT_TRUE(tab.reload(0));
    WindowUser::click(*tab.findChild<QLineEdit*>());
    WindowUser::type(QStringLiteral("petrov"));
    signal("SIGSTOP");
    WindowUser::click(tab, "Search");
    EXPECT_TRUE(QTest::qWaitFor([&] { return WindowUser::find_button(tab, "Cancel") != nullptr; }, patience_ms));
    tab.hide();
    signal("SIGKILL");
    QTest::qWait(500);
    EXPECT_EQ(rows(tab).rowCount(), 0);

    WindowUser::open(tab);
    ASSERT_TRUE(tab.reload(0));
    EXPECT_FALSE(WindowUser::find_button(tab, "Cancel"));
    EXPECT_TRUE(QTest::qWaitFor([this] { return LDAPConnection().connect(host, reader, password) == Error::Success; }, patience_ms));
    WindowUser::click(*tab.findChild<QLineEdit*>());
    WindowUser::type(QStringLiteral("@*"));
    WindowUser::click(tab, "Search");
    EXPECT_TRUE(shows(tab, 1));
}

TEST_F(DirectoryServer, GivesItsCertificatesToTheAddressBook)
{
    WindowUser user;
    CertsFindSelectWidget tab(CertTable::SelectRows);
    auto& table = *tab.findChild<CertTable*>();
    for (const char* message : {"successfully moved", "is already in the store"}) {
        user.answer("Ok");
        emit table.signalMoveCertification(made_cert(L"bravo"));
        EXPECT_TRUE(user.last_message().endsWith(QLatin1String(message))) << user.last_message().toStdString();
        EXPECT_TRUE(user.last_message().contains(QStringLiteral("Браво")));
    }
    CertStore store;
    ASSERT_EQ(store.open(CertStoreID(CurrentUserStore, L"AddressBook"), true), 0);
    Cert found;
    EXPECT_EQ(store.find_by_id(made_cert(L"bravo").get_cert_id(), found), CertStore::Found);
    store.remove_by_id(found.get_cert_id());
}

TEST(Pictures, CertificateSearch)
{
    show_in_every_language([] {
        auto* tab = new CertsFindSelectWidget(CertTable::SelectRows);
        for (const wchar_t* name : {L"alpha", L"bravo", L"charlie"})
            tab->findChild<CertTable*>()->addCert(listed(name));
        return in_tabs(tab);
    });
}

TEST(Pictures, CertificateDirectory)
{
    show_in_every_language([] { return in_tabs(new LdapCertSelectWidget(CertTable::SelectRows)); });
}
