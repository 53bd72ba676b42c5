#include "common/settings/ProductInfo.h"
#include "logview/LogDialog.h"
#include "logview/LogWidget.h"
#include "mainwindow/pages/StyleSheet.h"
#include "tests/logview/MadeLog.h"
#include "tests/windows/Pictures.h"

#include <QApplication>
#include <QSettings>
#include <gtest/gtest.h>

namespace {

// As they stand in the program, whose style sheet changes every window.
struct Pictures : testing::Test {
    Pictures() { qApp->setStyleSheet(navigatorStyleSheet()); }
    ~Pictures() override { qApp->setStyleSheet(QString()); }
};

struct ShownLog {
    MadeLog log;
    LogDialog dialog{&log, nullptr, nullptr};

    ShownLog()
    {
        log.total = 1000000;
        dialog.show();
        dialog.startView();
    }
};

}

TEST_F(Pictures, Log)
{
    static MadeLog log;
    log.total = 1000000;
    show_in_every_language([] {
        static QSettings settings(QStringLiteral("none.ini"), QSettings::IniFormat);
        auto* dialog = new LogDialog(&log, &settings, nullptr);
        dialog->loadSettings();
        dialog->startView();
        dialog->findChild<LogWidget*>()->slotLastPage();
        return dialog;
    });
}

TEST_F(Pictures, LogEntry)
{
    show_in_every_language([] { ShownLog().dialog.findChild<LogWidget*>()->slotShowEntryInfo(); });
}

TEST_F(Pictures, LogSettings)
{
    show_in_every_language([] { ShownLog().dialog.findChild<LogWidget*>()->slotTableSettings(); });
}
