#include "mainwindow/pages/ObjectView.h"

#include "objectwindows/tiles/ObjectList.h"
#include "objectwindows/tiles/ObjectWidget.h"
#include "tests/windows/WindowUser.h"

#include <QApplication>
#include <QDropEvent>
#include <QMenu>
#include <QMimeData>
#include <QPushButton>
#include <QTest>
#include <QUrl>
#include <QVBoxLayout>
#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct View : testing::Test {
    View() : list(&menu, {})
    {
        QObject::connect(&list, &ObjectList::signalObjectAdded, &view, &ObjectView::addObjectItem);
        QObject::connect(&list, &ObjectList::signalObjectRemoved, &view, &ObjectView::removeObjectItem);
        QObject::connect(&list, &ObjectList::signalClicked, &view, [this](uint32_t id) { clicked.push_back(id); });
        QObject::connect(&view, &ObjectView::signalAddCryptoObjects, [this](const QStringList& paths) { dropped = paths; });
        WindowUser::open(view);
    }

    void report(std::initializer_list<uint32_t> ids)
    {
        clicked.clear();
        QList<ObjectFullInfo> objects;
        for (const uint32_t id : ids) {
            objects.append(ObjectFullInfo());
            objects.last().id = id;
        }
        list.updateObjects(QStringLiteral("Cryptodisk"), objects);
    }

    // The look tells the user which one it is.
    std::vector<uint32_t> selected() const
    {
        std::vector<uint32_t> ids;
        for (const ObjectWidget* tile : list.tiles())
            if (tile->styleSheet().contains(QStringLiteral("selected")))
                ids.push_back(tile->objectInfo().id);
        return ids;
    }

    // False when the view refuses it.
    bool drop(const QMimeData& data)
    {
        QDragEnterEvent enter({50, 50}, Qt::CopyAction, &data, Qt::LeftButton, Qt::NoModifier);
        QApplication::sendEvent(view.viewport(), &enter);
        if (!enter.isAccepted())
            return false;
        QDropEvent drop({50, 50}, Qt::CopyAction, &data, Qt::LeftButton, Qt::NoModifier);
        QApplication::sendEvent(view.viewport(), &drop);
        return true;
    }

    QMenu menu;
    ObjectList list;
    ObjectView view;
    std::vector<uint32_t> clicked;
    QStringList dropped;
};

}

TEST_F(View, SelectsWhatWasAddedLast)
{
    EXPECT_EQ(view.currentObjectMenu(), nullptr);
    report({1, 2});
    EXPECT_THAT(clicked, ElementsAre(1, 2));
    EXPECT_THAT(selected(), ElementsAre(2));
    EXPECT_TRUE(list.findObject(2)->hasFocus());
    EXPECT_TRUE(list.findObject(2)->isVisible());
    EXPECT_EQ(view.currentObjectMenu(), &menu);
}

TEST_F(View, AsksOnlyForTheLastOfManyThatComeTogether)
{
    view.addTogether([this] { report({1, 2, 3}); });
    EXPECT_THAT(clicked, ElementsAre(3));
    EXPECT_THAT(selected(), ElementsAre(3));
    WindowUser::click(*list.findObject(1));
    view.addTogether([this] { report({1, 2, 3}); }); // nothing new
    EXPECT_THAT(clicked, IsEmpty());
    EXPECT_THAT(selected(), ElementsAre(1));
}

TEST_F(View, SelectsTheFirstWhenOneIsRemoved)
{
    report({1, 2, 3});
    report({1, 3}); // not the current one
    EXPECT_THAT(clicked, ElementsAre(1));
    EXPECT_THAT(selected(), ElementsAre(1));
    report({3}); // the current one
    EXPECT_THAT(clicked, ElementsAre(3));
    view.selectFirstItem();
    EXPECT_THAT(clicked, ElementsAre(3, 3));
    report({});
    EXPECT_THAT(clicked, IsEmpty());
    EXPECT_EQ(view.count(), 0);
}

TEST_F(View, IsUsedWithMouseAndKeyboard)
{
    std::string topic;
    QObject::connect(&view, &ObjectView::signalHelpRequested, [&](const QString& id) { topic = id.toStdString(); });
    report({1, 2, 3});
    clicked.clear();
    WindowUser::click(*list.findObject(1));
    WindowUser::press(Qt::Key_Right);
    EXPECT_THAT(clicked, ElementsAre(1, 2));
    EXPECT_THAT(selected(), ElementsAre(2));

    report({});
    view.setFocus();
    WindowUser::press(Qt::Key_F1);
    EXPECT_EQ(topic, "navigator");
}

TEST_F(View, LeavesTheKeyboardWithTheSelectedTile)
{
    int opened = 0;
    QObject::connect(&list, &ObjectList::signalDoubleClicked, [&](uint32_t id) { opened += id == 1; });
    QWidget window;
    auto* before = new QPushButton;
    auto* after = new QPushButton;
    auto* rows = new QVBoxLayout(&window);
    for (QWidget* widget : std::initializer_list<QWidget*>{before, &view, after})
        rows->addWidget(widget);
    WindowUser::open(window);
    report({1, 2});
    WindowUser::click(*list.findObject(1));

    const std::pair<const char*, std::function<void()>> ways[] = {
        {"a click beside the tiles", [&] { QTest::mouseClick(view.viewport(), Qt::LeftButton, {}, view.viewport()->rect().bottomRight()); }},
        {"Tab", [&] { before->setFocus(); WindowUser::press(Qt::Key_Tab); }},
        {"Shift+Tab", [&] { after->setFocus(); WindowUser::press(Qt::Key_Tab, Qt::ShiftModifier); }},
        {"minimizing", [&] { window.showMinimized(); QCoreApplication::processEvents(); window.showNormal(); WindowUser::open(window); }},
        {"the tray", [&] { window.hide(); WindowUser::open(window); }},
    };
    int expected = 0;
    for (const auto& [way, act] : ways) {
        SCOPED_TRACE(way);
        act();
        WindowUser::press(Qt::Key_Return);
        EXPECT_EQ(opened, ++expected);
    }
    WindowUser::press(Qt::Key_Tab);
    EXPECT_TRUE(after->hasFocus());
    WindowUser::press(Qt::Key_Tab, Qt::ShiftModifier);
    WindowUser::press(Qt::Key_Tab, Qt::ShiftModifier);
    EXPECT_TRUE(before->hasFocus()) << "there must be a way out";
    view.setParent(nullptr);
}

TEST_F(View, HasNoKeyboardWhileAnotherPageShows)
{
    bool opened = false;
    QObject::connect(&list, &ObjectList::signalDoubleClicked, [&] { opened = true; });
    QWidget window;
    view.setParent(&window);
    view.show();
    WindowUser::open(window);
    report({1});
    view.hide();
    WindowUser::press(Qt::Key_Return);
    EXPECT_FALSE(opened);
    view.setParent(nullptr);
}

TEST_F(View, HoldsOutWhenAClickRemovesTheTile)
{
    report({1, 2});
    QObject::connect(&list, &ObjectList::signalClicked, &view, [this](uint32_t id) {
        if (id == 1)
            list.removeObject(1); // the service does not know it any more
    });
    QTest::mousePress(list.findObject(1), Qt::LeftButton);
    EXPECT_THAT(selected(), ElementsAre(2));
}

TEST_F(View, TakesFilesThatAreDropped)
{
    QMimeData text;
    text.setText(QStringLiteral("C:\\a.ovk"));
    EXPECT_FALSE(drop(text));

    QMimeData sites;
    sites.setUrls({QUrl(QStringLiteral("http://www.morvelin.example/a.ovk"))});
    EXPECT_TRUE(drop(sites));
    EXPECT_THAT(dropped, IsEmpty());

    QMimeData files;
    files.setUrls({QUrl::fromLocalFile(QStringLiteral("C:/Ж.ovk")), sites.urls().first(), QUrl::fromLocalFile(QStringLiteral("C:/b.ovk"))});
    EXPECT_TRUE(drop(files));
    EXPECT_THAT(dropped, ElementsAre(QStringLiteral("C:/Ж.ovk"), QStringLiteral("C:/b.ovk")));
}
