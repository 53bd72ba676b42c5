#include "common/settings/ProductInfo.h"
#include "gui/windows/SharpScreens.h"
#include "mainwindow/pages/AboutDlg.h"
#include "mainwindow/pages/LicDlg.h"
#include "mainwindow/pages/ObjectView.h"
#include "mainwindow/pages/PluginList.h"
#include "mainwindow/pages/SkiffLauncher.h"
#include "mainwindow/pages/StartPageNav.h"
#include "mainwindow/pages/StatusLabel.h"
#include "objectwindows/tiles/InfoWidget.h"
#include "objectwindows/tiles/ObjectList.h"
#include "objectwindows/tiles/ObjectWidget.h"
#include "objectwindows/tiles/StartPageWidget.h"
#include "tests/windows/Pictures.h"

#include <QApplication>
#include <QStatusBar>
#include <QVBoxLayout>
#include <gtest/gtest.h>

namespace {

int language()
{
    return int(get_product_info().language);
}

// The object area of the main window, with its list of tiles.
class ObjectPage final : public QWidget {
public:
    ObjectPage()
        : m_list(nullptr, sharpPicture(QStringLiteral(":/cont_plugin/container.png"))), m_view(new ObjectView), m_panel(new InfoWidget)
    {
        auto* rows = new QVBoxLayout(this);
        rows->addWidget(m_view);
        rows->addWidget(m_panel);
        connect(&m_list, &ObjectList::signalObjectAdded, m_view, &ObjectView::addObjectItem);
        m_panel->retranslateUi();
        resize(760, 560);
    }

    ObjectWidget* add(int state, uint64_t size, char letter, const QString& label, int transform_type = 0)
    {
        ObjectFullInfo info;
        info.id = uint32_t(m_list.tiles().size());
        info.state = state;
        info.size = size;
        info.letter = letter;
        info.label = label;
        info.transformType = transform_type;
        info.transformed = size / 100 * 37;
        return m_list.addObject(QStringLiteral("Cryptocontainer"), info);
    }
    void describe(const InfoWidgetData& data) { m_panel->setObjectInfo(data); }

private:
    ObjectList m_list;
    ObjectView* m_view;
    InfoWidget* m_panel;
};

}

TEST(Pictures, Objects)
{
    show_in_every_language([] {
        auto* page = new ObjectPage;
        page->add(ObjectFullInfo::Open, 1536ull << 20, 'e', QStringLiteral("Letters"));
        page->add(ObjectFullInfo::Closed, 20ull << 30, 0, QStringLiteral("Photographs"));
        ObjectWidget* hovered = page->add(ObjectFullInfo::Unavailable, 700ull << 20, 0, QString());
        page->add(ObjectFullInfo::Opening, 5 << 20, 'w', QStringLiteral("WWWWWWWWWW"));
        page->add(ObjectFullInfo::Open, 500ull << 30, 'g', QStringLiteral("Archive"), ObjectFullInfo::Encrypting);
        page->add(ObjectFullInfo::Closed, 3ull << 30, 0, QStringLiteral("Accounts"));
        InfoWidgetData data;
        data.location = QStringLiteral("C:/Users/Somebody/Documents/A folder with a long name/Another one/Accounts.ovk");
        data.icon = sharpPicture(QStringLiteral(":/cont_plugin/container.png"));
        data.version = QStringLiteral("0.4");
        data.algorithm = QStringLiteral("GOST 28147-89");
        data.password = data.certificate = true;
        data.description = QStringLiteral("What the accountants need until the end of the year.");
        data.creationDate = QStringLiteral("24.12.2026 18:30:00");
        page->describe(data);
        QEvent enter(QEvent::Enter);
        QApplication::sendEvent(hovered, &enter);
        return page;
    });
}

TEST(Pictures, StartPage)
{
    show_in_every_language([] {
        const int language_of_user = language();
        auto* page = new StartPageNav;
        page->retranslateUi(language_of_user);
        auto* launcher = new SkiffLauncher(page);
        page->addFunctionWidget(launcher->archiveButton());
        page->addFunctionWidget(launcher->sfxArchiveButton());
        for (const char* kind : {"disk", "cont"}) {
            auto* button = new StartPageWidget(sharpPicture(QStringLiteral(":/%1_plugin/start_icon.png").arg(QLatin1String(kind))));
            button->setText(QStringLiteral("Cryptodisks"));
            page->addFunctionWidget(button);
        }
        launcher->setPermissions(Permissions(Permissions::CreateArchives));
        QEvent enter(QEvent::Enter);
        QApplication::sendEvent(launcher->archiveButton(), &enter);
        page->resize(700, 560);
        return page;
    });
}

TEST(Pictures, About)
{
    show_in_every_language([] { return new AboutDlg(language()); });
}

TEST(Pictures, Licences)
{
    show_in_every_language([] { LicDlg().showNotices(); });
}

TEST(Pictures, Plugins)
{
    show_in_every_language([] {
        auto* list = new PluginList;
        list->setPluginNames({QStringLiteral("Cryptodisk manager 1.0"), QStringLiteral("Cryptocontainer manager 1.0"),
                              QCoreApplication::translate("WindowDialogs", "%1 is not loaded: it belongs to another version of the program. "
                                                                           "Please install the program again.")
                                  .arg(QStringLiteral("relay_plugin.dll 21.10.0.0"))});
        list->retranslateUi();
        return list;
    });
}

TEST(Pictures, ControlCenter)
{
    show_in_every_language([] {
        auto* bar = new QStatusBar;
        auto* label = new StatusLabel;
        label->setStatus(QStringLiteral("server-of-the-main-office"), StatusLabel::ControlCenter, StatusLabel::Connected);
        bar->addPermanentWidget(label);
        bar->resize(500, 30);
        return bar;
    });
}
