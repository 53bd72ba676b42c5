#include "objectwindows/mounting/MountWizard.h"
#include "tests/windows/Pictures.h"
#include "tests/windows/WindowUser.h"

#include <QAbstractButton>
#include <QComboBox>
#include <QPixmap>
#include <gtest/gtest.h>
#include <windows.h>

namespace {

void prepare(MountWizard& wizard, bool with_password)
{
    wizard.prepare(QStringLiteral("Open cryptocontainer"),
                   QStringLiteral("Enter password and choose disk`s letter to open cryptocontainer."), QStringLiteral("Path:"),
                   {QStringLiteral("E"), QStringLiteral("F"), QStringLiteral("X")}, with_password,
                   QPixmap(QStringLiteral(":/wizard_logo/cont_logo.png")));
    wizard.setObjectInfo(QStringLiteral("C:\\Users\\Somebody\\Documents\\<b>Letters</b>.ovk"), QStringLiteral("Letters"),
                         QStringLiteral("All letters of the year"));
}

}

TEST(MountWizard, NeedsAPasswordToOpen)
{
    MountWizard wizard;
    for (int time = 0; time < 2; ++time) { // one dialog serves many objects
        prepare(wizard, true);
        WindowUser::open(wizard);
        EXPECT_FALSE(WindowUser::find_button(wizard, "Open")->isEnabled());
        WindowUser::press(Qt::Key_Return);
        WindowUser::press(Qt::Key_Escape);
        EXPECT_TRUE(wizard.isVisible());
        WindowUser::type(QStringLiteral("я"));
        EXPECT_TRUE(WindowUser::find_button(wizard, "Open")->isEnabled());
        WindowUser::press(Qt::Key_Backspace);
        EXPECT_FALSE(WindowUser::find_button(wizard, "Open")->isEnabled());
        WindowUser::type(QStringLiteral("secret"));
        WindowUser::press(Qt::Key_Return);
        EXPECT_FALSE(wizard.isVisible());
        EXPECT_EQ(wizard.result(), QDialog::Accepted);
        EXPECT_EQ(wizard.getPassword(), QStringLiteral("secret"));
    }
}

TEST(MountWizard, OffersTheFreeLetters)
{
    MountWizard wizard;
    EXPECT_EQ(wizard.getLetter(), 0);
    prepare(wizard, false);
    EXPECT_EQ(wizard.selectLetter('G'), -1);
    EXPECT_EQ(wizard.selectLetter('f'), -1);
    EXPECT_EQ(wizard.getLetter(), 'E');
    EXPECT_EQ(wizard.selectLetter('F'), 0);
    WindowUser::open(wizard);
    wizard.findChild<QComboBox*>()->setFocus();
    WindowUser::press(Qt::Key_Down);
    EXPECT_EQ(wizard.getLetter(), 'X');
}

TEST(MountWizard, CanBeFoundWhileTheMainWindowIsInTheTray)
{
    QWidget main_window;
    MountWizard wizard(&main_window);
    for (const bool in_tray : {true, false, true}) {
        main_window.setVisible(!in_tray);
        prepare(wizard, true);
        WindowUser::open(wizard);
        const bool has_button = GetWindowLongW(HWND(wizard.winId()), GWL_EXSTYLE) & WS_EX_APPWINDOW;
        EXPECT_EQ(has_button, in_tray) << "in the taskbar";
        wizard.reject();
    }
}

TEST(MountWizard, AsksForItsHelp)
{
    MountWizard wizard;
    QStringList asked;
    QObject::connect(&wizard, &MountWizard::signalHelpRequested, &wizard, [&](const QString& id) { asked += id; });
    wizard.setHelpId(QStringLiteral("work_disk"));
    prepare(wizard, true);
    WindowUser::open(wizard);
    WindowUser::press(Qt::Key_F1);
    WindowUser::click(wizard, "Help");
    EXPECT_EQ(asked, QStringList({QStringLiteral("work_disk"), QStringLiteral("work_disk")}));
}

TEST(Pictures, OpenWithPassword)
{
    show_in_every_language([] {
        auto* wizard = new MountWizard;
        prepare(*wizard, true);
        wizard->setMessage(QStringLiteral("Das Zertifikat zum Öffnen des Kryptocontainers wurde nicht gefunden. Geben Sie das "
                                          "Kennwort ein, um den Kryptocontainer zu öffnen."));
        return wizard;
    });
}

TEST(Pictures, OpenWithCertificate)
{
    show_in_every_language([] {
        auto* wizard = new MountWizard;
        prepare(*wizard, false);
        return wizard;
    });
}
