#include "objectwindows/tiles/ObjectWidget.h"
#include "tests/windows/WindowUser.h"

#include <QAction>
#include <QFile>
#include <QLabel>
#include <QListWidget>
#include <QMenu>
#include <QTest>
#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Tile : testing::Test {
    Tile()
    {
        view.setSelectionMode(QAbstractItemView::NoSelection);
        view.resize(500, 300);
        menu.addAction(QStringLiteral("Open"));
        tile = add();
        info.id = 12;
        info.state = ObjectFullInfo::Closed;
        const auto record = [this](const char* what) { return [this, what](uint32_t id) { heard.push_back(what + std::to_string(id)); }; };
        QObject::connect(tile, &ObjectWidget::signalClicked, record("click "));
        QObject::connect(tile, &ObjectWidget::signalDoubleClicked, record("open "));
        QObject::connect(tile, &ObjectWidget::signalKeyDelete, record("delete "));
        QObject::connect(tile, &ObjectWidget::signalHelpRequested,
                         [this](const QString& topic) { heard.push_back("help " + topic.toStdString()); });
    }

    ObjectWidget* add()
    {
        auto* item = new QListWidgetItem(&view);
        item->setSizeHint({180, 110});
        auto* made = new ObjectWidget(item);
        made->setTypeInfo(QStringLiteral("Cryptodisk"), {}, &menu);
        view.setItemWidget(item, made);
        return made;
    }

    // What stands on it.
    std::vector<std::string> captions() const
    {
        std::vector<std::string> texts;
        for (const QLabel* label : tile->findChildren<QLabel*>())
            if (!label->isHidden() && !label->text().isEmpty())
                texts.push_back(label->text().toStdString());
        std::sort(texts.begin(), texts.end());
        return texts;
    }

    QMenu menu;
    QListWidget view;
    ObjectWidget* tile;
    ObjectFullInfo info;
    std::vector<std::string> heard;
};

}

TEST_F(Tile, TellsWhatTheObjectIs)
{
    info.size = 1536;
    info.letter = 'e';
    info.label = QStringLiteral("Letters");
    tile->setObjectInfo(info);
    EXPECT_THAT(captions(), ElementsAre("1,50 Kbytes", "Cryptodisk", "E:", "[Letters]"));
    EXPECT_EQ(tile->accessibleName().toStdString(), "Cryptodisk, e, Letters, Closed") << "what a screen reader says";

    info.letter = 0;
    info.label = QStringLiteral("Letters1");
    tile->setObjectInfo(info);
    EXPECT_THAT(captions(), ElementsAre("1,50 Kbytes", "Cryptodisk", "[Letters...]"));

    info.label.clear();
    tile->setObjectInfo(info);
    EXPECT_THAT(captions(), ElementsAre("1,50 Kbytes", "Cryptodisk", "[ ]"));

    info.size = 0; // as of a stick that is away
    info.state = ObjectFullInfo::Unavailable;
    tile->setObjectInfo(info);
    EXPECT_THAT(captions(), ElementsAre("Cryptodisk", "[ ]"));
}

TEST_F(Tile, ToolTipShowsNamesFromOutsideAsText)
{
    info.location = QStringLiteral("C:\\<img src=x>%7.ovk");
    info.label = QStringLiteral("<b>Letters</b>");
    info.letter = 'E';
    tile->setObjectInfo(info);
    const std::string tip = tile->toolTip().toStdString();
    EXPECT_EQ(tip, "<b>Type:</b> Cryptodisk<br><b>Location:</b> C:\\&lt;img src=x&gt;%7.ovk<br><b>Letter:</b> E "
                   "[&lt;b&gt;Letters&lt;/b&gt;]<br><b>Size:</b> 0 bytes<br><b>State:</b> Closed<br>"
                   "<b>GUID:</b> 00000000-0000-0000-0000-000000000000");
    tile->setTypeName(QStringLiteral("Криптодиск"));
    EXPECT_TRUE(tile->toolTip().contains(QStringLiteral("Криптодиск")));
}

TEST_F(Tile, CountsWhatIsEncryptedInPlace)
{
    struct Case {
        uint64_t size, transformed;
        const char* shown;
    };
    info.state = ObjectFullInfo::Open;
    info.transformType = ObjectFullInfo::Encrypting;
    for (const auto& [size, transformed, shown] :
         {Case{1000, 370, "[37%]"}, Case{0, 5, "[0%]"}, Case{50, 20, "[20%]"}, Case{199, 199, "[100%]"},
          Case{uint64_t(8) << 40, uint64_t(4) << 40, "[50%]"}}) {
        info.size = size;
        info.transformed = transformed;
        tile->setObjectInfo(info);
        EXPECT_THAT(captions(), testing::Contains(shown)) << size;
        EXPECT_TRUE(tile->toolTip().endsWith(QStringLiteral(" %1 complete").arg(QLatin1String(shown).mid(1).chopped(1))));
    }
    for (const auto& [state, transformation] : {std::pair(ObjectFullInfo::Open, 2), std::pair(ObjectFullInfo::Closed, 1)}) {
        info.state = state;
        info.transformType = transformation;
        tile->setObjectInfo(info);
        EXPECT_THAT(captions(), testing::Not(testing::Contains("[50%]")));
        EXPECT_FALSE(tile->toolTip().contains(QStringLiteral("complete")));
    }

    info.state = ObjectFullInfo::Open;
    tile->setObjectInfo(info);
    EXPECT_THAT(captions(), testing::Contains("[50%]"));
    tile->setState(ObjectFullInfo::Closed); // before the service tells
    EXPECT_THAT(captions(), testing::Not(testing::Contains("[50%]")));
}

TEST_F(Tile, KeepsItsStateWhileTheObjectIsUpdated)
{
    tile->setObjectInfo(info);
    info.state = ObjectFullInfo::Updating;
    info.size = 5;
    tile->setObjectInfo(info);
    tile->setState(ObjectFullInfo::Updating);
    EXPECT_EQ(tile->objectInfo().state, ObjectFullInfo::Closed);
    EXPECT_EQ(tile->objectInfo().size, 5u);
    EXPECT_TRUE(tile->toolTip().contains(QStringLiteral("Closed")));
}

TEST_F(Tile, TellsItsNewStateAndLetterBeforeTheServiceDoes)
{
    tile->setObjectInfo(info);
    tile->setState(ObjectFullInfo::Open);
    tile->setLetter('R');
    info = tile->objectInfo();
    tile->setObjectInfo(info); // the next refresh has no news
    EXPECT_TRUE(tile->toolTip().contains(QStringLiteral("<b>Letter:</b> R [ ]"))) << tile->toolTip().toStdString();
    EXPECT_TRUE(tile->toolTip().contains(QStringLiteral("<b>State:</b> Opened"))) << tile->toolTip().toStdString();
    EXPECT_EQ(tile->accessibleName().toStdString(), "Cryptodisk, R, Opened");
}

TEST_F(Tile, AnswersMouseAndKeyboard)
{
    tile->setObjectInfo(info);
    ObjectWidget* other = add();
    view.setCurrentItem(other->listItem());
    WindowUser::open(view);

    WindowUser::click(*tile);
    EXPECT_EQ(view.currentItem(), tile->listItem());
    EXPECT_THAT(heard, IsEmpty()) << "the first click only chooses";
    WindowUser::click(*tile);
    EXPECT_TRUE(tile->hasFocus());
    QTest::mouseDClick(tile, Qt::LeftButton);
    for (const Qt::Key key : {Qt::Key_Return, Qt::Key_Delete, Qt::Key_F1})
        WindowUser::press(key);
    EXPECT_THAT(heard, ElementsAre("click 12", "open 12", "open 12", "delete 12", "help navigator"));

    heard.clear();
    tile->setState(ObjectFullInfo::Open);
    WindowUser::press(Qt::Key_Delete);
    EXPECT_THAT(heard, IsEmpty()) << "an open object is not removed";
}

TEST_F(Tile, OneKeyPressAtATime)
{
    tile->setObjectInfo(info);
    WindowUser::open(view);
    tile->setFocus();
    QObject::connect(tile, &ObjectWidget::signalDoubleClicked, [] { WindowUser::press(Qt::Key_Return); }); // while its box is up
    WindowUser::press(Qt::Key_Return);
    EXPECT_THAT(heard, ElementsAre("open 12"));
}

TEST_F(Tile, ShowsTheMenuAndTakesItAlong)
{
    WindowUser::open(view);
    QTest::mouseClick(tile, Qt::RightButton);
    EXPECT_TRUE(menu.isVisible());
    delete tile;
    EXPECT_FALSE(menu.isVisible());
}

TEST_F(Tile, MayBeRemovedByItsOwnClick)
{
    tile->setObjectInfo(info);
    WindowUser::open(view);
    view.setCurrentItem(tile->listItem());
    QObject::connect(tile, &ObjectWidget::signalClicked, [this] { delete tile; });
    tile->selectObject();
    EXPECT_EQ(heard.size(), 1u);
}

TEST_F(Tile, ShowsAnOpenedDriveInExplorer)
{
    QFile::copy(QStringLiteral("mountcli.exe"), QStringLiteral("explorer.exe"));
    QFile started(QStringLiteral("explorer.txt"));
    started.remove();
    info.letter = 'R';
    tile->setObjectInfo(info);
    tile->slotShowExplorer(); // closed: nothing
    tile->showExplorerAfter(10);
    tile->setState(ObjectFullInfo::Open);
    EXPECT_TRUE(QTest::qWaitFor([&] { return started.size() > 0; }, 60000));
    ASSERT_TRUE(started.open(QIODevice::ReadOnly));
    EXPECT_TRUE(started.readAll().replace('"', "").simplified().endsWith("\\explorer.exe R:")); // the folder may have blanks
    started.close();
    QFile::remove(QStringLiteral("explorer.exe"));
}
