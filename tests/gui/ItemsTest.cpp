#include "gui/items/CellButtons.h"
#include "gui/items/SortFilterProxyModel.h"
#include "gui/text/Texts.h"
#include "tests/windows/WindowUser.h"

#include <QStandardItemModel>
#include <QToolButton>
#include <gtest/gtest.h>

namespace {

QString shown(const QAbstractItemModel& model)
{
    QStringList rows;
    for (int row = 0; row < model.rowCount(); ++row)
        rows += model.index(row, 0).data().toString();
    return rows.join(QLatin1Char(' '));
}

void add(QStandardItemModel& model, int kind, const char* text)
{
    model.appendRow(new StandardItem(kind, QString::fromLatin1(text)));
}

}

TEST(SortFilterProxyModel, ListsFoldersFirstAndHidesFilesOfOtherKinds)
{
    QStandardItemModel entries;
    add(entries, StandardItem::File, "b.doc");
    add(entries, StandardItem::File, "A.TXT");
    add(entries, StandardItem::Folder, "z");
    add(entries, StandardItem::Folder, "..");
    add(entries, StandardItem::Folder, "a");
    SortFilterProxyModel model;
    model.setSourceModel(&entries);
    model.sort(0);
    EXPECT_EQ(shown(model), QStringLiteral(".. a z A.TXT b.doc"));
    model.setSuffixes({QStringLiteral("txt")});
    EXPECT_EQ(shown(model), QStringLiteral(".. a z A.TXT"));
    model.setSuffixes({QStringLiteral("txt"), QStringLiteral("*")});
    EXPECT_EQ(shown(model), QStringLiteral(".. a z A.TXT b.doc"));
    model.sort(0, Qt::DescendingOrder);
    EXPECT_TRUE(shown(model).endsWith(QStringLiteral("b.doc A.TXT")));
}

TEST(SortFilterProxyModel, SortsNumbersAsNumbers)
{
    QStandardItemModel table;
    for (const uint64_t size : {20480, 1048576, 2048}) {
        auto* value = new StandardItem(StandardItem::Value, QString::number(size));
        value->setSortValue(size);
        table.appendRow({value, new StandardItem(StandardItem::Size, sizeToText(size))});
    }
    SortFilterProxyModel model;
    model.setSourceModel(&table);
    for (const int column : {0, 1}) {
        model.sort(column);
        EXPECT_EQ(shown(model), QStringLiteral("2048 20480 1048576"));
    }
}

TEST(CellButtons, TellTheRowAndTheAction)
{
    StandardItem item(StandardItem::Text, QString());
    CellButtons buttons(&item, {{0, {}, QStringLiteral("Show"), {}, 1}, {28, {}, QStringLiteral("Remove"), {}, 7}});
    buttons.resize(60, 24);
    WindowUser::open(buttons);
    std::vector<std::pair<QStandardItem*, int>> clicks;
    QObject::connect(&buttons, &CellButtons::SignalActionButton,
                     [&](QStandardItem* row, int action) { clicks.emplace_back(row, action); });
    QToolButton* remove = buttons.findChildren<QToolButton*>()[1];
    WindowUser::click(*remove);
    EXPECT_EQ(clicks, (std::vector<std::pair<QStandardItem*, int>>{{&item, 7}}));
    buttons.setButtonEnabled(false, 7);
    EXPECT_FALSE(remove->isEnabled());
    EXPECT_TRUE(buttons.buttonsEnabled());
    EXPECT_FALSE(CellButtons().buttonsEnabled());
}
