#include "mainwindow/window/view/CentralArea.h"

#include "gui/plugins/VSKPluginInterface.h"
#include "mainwindow/commands/ObjectMenus.h"
#include "mainwindow/pages/ObjectView.h"
#include "mainwindow/pages/SkiffLauncher.h"
#include "mainwindow/pages/StartPageNav.h"
#include "mainwindow/window/view/WindowCommands.h"

#include <QVBoxLayout>

CentralArea::CentralArea(QMainWindow& window, WindowCommands& commands, ObjectMenus& object_menus)
    : QWidget(&window),
      m_window(window),
      m_commands(commands),
      m_object_menus(object_menus),
      m_layout(new QVBoxLayout(this)),
      m_start_page(new StartPageNav(this)),
      m_object_area(new QWidget(this)),
      m_objects(new ObjectView(m_object_area))
{
    auto* object_layout = new QVBoxLayout(m_object_area);
    object_layout->setContentsMargins({});
    object_layout->addWidget(m_objects);
    m_layout->addWidget(m_start_page);
    m_layout->addWidget(m_object_area);
    m_start_page->hide();

    connect(m_objects, &ObjectView::signalHelpRequested, this, &CentralArea::signalHelpRequested);
    connect(m_objects, &ObjectView::signalAddCryptoObjects, this, &CentralArea::signalAddCryptoObjects);
}

bool CentralArea::isStartPageShown() const
{
    return !m_start_page->isHidden(); // the main window itself may be hidden
}

void CentralArea::showStartPage(const QList<VSKPluginInterface*>& plugins, const SkiffLauncher& archives)
{
    m_commands.actionsMenu->menuAction()->setVisible(false);
    m_commands.mainToolBar->hide();
    if (m_tool_bar)
        m_tool_bar->hide();
    if (isStartPageShown())
        return;
    m_object_area->hide();
    m_layout->setContentsMargins({});
    if (archives.isAvailable()) {
        m_start_page->addFunctionWidget(archives.archiveButton());
        m_start_page->addFunctionWidget(archives.sfxArchiveButton());
    }
    for (VSKPluginInterface* plugin : plugins)
        m_start_page->addFunctionWidget(plugin->startPageButton());
    m_start_page->show();
}

void CentralArea::showObjectList()
{
    m_commands.actionsMenu->menuAction()->setVisible(true);
    m_start_page->hide();
    m_layout->setContentsMargins(5, 5, 5, 5);
    m_commands.mainToolBar->show();
    m_object_area->show();
    m_objects->selectFirstItem();
}

void CentralArea::retranslateUi(int language)
{
    m_start_page->retranslateUi(language);
}

void CentralArea::addItem(QListWidgetItem* item, QWidget* tile)
{
    if (m_objects->row(item) >= 0)
        return;
    if (isStartPageShown())
        showObjectList();
    m_objects->addObjectItem(item, tile);
    m_commands.actionsMenu->setEnabled(!m_commands.actionsMenu->isEmpty());
    m_object_menus.setCloseAllEnabled(true);
}

void CentralArea::addTogether(const std::function<void()>& add)
{
    m_objects->addTogether(add);
}

void CentralArea::deleteItem(QListWidgetItem* item)
{
    m_objects->removeObjectItem(item);
    if (m_objects->count() > 0)
        return;
    m_commands.actionsMenu->setEnabled(false);
    m_object_menus.setCloseAllEnabled(false);
    if (m_tool_bar)
        m_tool_bar->hide();
}

void CentralArea::selectFirstItem()
{
    m_objects->selectFirstItem();
}

void CentralArea::selectObject(QWidget* panel, QToolBar* tool_bar)
{
    if (isStartPageShown())
        return;
    takeActionsOfSelectedObject();
    setPanel(panel);
    setToolBar(tool_bar);
}

QSize CentralArea::minimumSizeHint() const
{
    constexpr int minimum_width = 524; // the texts of the start page may need more
    return QWidget::minimumSizeHint().expandedTo({minimum_width, 0});
}

void CentralArea::takeActionsOfSelectedObject()
{
    const QMenu* menu = m_objects->currentObjectMenu();
    QMenu& actions = *m_commands.actionsMenu;
    if (!menu || menu->actions() == actions.actions())
        return;
    actions.clear();
    actions.addActions(menu->actions());
    actions.setEnabled(!actions.isEmpty());
}

void CentralArea::setPanel(QWidget* panel)
{
    if (panel == m_panel)
        return;
    if (m_panel) {
        m_object_area->layout()->removeWidget(m_panel);
        m_panel->hide();
    }
    m_panel = panel;
    if (m_panel) {
        m_object_area->layout()->addWidget(m_panel);
        m_panel->show();
    }
}

void CentralArea::setToolBar(QToolBar* tool_bar)
{
    if (tool_bar != m_tool_bar) {
        if (m_tool_bar)
            m_window.removeToolBar(m_tool_bar);
        m_tool_bar = tool_bar;
        if (m_tool_bar) {
            m_tool_bar->setFloatable(false);
            m_window.addToolBar(m_tool_bar);
        }
    }
    if (m_tool_bar)
        m_tool_bar->setVisible(m_objects->count() > 0);
}
