#include "objectwindows/tiles/ObjectList.h"
#include "objectwindows/tiles/ObjectWidget.h"

#include <QListWidget>
#include <QPointer>
#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

const QString type_name = QStringLiteral("Cryptodisk");

ObjectFullInfo object(uint32_t id, int state = ObjectFullInfo::Closed)
{
    ObjectFullInfo info;
    info.id = id;
    info.state = state;
    return info;
}

// A list whose tiles stand in a view, as the main window has them.
struct TileList : testing::Test {
    TileList()
    {
        QObject::connect(&list, &ObjectList::signalObjectAdded, &view, [this](QListWidgetItem* item, QWidget* tile) {
            view.addItem(item);
            view.setItemWidget(item, tile);
        });
        QObject::connect(&list, &ObjectList::signalObjectRemoved, &view, [this](QListWidgetItem* item) {
            removed_rows.push_back(view.row(item));
            delete item;
        });
        QObject::connect(&list, &ObjectList::signalCurrentObjectInfoUpdated, &view,
                         [this](const ObjectFullInfo& info) { updated.push_back(info.id); });
    }

    void report(QList<ObjectFullInfo> objects) { list.updateObjects(type_name, objects); }

    std::vector<uint32_t> shown() const
    {
        std::vector<uint32_t> ids;
        for (const ObjectWidget* tile : list.tiles())
            ids.push_back(tile->objectInfo().id);
        return ids;
    }

    QListWidget view;
    ObjectList list;
    std::vector<int> removed_rows;
    std::vector<uint32_t> updated;
};

}

TEST_F(TileList, FollowsWhatTheServiceReports)
{
    report({object(1), object(2), object(3), object(4), object(5)});
    EXPECT_EQ(view.count(), 5);
    ObjectWidget* fifth = list.findObject(5);

    // Neighbours go in one pass, what stays is updated in its place, what is new comes last.
    QList<ObjectFullInfo> objects{object(7), object(5, ObjectFullInfo::Open), object(2), object(1), object(7, ObjectFullInfo::Open)};
    list.updateObjects(type_name, objects);
    EXPECT_THAT(shown(), ElementsAre(1, 2, 5, 7));
    EXPECT_THAT(removed_rows, ElementsAre(2, 2));
    EXPECT_EQ(list.findObject(5), fifth);
    EXPECT_EQ(fifth->objectInfo().state, ObjectFullInfo::Open);
    EXPECT_EQ(list.findObject(7)->objectInfo().state, ObjectFullInfo::Closed) << "the first of two with one number counts";
    EXPECT_EQ(objects.size(), 2) << "the caller is left with the new ones";

    report({});
    EXPECT_THAT(shown(), IsEmpty());
    EXPECT_EQ(view.count(), 0);
}

TEST_F(TileList, KeepsTheCurrentObjectUntilItIsGone)
{
    report({object(1), object(2)});
    list.setCurrentObject(list.findObject(2));
    report({object(1), object(2)});
    report({object(2), object(1)});
    EXPECT_THAT(updated, ElementsAre(2, 2)) << "told at every update, changed or not";
    report({object(1)});
    EXPECT_EQ(list.currentObject(), nullptr);
    EXPECT_EQ(updated.size(), 2u);
}

TEST_F(TileList, HoldsOutWhenReceiversChangeItDuringAnUpdate)
{
    report({object(1), object(2), object(3)});
    list.setCurrentObject(list.findObject(1));
    const auto meddle = QObject::connect(&list, &ObjectList::signalCurrentObjectInfoUpdated, &view, [this] {
        list.removeObject(2); // the user removed it meanwhile
        report({}); // another refresh, by the events that ran
    });
    report({object(1), object(2), object(3), object(4)});
    QObject::disconnect(meddle);
    EXPECT_THAT(shown(), ElementsAre(1, 3, 4));

    QObject::connect(&list, &ObjectList::signalObjectAdded, &view, [this](QListWidgetItem*, QWidget*) { list.removeObject(9); });
    EXPECT_EQ(list.addObject(type_name, object(9)), nullptr) << "its receiver did not want it";
    EXPECT_THAT(shown(), ElementsAre(1, 3, 4));
}

TEST_F(TileList, IsCopiedForAMenuAndLeavesNothingBehind)
{
    report({object(1), object(2, ObjectFullInfo::Open), object(3, ObjectFullInfo::Open), object(4, ObjectFullInfo::Opening)});
    ObjectList copy;
    copy = list;
    EXPECT_EQ(copy.tiles().size(), 4);
    EXPECT_NE(copy.findObject(1), list.findObject(1));
    EXPECT_EQ(copy.findObject(2)->typeName(), type_name);

    QList<ObjectWidget*> found{nullptr};
    copy.getOpenedObjects(found);
    EXPECT_THAT(found, ElementsAre(copy.findObject(2), copy.findObject(3)));
    copy.getClosedObjects(found);
    EXPECT_THAT(found, ElementsAre(copy.findObject(1)));

    const QPointer tile = copy.findObject(1);
    copy.clear();
    EXPECT_FALSE(tile);
    EXPECT_EQ(view.count(), 4) << "the tiles of the window are others";

    ObjectList& same = list;
    list = same;
    EXPECT_THAT(shown(), ElementsAre(1, 2, 3, 4));
}

TEST_F(TileList, PassesOnWhatUsersDoWithTheTiles)
{
    std::vector<uint32_t> heard;
    for (const auto signal : {&ObjectList::signalClicked, &ObjectList::signalDoubleClicked, &ObjectList::signalKeyDelete})
        QObject::connect(&list, signal, &view, [&](uint32_t id) { heard.push_back(id); });
    report({object(5)});
    ObjectWidget* tile = list.findObject(5);
    emit tile->signalClicked(5);
    emit tile->signalDoubleClicked(6);
    emit tile->signalKeyDelete(7);
    EXPECT_THAT(heard, ElementsAre(5, 6, 7));
}
