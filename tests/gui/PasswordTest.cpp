#include "common/settings/ConfigIni.h"
#include "common/settings/ProductInfo.h"
#include "gui/passwords/FilterKeyEventsLineEdit.h"
#include "gui/passwords/PasswordChecker.h"
#include "gui/passwords/PasswordDigest.h"
#include "gui/passwords/PwdWidget.h"
#include "tests/windows/HiddenPassword.h"
#include "tests/windows/WindowUser.h"

#include <QApplication>
#include <QCheckBox>
#include <QInputMethodEvent>
#include <QLabel>
#include <QLineEdit>
#include <QProgressBar>
#include <gtest/gtest.h>
#include <utility>

TEST(PasswordChecker, JudgesEveryScript)
{
    struct Case {
        const wchar_t* password;
        int kind, score;
    };
    const Case cases[] = {
        {L"", 0, 0},
        {L"abcdefgh", 5, 81},
        {L"Abcdefgh1", 15, 100},
        {L"        ", 1, 72},
        {L"Пароль№№", 15, 100},
        {L"Straße-1", 15, 100},
        {L"A1", 10, 36},
    };
    PasswordChecker checker;
    checker.password_min_length_set(8);
    for (const Case& one : cases) {
        const int kind = checker.password_kind(one.password);
        EXPECT_EQ(kind, one.kind) << QString::fromWCharArray(one.password).toStdString();
        EXPECT_EQ(checker.password_score(std::wcslen(one.password), kind), one.score);
    }
}

// Guessing one of these in the place of the other set off what cannot be taken back.
TEST(PasswordDigest, TellsCyrillicPasswordsApart)
{
    EXPECT_NE(passwordDigest(QStringLiteral("Пароль")), passwordDigest(QStringLiteral("Секрет")));
    EXPECT_NE(passwordDigest(QStringLiteral("Пароль")), passwordDigest(QStringLiteral("??????")));
    EXPECT_EQ(passwordDigest(QStringLiteral("é")), passwordDigest(QString::fromLatin1("\xE9")));
}

TEST(PasswordField, IsEditedLikeAnyOther)
{
    FilterKeyEventsLineEdit field;
    WindowUser::open(field);
    QStringList told;
    QObject::connect(&field, &QLineEdit::textChanged, &field, [&](const QString& text) {
        EXPECT_EQ(text, field.text());
        told += text;
    });
    const auto type = [](const char* text) { return [text] { WindowUser::type(QLatin1String(text)); }; };
    const auto press = [](Qt::Key key, Qt::KeyboardModifiers modifiers = {}) {
        return [=] { WindowUser::press(key, modifiers); };
    };
    const struct {
        std::function<void()> act;
        const char* text;
        int cursor;
    } steps[] = {
        {type("abcd"), "abcd", 4},
        {press(Qt::Key_Left), "abcd", 3},
        {type("X"), "abcXd", 4},
        {press(Qt::Key_Backspace), "abcd", 3},
        {press(Qt::Key_Home), "abcd", 0},
        {press(Qt::Key_Delete), "bcd", 0},
        {press(Qt::Key_Z, Qt::ControlModifier), "bcd", 0},
        {press(Qt::Key_Right, Qt::ShiftModifier), "bcd", 1},
        {type("Y"), "Ycd", 1},
        {[&] {
             QInputMethodEvent composed;
             composed.setCommitString(QStringLiteral("e"));
             QApplication::sendEvent(&field, &composed);
         }, "Yecd", 2},
    };
    for (const auto& step : steps) {
        step.act();
        EXPECT_EQ(field.text(), QLatin1String(step.text));
        EXPECT_EQ(field.cursorPosition(), step.cursor) << step.text;
    }
    EXPECT_EQ(told.join(QLatin1Char(' ')), QStringLiteral("a ab abc abcd abcXd abcd bcd Ycd Yecd"));
}

TEST(PasswordField, LeavesNoTraceOfWhatWasTypedAndTakenAway)
{
    const HiddenPassword secret("Sesame, open 1"), begin("Sesame, "), backwards("1 nepo ,emaseS");
    const struct {
        const char* how;
        std::function<void()> take_away;
    } cases[] = {
        {"at the end", [] {}},
        {"by another one", [] { WindowUser::type(QStringLiteral("x")); }},
        {"by a key", [] { WindowUser::press(Qt::Key_Delete); }},
    };
    for (const auto& test : cases) {
        FilterKeyEventsLineEdit field;
        WindowUser::open(field);
        WindowUser::type(secret.text());
        EXPECT_TRUE(secret.is_in_memory());
        field.selectAll();
        test.take_away();
        wipeField(field);
        for (const HiddenPassword* trace : {&secret, &begin, &backwards})
            EXPECT_FALSE(trace->is_in_memory()) << test.how;
    }
}

class PwdWidgetTest : public testing::Test {
protected:
    PwdWidgetTest()
    {
        widget.setInputEnabled(true);
        WindowUser::open(widget);
    }

    void fill(const char* password, const char* confirmation)
    {
        enter(0, password);
        enter(1, confirmation);
    }

    void enter(int field, const char* text)
    {
        QLineEdit* edit = widget.findChildren<QLineEdit*>()[field];
        edit->clear();
        edit->setFocus();
        if (edit->isEnabled())
            WindowUser::type(QString::fromUtf8(text));
    }

    bool shows(const QString& text)
    {
        for (const QLabel* label : widget.findChildren<QLabel*>())
            if (label->text() == text)
                return true;
        return false;
    }

    PwdWidget widget;
    QString password = QStringLiteral("untouched");
};

TEST_F(PwdWidgetTest, GivesOnlyGoodAndConfirmedPasswords)
{
    fill("Abcdefgh1", "Abcdefgh1");
    EXPECT_EQ(widget.getPassword(password), 0);
    EXPECT_EQ(password, QStringLiteral("Abcdefgh1"));
    EXPECT_TRUE(shows(QStringLiteral("2146.29 years")));
    std::vector<uint8_t> digest;
    EXPECT_EQ(widget.getPasswordBytes(digest), 0);
    EXPECT_EQ(digest, passwordDigest(password));

    enter(0, "Abcdefgh2");
    EXPECT_EQ(widget.getPassword(password), -1) << "not confirmed any more";
    fill("abcdefgh", "abcdefgh");
    EXPECT_EQ(widget.getPassword(password), -1) << "too weak";
    EXPECT_TRUE(shows(QStringLiteral("12.0849 days")));
    EXPECT_EQ(widget.findChild<QProgressBar*>()->value(), 81);
    EXPECT_EQ(password, QStringLiteral("Abcdefgh1"));
}

TEST_F(PwdWidgetTest, AWeakPasswordNeedsItsOwnConfirmation)
{
    fill("Abcdefgh1", "Abcdefgh1");
    enter(0, "abc");
    WindowUser::click(*widget.findChild<QCheckBox*>());
    EXPECT_TRUE(widget.isGood());
    EXPECT_EQ(widget.getPassword(password), -1) << "the confirmation was another password's";
    enter(1, "abc");
    EXPECT_EQ(widget.getPassword(password), 0);
}

TEST(PwdWidget, SomeEditionsLeaveNoChoiceOfWeakPasswords)
{
    ConfigIni config;
    EXPECT_EQ(config.open(), Error::Success);
    config.set_strong_password(false);
    config.close();
    const uint32_t edition = std::exchange(get_product_info().edition, 5);
    PwdWidget widget;
    get_product_info().edition = edition;
    EXPECT_EQ(widget.findChild<QCheckBox*>(), nullptr);
    widget.findChild<QLineEdit*>()->setText(QStringLiteral("abc"));
    EXPECT_FALSE(widget.isGood());

    PwdWidget free_choice;
    free_choice.findChild<QLineEdit*>()->setText(QStringLiteral("abc"));
    EXPECT_TRUE(free_choice.isGood());
    config.open();
    config.set_strong_password(true);
}

TEST_F(PwdWidgetTest, TakesOnlyAsciiWhereNothingElseCanBeTypedLater)
{
    widget.setAsciiOnly(true);
    fill("AbcdПароль1-56", "AbcdПароль1-56");
    EXPECT_EQ(widget.getPassword(password), 0);
    EXPECT_EQ(password, QStringLiteral("Abcd1-56"));
    widget.findChild<QLineEdit*>()->insert(QStringLiteral("ы"));
    EXPECT_EQ(widget.getPassword(password), 0) << "pasted text got in";
}
