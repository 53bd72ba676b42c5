#include "common/settings/ConfigIni.h"
#include "common/settings/ProductInfo.h"
#include "mainwindow/settings/SettingsDialog.h"
#include "tests/mainwindow/settings/InstalledPages.h"
#include "tests/support/ScriptedConnection.h"
#include "tests/windows/WindowUser.h"

#include <QComboBox>
#include <QLineEdit>
#include <QListWidget>
#include <QSignalSpy>
#include <QTest>

class Settings : public testing::Test {
protected:
    Settings() : dialog(QStringLiteral("nav"), &connection, nullptr), changed(&dialog, &SettingsDialog::signalChangeSettings)
    {
        ConfigIni config;
        config.open();
        config.set_language(English);
        forget_calls();
        open();
    }

    void open() // as the main window does
    {
        if (first) {
            dialog.initPages();
            dialog.retranslate();
        }
        first = false;
        dialog.showCurrentPage();
        WindowUser::open(dialog);
    }

    QListWidget& list() { return *dialog.findChild<QListWidget*>(); }
    QListWidgetItem* item(const QString& text) { return list().findItems(text, Qt::MatchExactly).value(0); }

    void choose(const QString& text)
    {
        list().scrollToItem(item(text));
        QTest::mouseClick(list().viewport(), Qt::LeftButton, {}, list().visualItemRect(item(text)).center());
    }

    QStringList shown_pages()
    {
        QStringList found;
        for (QWidget* page : dialog.findChildren<QWidget*>())
            if (page->isVisible() && (qobject_cast<QLineEdit*>(page) || qobject_cast<QComboBox*>(page)))
                found += QLatin1String(page->metaObject()->className());
        return found;
    }

    QLineEdit& text_field()
    {
        for (auto* field : dialog.findChildren<QLineEdit*>())
            if (field->isVisible())
                return *field;
        throw std::logic_error("no page with a text is shown");
    }

    static void forget_calls() { qApp->setProperty("SettingsPageCalls", {}); }
    static std::string calls()
    {
        const std::string text = qApp->property("SettingsPageCalls").toStringList().join(QStringLiteral(", ")).toStdString();
        forget_calls();
        return text;
    }

    static uint32_t stored_language()
    {
        uint32_t language = 0;
        ConfigIni config;
        config.open();
        config.language(language);
        return language;
    }

    const InstalledPages pages; // before the dialog
    ScriptedConnection connection;
    WindowUser user;
    SettingsDialog dialog;
    QSignalSpy changed;
    bool first = true;
};

TEST_F(Settings, ListEveryPageInItsPlace)
{
    QStringList texts;
    for (int row = 0; row < list().count(); ++row)
        texts += list().item(row)->text();
    EXPECT_EQ(texts.join(QLatin1Char(' ')), QStringLiteral("Page 400 Page 420 Page 450 Language"));
    EXPECT_EQ(calls(), "400 loads");
    EXPECT_EQ(shown_pages(), QStringList(QStringLiteral("QLineEdit")));
}

TEST_F(Settings, AreStoredForThePagesThatWereSeen)
{
    WindowUser::click(dialog, "Apply");
    EXPECT_EQ(calls(), "400 loads, 400 applies");
    EXPECT_FALSE(dialog.isVisible());
    EXPECT_EQ(changed.count(), 1);

    open();
    text_field().setText(QStringLiteral("new"));
    choose(QStringLiteral("Page 450"));
    EXPECT_EQ(text_field().text(), QString());
    WindowUser::click(dialog, "Apply");
    EXPECT_EQ(calls(), "400 loads, 450 loads, 400 applies, 450 applies");

    open(); // with the page that was shown last
    choose(QStringLiteral("Page 400"));
    EXPECT_EQ(text_field().text(), QStringLiteral("new"));
    text_field().clear();
    WindowUser::click(dialog, "Apply");
}

TEST_F(Settings, StayOpenWhenAPageCannotStoreThem)
{
    for (const char* page : {"Page 420", "Page 450", "Page 400"})
        choose(QLatin1String(page));
    choose(QStringLiteral("Page 420"));
    text_field().setText(QStringLiteral("refused"));
    calls();
    WindowUser::click(dialog, "Apply");
    EXPECT_EQ(calls(), "400 applies, 420 refuses");
    EXPECT_TRUE(dialog.isVisible());
    EXPECT_EQ(changed.count(), 0);

    WindowUser::click(dialog, "Cancel");
    EXPECT_FALSE(dialog.isVisible());
    EXPECT_EQ(calls(), "");
    open();
    EXPECT_EQ(text_field().text(), QString());
}

TEST_F(Settings, AreReachedWithTheKeyboard)
{
    list().setFocus();
    WindowUser::press(Qt::Key_Down);
    EXPECT_EQ(calls(), "400 loads");
    WindowUser::press(Qt::Key_Return);
    EXPECT_EQ(calls(), "420 loads");
    QSignalSpy help(&dialog, &SettingsDialog::signalHelpRequested);
    WindowUser::press(Qt::Key_F1);
    WindowUser::click(dialog, "Help");
    EXPECT_EQ(help.count(), 2);
    EXPECT_EQ(help.at(0).at(0), QStringLiteral("parameters"));
    EXPECT_TRUE(dialog.isVisible());
}

TEST_F(Settings, SpeakTheUsersLanguageOnEveryPage)
{
    const std::pair<uint32_t, const char*> tips[] = {{Russian, "ООО «Морвелин»: Неверный пароль"},
                                                     {English, "Morvelin Ltd.: Password incorrect"}};
    for (const auto& [language, tip] : tips) {
        dialog.unloadPageTranslations();
        qApp->setProperty("Lang", language);
        get_product_info().set_language(language);
        dialog.retranslate();
        EXPECT_EQ(item(QStringLiteral("Page 400"))->toolTip(), QString::fromUtf8(tip));
    }
}

// The pictures of the entries tell which page is shown and which one the mouse is on.
TEST_F(Settings, ShowWhereOneIs)
{
    const auto look = [&](const char* text) {
        const QImage picture = item(QLatin1String(text))->icon().pixmap(64).toImage();
        for (const char* name : {"wiper", "wiper_hovered", "wiper_selected"})
            if (picture == QIcon(QStringLiteral(":/images/%1.png").arg(QLatin1String(name))).pixmap(64).toImage())
                return std::string(name);
        return std::string("none");
    };
    const auto enter = [&](const char* text) { emit list().itemEntered(item(QLatin1String(text))); };
    enter("Page 420");
    EXPECT_EQ(look("Page 400") + ' ' + look("Page 420") + ' ' + look("Page 450"), "wiper_selected wiper_hovered wiper");
    enter("Page 450");
    EXPECT_EQ(look("Page 400") + ' ' + look("Page 420") + ' ' + look("Page 450"), "wiper_selected wiper wiper_hovered");
    choose(QStringLiteral("Page 450"));
    EXPECT_EQ(look("Page 400") + ' ' + look("Page 420") + ' ' + look("Page 450"), "wiper wiper wiper_selected");
}

TEST_F(Settings, OfferTheInstalledLanguages)
{
    choose(QStringLiteral("Language"));
    auto& languages = *dialog.findChild<QComboBox*>();
    EXPECT_EQ(languages.count(), 3);
    EXPECT_EQ(languages.currentText(), QStringLiteral("English"));
    for (const auto& [name, language] : {std::pair("Russian", Russian), std::pair("German", German)}) {
        languages.setCurrentText(QLatin1String(name));
        WindowUser::click(dialog, "Apply");
        EXPECT_EQ(stored_language(), language);
        open();
        EXPECT_EQ(languages.currentText(), QLatin1String(name));
    }
    dialog.retranslate(); // must not change what is stored
    WindowUser::click(dialog, "Cancel");

    pages.remove_translation("de");
    open();
    EXPECT_EQ(languages.count(), 2);
    WindowUser::click(dialog, "Apply");
    EXPECT_EQ(stored_language(), English);
}

TEST(SettingsWithoutService, HaveOnlyTheLanguage)
{
    const InstalledPages pages;
    SettingsDialog dialog(QStringLiteral("nav"), nullptr, nullptr);
    dialog.initPages();
    dialog.showCurrentPage();
    WindowUser::open(dialog);
    EXPECT_EQ(dialog.findChild<QListWidget*>()->count(), 1);
    EXPECT_TRUE(dialog.findChild<QComboBox*>()->isVisible());
}
