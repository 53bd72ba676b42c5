#include "common/settings/ProductInfo.h"
#include "logview/LogDialog.h"
#include "logview/LogWidget.h"
#include "tests/logview/MadeLog.h"
#include "tests/windows/Pictures.h"

#include <QSettings>
#include <gtest/gtest.h>

namespace {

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

TEST(Pictures, Log)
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

TEST(Pictures, LogEntry)
{
    show_in_every_language([] { ShownLog().dialog.findChild<LogWidget*>()->slotShowEntryInfo(); });
}

TEST(Pictures, LogSettings)
{
    show_in_every_language([] { ShownLog().dialog.findChild<LogWidget*>()->slotTableSettings(); });
}
