#include "common/settings/ProductInfo.h"
#include "logview/LogDialog.h"
#include "logview/LogWidget.h"
#include "tests/logview/MadeLog.h"
#include "tests/windows/Pictures.h"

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
        auto* dialog = new LogDialog(&log, nullptr, nullptr);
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
