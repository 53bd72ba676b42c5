#include "objectwindows/tiles/InfoWidget.h"
#include "objectwindows/tiles/StartPageWidget.h"
#include "tests/windows/WindowUser.h"

#include <QLabel>
#include <QLineEdit>
#include <QScrollBar>
#include <QTest>
#include <QTextEdit>
#include <gmock/gmock.h>

namespace {

InfoWidgetData long_path()
{
    InfoWidgetData data;
    data.id = 7;
    data.location = QStringLiteral("C:/Users/<b>Somebody</b>/A folder with a long name/Another folder/Accounts.ovk");
    data.certificate = true;
    return data;
}

bool shows(const QWidget& widget, const QString& text)
{
    const auto labels = widget.findChildren<QLabel*>();
    return std::any_of(labels.begin(), labels.end(), [&](const QLabel* label) { return label->text().startsWith(text); });
}

}

TEST(InfoPanel, ShortensThePathToItsWidth)
{
    InfoWidget panel;
    panel.setObjectInfo(long_path());
    const auto* name = panel.findChild<QLabel*>(QStringLiteral("l_name"));
    panel.resize(1200, 200);
    WindowUser::open(panel);
    EXPECT_EQ(name->text().toStdString(), "C:\\Users\\<b>Somebody<\\b>\\A folder with a long name\\Another folder\\Accounts.ovk");
    panel.resize(panel.minimumSizeHint().width(), 200);
    EXPECT_TRUE(name->text().startsWith(QStringLiteral("... ")) && name->text().endsWith(QStringLiteral("\\Accounts.ovk")))
        << name->text().toStdString();
}

TEST(InfoPanel, OffersTheCertificatesThatProtectTheObject)
{
    InfoWidget panel;
    std::vector<uint32_t> asked;
    QObject::connect(&panel, &InfoWidget::signalProtectCertificates, [&](uint32_t id) { asked.push_back(id); });
    InfoWidgetData data = long_path();
    panel.setObjectInfo(data);
    EXPECT_TRUE(shows(panel, QStringLiteral("Certificate <a ")));
    for (QLabel* label : panel.findChildren<QLabel*>())
        if (label->text().contains(QStringLiteral("<a ")))
            emit label->linkActivated(QString());
    EXPECT_THAT(asked, testing::ElementsAre(7));

    data.password = true;
    panel.setObjectInfo(data);
    EXPECT_TRUE(shows(panel, QStringLiteral("Password + Certificate <a ")));
    data.certificate = false;
    panel.setObjectInfo(data);
    EXPECT_TRUE(shows(panel, QStringLiteral("Password")));
    EXPECT_FALSE(shows(panel, QStringLiteral("Password +")));

    panel.clear();
    panel.retranslateUi();
    EXPECT_FALSE(shows(panel, QStringLiteral("Password"))) << "nothing is selected";
}

TEST(InfoPanel, CanBeReadWhileItsObjectIsRefreshed)
{
    InfoWidget panel;
    InfoWidgetData data = long_path();
    for (int line = 0; line < 40; ++line)
        data.description += QStringLiteral("Line %1\n").arg(line);
    panel.setObjectInfo(data);
    WindowUser::open(panel);
    auto& description = *panel.findChild<QTextEdit*>();
    QTextCursor selected = description.textCursor();
    selected.movePosition(QTextCursor::End);
    selected.select(QTextCursor::BlockUnderCursor);
    selected.movePosition(QTextCursor::Start, QTextCursor::KeepAnchor);
    description.setTextCursor(selected);
    description.verticalScrollBar()->setValue(30);
    panel.setObjectInfo(data);
    EXPECT_TRUE(description.textCursor().hasSelection());
    EXPECT_EQ(description.verticalScrollBar()->value(), 30);

    data.description = QStringLiteral("Another one");
    panel.setObjectInfo(data);
    EXPECT_EQ(description.toPlainText(), data.description);
}

TEST(StartPageButton, AnswersMouseAndKeyboard)
{
    QWidget window;
    QLineEdit field(&window);
    StartPageWidget button(QPixmap(), &window);
    int clicks = 0;
    QObject::connect(&button, &StartPageWidget::signalClicked, [&] { ++clicks; });
    button.setText(QStringLiteral("Cryptodisks"));
    EXPECT_EQ(button.toolTip(), QStringLiteral("Cryptodisks"));
    EXPECT_EQ(button.accessibleName(), QStringLiteral("Cryptodisks"));
    WindowUser::open(window);
    for (const Qt::MouseButton mouse_button : {Qt::LeftButton, Qt::RightButton, Qt::MiddleButton})
        QTest::mouseClick(&button, mouse_button);
    EXPECT_EQ(clicks, 3);
    field.setFocus();
    for (const Qt::Key key : {Qt::Key_Tab, Qt::Key_Return, Qt::Key_Space})
        WindowUser::press(key);
    EXPECT_EQ(clicks, 5);
}
