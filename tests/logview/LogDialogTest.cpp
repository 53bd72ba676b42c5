#include "common/settings/ProductInfo.h"
#include "common/settings/SettingsFile.h"
#include "logview/LogDialog.h"
#include "loglabels/LogLabels.h"
#include "gui/items/NumEdit.h"
#include "logview/table/LogTable.h"
#include "logview/table/SettingsLogTableDialog.h"
#include "tests/logview/MadeLog.h"
#include "tests/support/SmallDisk.h"
#include "tests/windows/WindowUser.h"

#include <QCheckBox>
#include <QComboBox>
#include <QDateTimeEdit>
#include <QHeaderView>
#include <QListWidget>
#include <QPlainTextEdit>
#include <QSettings>
#include <QSignalSpy>
#include <QToolButton>
#include <gtest/gtest.h>

namespace {

class LogWindow : public testing::Test {
protected:
    LogWindow()
    {
        settings.clear();
        LogLabels::instance().setDefaultColors();
        log.total = 100;
        dialog.loadSettings();
    }

    void open()
    {
        WindowUser::open(dialog);
        dialog.startView();
    }

    // The one with this tool tip.
    template <class Widget = QToolButton> static Widget& find(QWidget& window, const char* help)
    {
        for (auto* widget : window.findChildren<Widget*>())
            if (widget->toolTip() == QLatin1String(help))
                return *widget;
        throw std::runtime_error(help);
    }
    template <class Widget = QToolButton> Widget& find(const char* help) { return find<Widget>(dialog, help); }
    void click(const char* help) { WindowUser::click(find(help)); }
    QCheckBox& box(const char* caption) { return *qobject_cast<QCheckBox*>(WindowUser::find_button(dialog, caption)); }

    QString cell(int row, LogColumn column) const { return table.model()->index(row, column).data().toString(); }
    QString top() const { return cell(0, TextColumn).section(QLatin1Char(' '), 0, 1); }
    static QString numbered(int number) { return QStringLiteral("Container <b>%1</b>").arg(number); }

    // What stands in the header, from left to right.
    static QStringList headers(const QTableView& table)
    {
        QStringList texts;
        for (int place = 0; place < LogColumnCount; ++place) {
            const int column = table.horizontalHeader()->logicalIndex(place);
            if (!table.isColumnHidden(column))
                texts += table.model()->headerData(column, Qt::Horizontal).toString();
        }
        return texts;
    }

    static void type_page(const char* number)
    {
        WindowUser::press(Qt::Key_End);
        for (int i = 0; i < 6; ++i)
            WindowUser::press(Qt::Key_Backspace);
        WindowUser::type(QLatin1String(number));
        WindowUser::press(Qt::Key_Return);
    }

    MadeLog log;
    QSettings settings{QStringLiteral("log-test.ini"), QSettings::IniFormat};
    LogDialog dialog{&log, &settings, nullptr};
    LogTable& table = *dialog.findChild<LogTable*>();
    NumEdit& page = *dialog.findChild<NumEdit*>();
    WindowUser user;
};

}

TEST_F(LogWindow, TurnsPagesWithMouseAndKeyboard)
{
    open();
    EXPECT_EQ(dialog.size(), QSize(800, 600));
    EXPECT_EQ(page.text(), QStringLiteral("1"));
    EXPECT_EQ(find<QLineEdit>("Pages count").text(), QStringLiteral("3"));
    EXPECT_EQ(top(), numbered(0)); // without settings the oldest come first
    EXPECT_EQ(table.currentIndex().row(), 0);
    click("To next page");
    EXPECT_EQ(top(), numbered(40));
    click("To last page");
    EXPECT_EQ(top(), numbered(80));
    EXPECT_EQ(page.text(), QStringLiteral("3"));

    page.setFocus();
    type_page("x2"); // letters are not for pages
    EXPECT_EQ(top(), numbered(40));
    log.total = 60;
    click("Reload log list");
    EXPECT_EQ(table.model()->rowCount(), 20);

    user.answer("Ok");
    type_page("4");
    EXPECT_EQ(user.last_message(), QStringLiteral("Page number out of range"));
    EXPECT_EQ(top(), numbered(40));
    EXPECT_TRUE(page.hasFocus());
    EXPECT_EQ(page.selectedText(), QStringLiteral("4"));
}

TEST_F(LogWindow, KeepsThePageWhenTheServiceCannotAnswer)
{
    open();
    log.refusal = Error::NotConnected;
    user.answer("Ok");
    click("To next page");
    EXPECT_EQ(user.last_message(), QStringLiteral("Log system is not started.\nPlease, switch this option in settings dialog."));
    EXPECT_EQ(top(), numbered(0));
    EXPECT_EQ(page.text(), QStringLiteral("1"));

    user.answer("Ok");
    dialog.startView();
    EXPECT_EQ(table.model()->rowCount(), 0);
    EXPECT_EQ(page.text(), QString());
}

TEST_F(LogWindow, AsksOnceAndStaysQuietWhenItIsClosedOverALostConnection)
{
    open();
    log.refusal = Error::InputOutput;
    log.meanwhile = [&] { // events are handled then, and the main window closes all others
        click("To next page");
        dialog.close();
    };
    click("To next page");
    EXPECT_EQ(log.requests, 2);
}

TEST_F(LogWindow, AsksTheServiceForWhatTheFilterSays)
{
    open();
    std::string name;
    WindowUser::click(box("User name"));
    WindowUser::type(QStringLiteral("Анна"));
    WindowUser::click(box("Date/time"));
    find<QDateTimeEdit>("Enter date/time from").setDateTime(QDateTime(QDate(2026, 1, 10), QTime(10, 0)));
    find<QDateTimeEdit>("Enter date/time to").setDateTime(QDateTime(QDate(2026, 7, 10), QTime(11, 30)));
    WindowUser::click(box("Log level"));
    find<QComboBox>("Select log level").setCurrentIndex(3);
    WindowUser::click(box("Module"));
    WindowUser::press(Qt::Key_Down);
    click("To next page");
    EXPECT_FALSE(log.last_request.filter.get_user(name)) << "nothing holds before Apply";
    WindowUser::click(dialog, "Apply");
    EXPECT_EQ(page.text(), QStringLiteral("1"));

    const LogFilter& filter = log.last_request.filter;
    uint32_t number = 0;
    DateTime from, to;
    EXPECT_TRUE(filter.get_user(name));
    EXPECT_EQ(name, "Анна");
    EXPECT_FALSE(filter.get_host(name));
    EXPECT_TRUE(filter.get_period(from, to)); // the service compares these texts
    EXPECT_EQ(from.to_iso_text(), "2026-01-10T10:00:00+00:00");
    EXPECT_EQ(to.to_iso_text(), "2026-07-10T11:30:00+01:00");
    EXPECT_TRUE(filter.get_level(number));
    EXPECT_EQ(number, 3u);
    EXPECT_FALSE(filter.get_category(number));
    EXPECT_TRUE(filter.get_module(number));
    EXPECT_EQ(number, 1u);

    dialog.retranslateUi(English); // as after a change of the language
    WindowUser::click(dialog, "Apply");
    EXPECT_TRUE(log.last_request.filter.get_level(number));
    EXPECT_EQ(number, 3u);
    EXPECT_TRUE(log.last_request.filter.get_module(number));
    EXPECT_EQ(number, 1u);

    WindowUser::click(dialog, "Reset");
    EXPECT_FALSE(box("User name").isChecked());
    click("To next page");
    EXPECT_TRUE(log.last_request.filter.get_user(name)) << "the filter holds until the next Apply";
    dialog.startView();
    EXPECT_FALSE(log.last_request.filter.get_user(name));
}

TEST_F(LogWindow, ShowsAnEntryInFull)
{
    open();
    user.next_window([&](QWidget& window) {
        QStringList texts;
        for (const auto* field : window.findChildren<QLineEdit*>())
            texts += field->text();
        EXPECT_EQ(texts.join(QLatin1Char('|')), QStringLiteral("Анна Петрова|pc.example.org|03.03.15 10:21:30|4 - Warning|User|"
                                                               "Cryptoobject manager|2-4-01007"));
        EXPECT_EQ(window.findChild<QPlainTextEdit*>()->toPlainText(), cell(1, TextColumn));
        WindowUser::click(window, "Ok");
    });
    table.setFocus();
    WindowUser::press(Qt::Key_Down);
    WindowUser::press(Qt::Key_Return);
    EXPECT_EQ(log.requests, 1) << "the key pressed Apply too";
}

TEST_F(LogWindow, KeepsItsColumnsOrderAndColours)
{
    EXPECT_EQ(headers(table).join(QLatin1Char('|')), QStringLiteral("Date/time|ID|User|Text"));
    open();
    user.next_window([&](QWidget& window) {
        auto& list = *window.findChild<QListWidget*>();
        list.setCurrentRow(TextColumn);
        WindowUser::click(find(window, "Move column top"));
        WindowUser::click(find(window, "Move column up")); // nowhere to go
        WindowUser::click(find(window, "Move column down"));
        list.item(0)->setCheckState(Qt::Unchecked);              // the time
        list.item(LevelColumn + 1)->setCheckState(Qt::Checked);
        WindowUser::click(*window.findChild<QCheckBox*>());
        WindowUser::click(window, "Apply");
    });
    click("Logs settings");
    const QString columns = QStringLiteral("Text|ID|User|Level");
    EXPECT_EQ(headers(table).join(QLatin1Char('|')), columns);
    EXPECT_EQ(top(), numbered(99)); // the newest first
    LogLabels::instance().setLevelColor(4, Qt::green);
    dialog.saveSettings();

    LogLabels::instance().setDefaultColors();
    LogDialog next(&log, &settings, nullptr);
    next.loadSettings();
    next.startView();
    auto& next_table = *next.findChild<LogTable*>();
    EXPECT_EQ(headers(next_table).join(QLatin1Char('|')), columns);
    EXPECT_TRUE(log.last_request.newest_first);
    EXPECT_EQ(LogLabels::instance().levelColor(4), QColor(Qt::green));
    EXPECT_EQ(next_table.model()->index(2, 0).data(Qt::BackgroundRole).value<QColor>(), QColor(Qt::green));
}

using FullDisk = SmallDisk;

TEST_F(FullDisk, KeepsNobodyWaitingForTheLooksOfTheLog)
{
    SettingsFile settings(disk + L"\\navigator.ini");
    MadeLog log;
    LogDialog dialog(&log, &settings, nullptr);
    dialog.saveSettings();
    EXPECT_TRUE(std::filesystem::exists(disk + L"\\navigator.ini"));
    fill();
    dialog.saveSettings();
    EXPECT_FALSE(std::filesystem::exists(disk + L"\\navigator.ini.lock")) << "the next one to save waits for ever";
    make_room();
}

TEST_F(LogWindow, ChangesNothingWhenItsSettingsAreCancelledButTheDefaultColours)
{
    open();
    LogLabels::instance().setLevelColor(4, Qt::green);
    user.next_window([&](QWidget& window) {
        window.findChild<QListWidget*>()->item(0)->setCheckState(Qt::Unchecked);
        WindowUser::click(window, "Reset to defaults");
        WindowUser::click(window, "Cancel");
    });
    click("Logs settings");
    EXPECT_EQ(headers(table).size(), 4);
    EXPECT_EQ(LogLabels::instance().levelColor(4), QColor(249, 255, 214));
}

TEST_F(LogWindow, NamesWhatItDoesNotKnow)
{
    EXPECT_EQ(LogLabels::levelName(7), QStringLiteral("7 - Debug"));
    EXPECT_TRUE(LogLabels::levelName(8).isNull());
    EXPECT_TRUE(LogLabels::categoryName(3).isNull());
    EXPECT_TRUE(LogLabels::moduleName(5).isNull());
    open();
    LogMessage entry;
    entry.code = 9977123;
    table.fillTable({entry});
    EXPECT_EQ(cell(0, IdColumn), QStringLiteral("9-9-77123"));
    for (const LogColumn column : {LevelColumn, CategoryColumn, ModuleColumn})
        EXPECT_EQ(cell(0, column), QStringLiteral("Unknown"));
    EXPECT_FALSE(table.model()->index(0, 0).data(Qt::BackgroundRole).isValid());
}

TEST_F(LogWindow, AsksForTheHelpOfThePlaceWhereF1IsPressed)
{
    open();
    QSignalSpy help(&dialog, &LogDialog::signalHelpRequested);
    page.setFocus();
    WindowUser::press(Qt::Key_F1);
    WindowUser::find_button(dialog, "Ok")->setFocus();
    WindowUser::press(Qt::Key_F1);
    WindowUser::click(dialog, "Help");
    QStringList topics;
    for (const auto& request : help)
        topics += request.first().toString();
    EXPECT_EQ(topics.join(QLatin1Char(' ')), QStringLiteral("logging log-dialog log-dialog"));
}

TEST_F(LogWindow, HidesItsFilterAndKeepsItsSize)
{
    open();
    dialog.resize(900, 650);
    click("Show/hide filter");
    EXPECT_EQ(WindowUser::find_button(dialog, "Apply"), nullptr);
    click("Show/hide filter");
    EXPECT_NE(WindowUser::find_button(dialog, "Apply"), nullptr);
    WindowUser::click(dialog, "Ok");
    EXPECT_FALSE(dialog.isVisible());
    open();
    EXPECT_EQ(dialog.size(), QSize(900, 650));
}
