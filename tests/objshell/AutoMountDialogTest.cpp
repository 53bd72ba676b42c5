#include "objshell/opening/AutoMountDialog.h"
#include "tests/windows/Pictures.h"
#include "tests/windows/WindowUser.h"

#include <QSignalSpy>
#include <QTableView>
#include <QTest>
#include <QToolButton>
#include <gtest/gtest.h>

namespace {

enum Column { Location, Letter, State, Actions };

QString cell(const AutoMountDialog& dialog, int row, int column, int role = Qt::DisplayRole)
{
    const QAbstractItemModel* model = dialog.findChild<QTableView*>()->model();
    return model->index(row, column).data(role).toString();
}

// The button in a row of the table.
QToolButton* repeat_button(const AutoMountDialog& dialog, int row)
{
    const auto* table = dialog.findChild<QTableView*>();
    return table->indexWidget(table->model()->index(row, Actions))->findChild<QToolButton*>();
}

}

TEST(AutoMountDialog, ListsEachObjectOnceWithWhatIsKnownOfIt)
{
    AutoMountDialog dialog(true);
    dialog.addObject(1, AutoMountDialog::Container, QStringLiteral("C:\\Мои\\schlüssel.ovk"), 'E', QStringLiteral("Data"));
    dialog.addObject(1, AutoMountDialog::Container, QStringLiteral("C:\\Мои\\schlüssel.ovk"), 'E', QStringLiteral("Data"));
    dialog.addObject(1, AutoMountDialog::Disk, QStringLiteral("\\Device\\HarddiskVolume3"), 'F', {});
    dialog.addObject(2, AutoMountDialog::Disk, QStringLiteral("\\Device\\HarddiskVolume4"), 0, QStringLiteral("Stick"));
    EXPECT_EQ(dialog.findChild<QTableView*>()->model()->rowCount(), 3);
    EXPECT_EQ(cell(dialog, 0, Location), QStringLiteral("schlüssel.ovk"));
    EXPECT_EQ(cell(dialog, 0, Location, Qt::ToolTipRole), QStringLiteral("C:\\Мои\\schlüssel.ovk"));
    EXPECT_EQ(cell(dialog, 1, Location), QStringLiteral("\\Device\\HarddiskVolume3"));
    EXPECT_EQ(cell(dialog, 0, Letter), QStringLiteral("E [Data]"));
    EXPECT_EQ(cell(dialog, 1, Letter), QStringLiteral("F [ ]"));
    EXPECT_EQ(cell(dialog, 2, Letter), QString());
    dialog.setObjectState(2, AutoMountDialog::Disk, AutoMountDialog::Opened, 'G');
    EXPECT_EQ(cell(dialog, 2, Letter), QStringLiteral("G [Stick]"));
}

TEST(AutoMountDialog, ComesUpForAFailureAndLetsItBeRepeated)
{
    AutoMountDialog dialog(true);
    QSignalSpy quit(&dialog, &AutoMountDialog::signalQuit);
    std::vector<uint32_t> repeated;
    QObject::connect(&dialog, &AutoMountDialog::signalRepeatMount, [&](uint32_t id) { repeated.push_back(id); });
    for (uint32_t id : {1, 2})
        dialog.addObject(id, AutoMountDialog::Container, QStringLiteral("C:\\%1.ovk").arg(id), 0, {});
    dialog.minimizeToTray();
    dialog.setObjectState(1, AutoMountDialog::Container, AutoMountDialog::Opened, 'E');
    EXPECT_FALSE(dialog.isVisible());
    EXPECT_FALSE(repeat_button(dialog, 0)->isEnabled());
    dialog.setObjectState(2, AutoMountDialog::Container, AutoMountDialog::Failed);
    EXPECT_TRUE(dialog.isVisible());
    dialog.finish();
    EXPECT_TRUE(dialog.isNeeded());
    EXPECT_FALSE(WindowUser::find_button(dialog, "Stop")->isEnabled());

    WindowUser::click(*repeat_button(dialog, 1));
    EXPECT_EQ(repeated, std::vector<uint32_t>{2});
    EXPECT_EQ(cell(dialog, 1, State), QStringLiteral("Opening..."));
    EXPECT_FALSE(repeat_button(dialog, 1)->isEnabled());
    EXPECT_TRUE(quit.isEmpty());
    dialog.setObjectState(2, AutoMountDialog::Container, AutoMountDialog::Opened, 'F');
    dialog.finish();
    EXPECT_TRUE(quit.wait()) << "all is done";
    EXPECT_FALSE(dialog.isVisible());
}

TEST(AutoMountDialog, ClosesToTheTrayIfThereIsOne)
{
    for (const bool has_tray : {true, false}) {
        AutoMountDialog dialog(has_tray);
        QSignalSpy quit(&dialog, &AutoMountDialog::signalQuit), help(&dialog, &AutoMountDialog::signalHelpRequested);
        dialog.addObject(1, AutoMountDialog::Container, QStringLiteral("C:\\a.ovk"), 0, {});
        WindowUser::open(dialog);
        WindowUser::press(Qt::Key_Escape);
        EXPECT_TRUE(dialog.isVisible());
        WindowUser::press(Qt::Key_F1);
        EXPECT_EQ(help.count(), 1);
        WindowUser::click(dialog, "Close");
        EXPECT_FALSE(dialog.isVisible());
        EXPECT_EQ(quit.count(), has_tray ? 0 : 1);
    }
}

TEST(Pictures, AutoMountDialog)
{
    show_in_every_language([] {
        auto* dialog = new AutoMountDialog(true);
        for (uint32_t id = 0; id < 5; ++id) {
            dialog->addObject(id, AutoMountDialog::Container, QStringLiteral("C:\\Users\\Anna\\Отчёт %1.ovk").arg(2020 + id), 'E',
                              QStringLiteral("Daten"));
            dialog->setObjectState(id, AutoMountDialog::Container, AutoMountDialog::ObjectState(id), char('E' + id));
        }
        dialog->hide();
        return dialog;
    });
}
