#include "mainwindow/settings/SettingsDialog.h"
#include "tests/mainwindow/settings/InstalledPages.h"
#include "tests/support/ScriptedConnection.h"
#include "tests/windows/Pictures.h"

#include <QListWidget>

TEST(Pictures, SettingsOfTheLanguage)
{
    const InstalledPages pages;
    ScriptedConnection connection;
    show_in_every_language([&] {
        auto* dialog = new SettingsDialog(QStringLiteral("nav"), &connection, nullptr);
        dialog->initPages();
        dialog->retranslate();
        auto& list = *dialog->findChild<QListWidget*>();
        list.setCurrentRow(list.count() - 1);
        dialog->showCurrentPage();
        return dialog;
    });
}
