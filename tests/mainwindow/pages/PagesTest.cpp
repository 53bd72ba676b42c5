#include "common/settings/ProductInfo.h"
#include "mainwindow/pages/AboutDlg.h"
#include "mainwindow/pages/StartPageNav.h"
#include "mainwindow/pages/StatusLabel.h"
#include "tests/windows/WindowUser.h"

#include <QDate>
#include <QGridLayout>
#include <QTextBrowser>
#include <gmock/gmock.h>

namespace {

// The texts of all labels, one after the other.
std::string texts_of(const QWidget& widget)
{
    QStringList texts;
    for (const QLabel* label : widget.findChildren<QLabel*>())
        texts += label->text();
    return texts.join(QLatin1Char('\n')).toStdString();
}

}

TEST(StartPage, HasTwoFunctionsInARow)
{
    StartPageNav page;
    std::vector<QWidget*> functions;
    for (int i = 0; i < 5; ++i)
        page.addFunctionWidget(functions.emplace_back(new QWidget));
    auto* grid = page.findChild<QGridLayout*>();
    EXPECT_EQ(grid->itemAtPosition(1, 0)->widget(), functions[2]);
    EXPECT_EQ(grid->itemAtPosition(2, 0)->widget(), functions[4]);
    page.addFunctionWidget(functions[0]); // when the page comes back
    EXPECT_EQ(grid->itemAtPosition(2, 1)->widget(), functions[0]);
    EXPECT_EQ(grid->itemAtPosition(0, 0), nullptr);
}

TEST(StartPage, NamesTheMakerInTheLanguageOfTheUser)
{
    StartPageNav page;
    EXPECT_THAT(texts_of(page), testing::HasSubstr("href=\"http://www.morvelin.example\">Morvelin Ltd.</a>"));
    page.retranslateUi(German);
    EXPECT_THAT(texts_of(page), testing::HasSubstr("Morvelin GmbH"));
    get_product_info().set_language(English);
}

TEST(About, TellsTheVersionAndTheMaker)
{
    AboutDlg about(English);
    const std::string texts = texts_of(about);
    for (const std::string& text : {std::string("<h2>Morvelin Veltrona Pro 21.09.0.33</h2>"), std::to_string(QDate::currentDate().year()),
                                    std::string("href=\"http://www.morvelin.example/veltrona-pro\""),
                                    std::string("href=\"mailto:support@morvelin.example\"")})
        EXPECT_THAT(texts, testing::HasSubstr(text));

    WindowUser::open(about);
    const auto* picture = about.findChild<QLabel*>();
    EXPECT_GE(picture->pixmap(Qt::ReturnByValue).height(), picture->height() * picture->devicePixelRatioF()) << "it ends too early";
    WindowUser user;
    user.next_window([](QWidget& window) {
        EXPECT_TRUE(window.findChild<QTextBrowser*>()->toPlainText().trimmed().endsWith(QStringLiteral("The End.")));
        WindowUser::click(window, "OK");
    });
    WindowUser::click(about, "Credits...");
    EXPECT_TRUE(about.isVisible());
}

TEST(ControlCenter, ShowsServerAndState)
{
    struct Case {
        const char* server;
        int kind, state;
        const char *text, *tool_tip;
    };
    StatusLabel label;
    QLabel* icon = label.findChildren<QLabel*>()[0];
    QLabel* text = label.findChildren<QLabel*>()[1];
    for (const Case& expected :
         {Case{"exactly-15-char", 0, 2, "<p>Control Center: <b>exactly-15-char</b></p>", "<p>Connected to: <b>exactly-15-char</b></p>"},
          Case{"sixteen-in-total", 0, 2, "<p>Control Center: <b>sixteen-in-t...</b></p>", "<p>Connected to: <b>sixteen-in-total</b></p>"},
          Case{"sixteen-in-total", 1, 2, "<p>Darudorizavu: <b>sixteen-in-t...</b></p>", "<p>Connected to: <b>sixteen-in-total</b></p>"},
          Case{"<i>a", 0, 1, "<p>Control Center: <b>&lt;i&gt;a</b></p>", "<p>Connecting to: <b>&lt;i&gt;a</b></p>"},
          Case{"a", 0, 3, "", ""},
          Case{"a", 0, 0, "<p>Control Center: <b>a</b></p>", "<p>Disconnected from: <b>a</b></p>"}}) {
        label.setStatus(QLatin1String(expected.server), expected.kind, expected.state);
        EXPECT_EQ(text->text().toStdString(), expected.text);
        EXPECT_EQ(text->toolTip().toStdString(), expected.tool_tip);
        EXPECT_EQ(icon->pixmap(Qt::ReturnByValue).isNull(), expected.state == 3);
    }
}
