#include "objectwindows/properties/ChangeProtectionDialog.h"
#include "objectwindows/properties/ObjectProperyDialog.h"
#include "objectwindows/properties/ProtectionTab.h"
#include "picker/table/CertTable.h"
#include "tests/support/MadeCertificates.h"
#include "tests/windows/HiddenPassword.h"
#include "tests/windows/Pictures.h"
#include "tests/windows/WindowUser.h"

#include <QAbstractButton>
#include <QApplication>
#include <QTabBar>
#include <QTabWidget>
#include <QTableView>
#include <QTest>
#include <QToolButton>
#include <gtest/gtest.h>

namespace {

const HiddenPassword old_one("Sesame, open 1"), new_one("Sesame, open 2");

ObjectFullInfo object(uint16_t protection)
{
    ObjectFullInfo info;
    info.location = QStringLiteral("C:\\Users\\Somebody\\Documents\\Letters.ovk");
    info.letter = 'F';
    info.label = QStringLiteral("Letters");
    info.version = QStringLiteral("0.4");
    info.size = 1610612736;
    info.creationDate = QStringLiteral("01.02.2026 10:00:00");
    info.algorithm = QStringLiteral("AES");
    info.protection = protection;
    info.scripts.afterOpen = QStringLiteral("C:\\start.bat");
    return info;
}

ObjectCertInfo protecting(const wchar_t* name)
{
    ObjectCertInfo info;
    info.certId = made_cert(name).get_cert_id();
    info.issuedTo = QString::fromWCharArray(name);
    return info;
}

enum { Certificates = ObjectFullInfo::ByCertificates, Password = ObjectFullInfo::ByPassword };

class Properties : public testing::Test {
protected:
    void show(uint16_t protection, const QList<ObjectCertInfo>& certificates = {})
    {
        dialog.clear();
        dialog.setObjectInfo(object(protection));
        dialog.setExistingCertificates(certificates);
        dialog.setProtectionChange(ProtectionChange::Possible);
        dialog.findChild<QTabWidget*>()->setCurrentIndex(1);
        WindowUser::open(dialog);
    }

    void click(const char* caption) { WindowUser::click(dialog, caption); }

    void confirm()
    {
        click("OK");
        EXPECT_FALSE(dialog.isVisible());
    }
    void expect_refusal(const char* message)
    {
        user.answer("Ok");
        click("OK");
        EXPECT_TRUE(dialog.isVisible());
        EXPECT_EQ(user.last_message(), QLatin1String(message));
    }

    // Clicks "Change" and types the old password, where there is one, and the new one twice. Ends with Return or a button.
    void change_password(bool has_old, const char* button = nullptr)
    {
        user.next_window([=](QWidget& window) {
            EXPECT_FALSE(WindowUser::find_button(window, "OK")->isEnabled());
            if (has_old)
                WindowUser::type(old_one.text());
            for (QLineEdit* field : window.findChildren<QLineEdit*>())
                if (field->isVisible() && field->text().isEmpty()) {
                    EXPECT_FALSE(WindowUser::find_button(window, "OK")->isEnabled());
                    field->setFocus();
                    WindowUser::type(new_one.text());
                }
            if (button)
                WindowUser::click(window, button);
            else
                WindowUser::press(Qt::Key_Return);
        });
        click("Change");
    }

    void expect_passwords(bool has_old, bool has_new)
    {
        WipedString old_password, new_password;
        dialog.getNewPassword(new_password);
        dialog.getOldPassword(old_password);
        EXPECT_TRUE(old_password == (has_old ? old_one.text() : WipedString()));
        EXPECT_TRUE(new_password == (has_new ? new_one.text() : WipedString()));
    }

    static void expect_no_password_in_memory()
    {
        EXPECT_FALSE(old_one.is_in_memory());
        EXPECT_FALSE(new_one.is_in_memory());
    }

    ObjectProperyDialog dialog{ObjectProperyDialog::Information | ObjectProperyDialog::Protection | ObjectProperyDialog::UserScripts};
    WindowUser user;
};

}

TEST_F(Properties, GivesTheNewPassword)
{
    show(Password);
    change_password(true);
    confirm();
    EXPECT_TRUE(dialog.isPasswordProtectionChanged());
    EXPECT_FALSE(dialog.isCertProtectionChanged());
    expect_passwords(true, true);
    expect_passwords(true, true); // for owners that ask twice: an empty one would end the protection
    dialog.clear();
    expect_no_password_in_memory();
}

TEST_F(Properties, WithoutChangesNothingIsChanged)
{
    show(Password | Certificates, {protecting(L"alpha")});
    change_password(true, "Cancel");
    confirm();
    EXPECT_FALSE(dialog.isPasswordProtectionChanged() || dialog.isCertProtectionChanged());
    expect_passwords(false, false);
    expect_no_password_in_memory();
}

// The owner would protect the object with the password that was just refused.
TEST_F(Properties, APasswordThatIsSwitchedOffIsNoNewOne)
{
    show(Password | Certificates, {protecting(L"alpha")});
    change_password(true);
    click("Password");
    confirm();
    EXPECT_TRUE(dialog.isPasswordProtectionChanged());
    expect_passwords(true, false);
}

TEST_F(Properties, TheSystemPartitionGetsAPasswordThatCanBeTypedBeforeWindowsStarts)
{
    for (const bool is_system : {true, false}) {
        show(Password);
        dialog.setCertificateProtectionVisible(!is_system);
        user.next_window([&](QWidget& window) {
            QLineEdit& field = *window.findChildren<QLineEdit*>().at(1);
            WindowUser::click(field);
            WindowUser::type(QStringLiteral("Ключ 1"));
            EXPECT_EQ(field.text(), is_system ? QStringLiteral(" 1") : QStringLiteral("Ключ 1"));
            WindowUser::click(window, "Cancel");
        });
        click("Change");
        dialog.reject();
    }
}

TEST_F(Properties, NothingCarriesOverToTheNextObject)
{
    show(Password);
    change_password(true);
    confirm();
    show(Password);
    expect_no_password_in_memory();
    EXPECT_FALSE(dialog.isPasswordProtectionChanged());
    expect_passwords(false, false);
}

TEST_F(Properties, AreReadWithTheKeyboardEachTimeFromTheBeginning)
{
    for (int showing = 0; showing < 2; ++showing) {
        dialog.clear();
        dialog.setObjectInfo(object(Password));
        WindowUser::open(dialog);
        EXPECT_EQ(dialog.focusWidget(), dialog.findChild<QTabBar*>());
        click("Cancel");
    }
}

TEST_F(Properties, NeverLeavesAnObjectWithoutProtection)
{
    show(Password);
    click("Password");
    expect_refusal("Please, select at least one protection type");
    click("Certificate");
    expect_refusal("Please, select at least one certificate");
    dialog.reject();

    show(Certificates, {protecting(L"alpha")});
    click("Password");
    expect_refusal("Please, set password");
    change_password(false);
    confirm();
    EXPECT_TRUE(dialog.isPasswordProtectionChanged());
    expect_passwords(false, true);
}

TEST_F(Properties, ACertificateThatOnlySignsIsNotEnough)
{
    PersonalStore personal;
    personal.add(imported_cert(L"signer", AT_SIGNATURE));
    show(Password | Certificates, {protecting(L"signer")});
    click("Password");
    expect_refusal("The private key of your certificate 'signer' is missing or can only sign. You could never open the object with it.\n"
                   "Choose another one, or a password too.");
    click("Password");
    confirm();

    show(Certificates, {protecting(L"signer")});
    confirm(); // nothing was changed
}

TEST_F(Properties, CertificatesCanGoAndCome)
{
    const auto names = [this] {
        std::list<CertID> kept;
        CertList added;
        dialog.getKeptCertificateIds(kept);
        dialog.getAddedCertificates(added);
        QStringList names;
        for (const CertID& id : kept)
            names += QStringLiteral("-") + QString::fromStdWString(id.issuer_cn());
        for (const Cert& cert : added)
            names += QStringLiteral("+") + QString::fromStdWString(cert.get_subject_name());
        return names;
    };
    show(Certificates, {protecting(L"charlie"), protecting(L"letters")});
    user.next_window([](QWidget& window) {
        const auto* table = window.findChild<QTableView*>();
        WindowUser::click(*table->indexWidget(table->model()->index(0, 5))->findChild<QAbstractButton*>());
        QApplication::processEvents();
        WindowUser::click(window, "Ok");
    });
    click("Existing certificates");
    EXPECT_TRUE(dialog.isCertProtectionChanged());
    EXPECT_EQ(names(), QStringList{QStringLiteral("-Letters")});

    PersonalStore personal;
    personal.add(imported_cert(L"alpha"));
    user.next_window([](QWidget& window) {
        auto* offered = window.findChild<QTabWidget*>()->currentWidget()->findChild<CertTable*>();
        EXPECT_TRUE(QTest::qWaitFor([&] { return !offered->certs().empty(); }, 60000));
        offered->selectAll();
        for (QToolButton* button : window.findChildren<QToolButton*>())
            if (button->toolTip() == QStringLiteral("Add certificates to selection list"))
                WindowUser::click(*button);
        WindowUser::click(window, "Ok");
    });
    click("New certificates");
    EXPECT_EQ(names(), QStringList({QStringLiteral("-Letters"), QStringLiteral("+Alpha")}));

    click("Certificate");
    EXPECT_EQ(names(), QStringList{});
    EXPECT_TRUE(dialog.isCertProtectionChanged());
    dialog.reject();
}

TEST_F(Properties, AsksForScriptFiles)
{
    show(Password);
    dialog.findChild<QTabWidget*>()->setCurrentIndex(2);
    QObject::connect(&dialog, &ObjectProperyDialog::signalShowFileDialog, &dialog, [this](ObjectProperyDialog::ScriptType type) {
        dialog.setScriptPath(type, type == ObjectProperyDialog::BeforeClose ? QStringLiteral("C:\\stop.bat") : QString());
    });
    for (QAbstractButton* button : dialog.findChildren<QAbstractButton*>())
        if (button->text() == QStringLiteral("...") && button->isVisible())
            WindowUser::click(*button);
    ObjectFullInfo info;
    dialog.getObjectInfo(info);
    EXPECT_TRUE(info.scripts == (ObjectFullInfo::UserScripts{{}, QStringLiteral("C:\\stop.bat")}));
    EXPECT_FALSE(info.autoMount);
}

TEST_F(Properties, OnlyAClosedObjectGetsAnotherProtection)
{
    show(Password);
    dialog.setProtectionChange(ProtectionChange::WhenClosed);
    EXPECT_FALSE(WindowUser::find_button(dialog, "Change")->isEnabled());
    confirm();
}

namespace {

QWidget* properties_at(int tab, ProtectionChange change = ProtectionChange::Possible)
{
    auto* dialog = new ObjectProperyDialog(15);
    dialog->setObjectInfo(object(Password | Certificates));
    dialog->setProtectionChange(change);
    dialog->findChild<QTabWidget*>()->setCurrentIndex(tab);
    return dialog;
}

}

TEST(Pictures, ObjectInformation) { show_in_every_language([] { return properties_at(0); }); }
TEST(Pictures, ObjectProtection) { show_in_every_language([] { return properties_at(1); }); }
TEST(Pictures, ProtectionOfAnOpenObject) { show_in_every_language([] { return properties_at(1, ProtectionChange::WhenClosed); }); }
TEST(Pictures, ProtectionOfADisk) { show_in_every_language([] { return properties_at(1, ProtectionChange::AfterOpening); }); }
TEST(Pictures, ObjectScripts) { show_in_every_language([] { return properties_at(2); }); }
TEST(Pictures, ObjectExtra) { show_in_every_language([] { return properties_at(3); }); }
TEST(Pictures, ChangePassword)
{
    show_in_every_language([] {
        auto* dialog = new ChangeProtectionDialog;
        dialog->showOldPasswordField();
        for (QLineEdit* field : dialog->findChildren<QLineEdit*>())
            field->setText(QStringLiteral("Sesame, open 1 and more"));
        return dialog;
    });
}
