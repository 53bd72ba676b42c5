#include "gui/messages/MessageBox.h"

#include "gui/passwords/GetPasswordDlg.h"
#include "gui/passwords/WipeString.h"
#include "tests/windows/WindowUser.h"

#include <QApplication>
#include <QClipboard>
#include <QLabel>
#include <QLineEdit>
#include <gtest/gtest.h>

namespace {

const QString title = QStringLiteral("Title");
const QString text = QStringLiteral("Text");

QStringList captions(const QWidget& box)
{
    QList<PushButtonType*> buttons;
    for (QPushButton* button : box.findChildren<QPushButton*>())
        if (auto* own = dynamic_cast<PushButtonType*>(button))
            buttons += own;
    std::sort(buttons.begin(), buttons.end(), [](auto* a, auto* b) { return a->x() < b->x(); });
    QStringList found;
    for (const PushButtonType* button : buttons)
        found += button->text();
    return found;
}

int answer_to_escape(QMessageBox::StandardButtons buttons)
{
    WindowUser user;
    user.next_window([](QWidget&) { WindowUser::press(Qt::Key_Escape); });
    return showWarningBox(nullptr, title, text, buttons);
}

}

TEST(MessageBox, AnswersWithThePressedButton)
{
    WindowUser user;
    for (const auto& [caption, button] : {std::pair("Yes to all", QMessageBox::YesToAll), std::pair("Retry", QMessageBox::Retry)}) {
        user.answer(caption);
        EXPECT_EQ(showQuestionBox(nullptr, title, text, QMessageBox::YesToAll | QMessageBox::Retry), button);
        EXPECT_EQ(user.last_message(), text);
    }
}

TEST(MessageBox, ShowsItsButtonsInTheUsualOrder)
{
    WindowUser user;
    user.next_window([](QWidget& box) {
        EXPECT_EQ(captions(box).join(QLatin1Char(' ')), QStringLiteral("Yes No Cancel"));
        WindowUser::press(Qt::Key_Return);
    });
    EXPECT_EQ(showQuestionBox(nullptr, title, text, QMessageBox::Cancel | QMessageBox::No | QMessageBox::Yes, QMessageBox::No),
              QMessageBox::No);
}

TEST(MessageBox, EscapeNeverAgreesToAnything)
{
    EXPECT_EQ(answer_to_escape(QMessageBox::Yes | QMessageBox::No | QMessageBox::Cancel), QMessageBox::Cancel);
    EXPECT_EQ(answer_to_escape(QMessageBox::Yes | QMessageBox::No), QMessageBox::No);
    EXPECT_EQ(answer_to_escape(QMessageBox::Retry | QMessageBox::Abort | QMessageBox::Close), QMessageBox::Abort);
    EXPECT_EQ(answer_to_escape(QMessageBox::Ok), QMessageBox::Ok);
}

TEST(MessageBox, ShowsLongPathsToTheirEnd)
{
    const QString path = QStringLiteral("C:\\Users") + QStringLiteral("\\Annual & <b>reports").repeated(12) + QString(120, QLatin1Char('W'));
    WindowUser user;
    for (const QString& message : {path, QStringLiteral("Delete<br><b>%1</b>?").arg(path.toHtmlEscaped())}) {
        user.next_window([&](QWidget& box) {
            const auto& label = *box.findChild<QLabel*>(QStringLiteral("qt_msgbox_label"));
            EXPECT_LE(label.minimumSizeHint().width(), label.width());
            EXPECT_EQ(label.text().remove(QChar(0x200B)), message);
            WindowUser::press(Qt::Key_C, Qt::ControlModifier);
            EXPECT_TRUE(QApplication::clipboard()->text().contains(message));
            WindowUser::click(box, "Ok");
        });
        showWarningBox(nullptr, title, message, QMessageBox::Ok);
    }
}

TEST(MessageBox, OutlivesTheWindowThatAsked)
{
    auto* parent = new QWidget;
    WindowUser::open(*parent);
    WindowUser user;
    user.next_window([&](QWidget&) { delete parent; });
    EXPECT_EQ(showCriticalBox(parent, title, text, QMessageBox::Ok), QMessageBox::Cancel);
}

TEST(MessageBox, StandsOverTheActiveWindowWhenItsParentIsHidden)
{
    QWidget active, hidden;
    WindowUser::open(active);
    WindowUser user;
    user.next_window([&](QWidget& box) {
        EXPECT_EQ(box.parentWidget(), &active);
        WindowUser::click(box, "Ok");
    });
    showCriticalBox(&hidden, title, text, QMessageBox::Ok);
}

TEST(WipeString, EmptiesOneTextAndSparesItsCopies)
{
    QString password = QStringLiteral("secret");
    password.detach();
    const QString copy = password;
    wipeString(password);
    EXPECT_TRUE(password.isEmpty());
    EXPECT_EQ(copy, QStringLiteral("secret"));
}

TEST(WipeString, LeavesNothingInAFieldButThePasswordThatWasTaken)
{
    QLineEdit field;
    field.insert(QStringLiteral("secret"));
    const QString shared = field.text();
    const QString taken = passwordIn(field);
    wipeField(field);
    EXPECT_TRUE(field.text().isEmpty());
    EXPECT_EQ(taken, QStringLiteral("secret"));
    EXPECT_NE(shared, taken) << "the field's own memory still holds it";
}

TEST(GetPasswordDlg, GivesTheTypedPasswordAndForgetsItWhenShownAgain)
{
    GetPasswordDlg dialog(nullptr);
    QString password;
    WindowUser user;
    user.next_window([&](QWidget& window) {
        EXPECT_FALSE(WindowUser::find_button(window, "OK")->isEnabled());
        WindowUser::press(Qt::Key_Return);
        EXPECT_TRUE(window.isVisible()) << "without a password";
        WindowUser::type(QStringLiteral("Пароль 1"));
        WindowUser::press(Qt::Key_Return);
    });
    EXPECT_EQ(dialog.exec(), QDialog::Accepted);
    dialog.getPassword(password);
    EXPECT_EQ(password, QStringLiteral("Пароль 1"));

    user.next_window([&](QWidget& window) {
        dialog.getPassword(password);
        EXPECT_TRUE(password.isEmpty());
        WindowUser::click(window, "Cancel");
    });
    EXPECT_EQ(dialog.exec(), QDialog::Rejected);
}
