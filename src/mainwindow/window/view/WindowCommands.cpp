#include "mainwindow/window/view/WindowCommands.h"

#include "common/settings/ProductInfo.h"
#include "gui/plugins/VSKPluginInterface.h"
#include "mainwindow/commands/ObjectMenus.h"
#include "mainwindow/pages/SkiffLauncher.h"

#include <QMenuBar>

namespace {

bool edition_is_one_of(std::initializer_list<uint32_t> editions)
{
    return std::find(editions.begin(), editions.end(), get_product_info().edition) != editions.end();
}

QAction* checkable(QAction* action)
{
    action->setCheckable(true);
    return action;
}

}

struct WindowCommands::ActionText {
    QAction* const WindowCommands::*action;
    const char* text;
    const char* status_tip;
    const char* tool_tip = nullptr;
};

const WindowCommands::ActionText WindowCommands::action_texts[] = {
    {&WindowCommands::mainMenuAction, QT_TR_NOOP("Main menu"), QT_TR_NOOP("Go to main menu"), QT_TR_NOOP("Go to main menu")},
    {&WindowCommands::trayModeAction, QT_TR_NOOP("Minimize to tray"), QT_TR_NOOP("Minimize to tray")},
    {&WindowCommands::autostartAction, QT_TR_NOOP("Run on startup"), QT_TR_NOOP("Start navigator on system startup")},
    {&WindowCommands::pluginListAction, QT_TR_NOOP("Plugins list..."), QT_TR_NOOP("Show plugins list")},
    {&WindowCommands::logListAction, QT_TR_NOOP("Logs list..."), QT_TR_NOOP("Show logs list")},
    {&WindowCommands::parametersAction, QT_TR_NOOP("Parameters..."), nullptr},
    {&WindowCommands::aboutAction, QT_TR_NOOP("About..."), QT_TR_NOOP("Show the application's 'About' box")},
    {&WindowCommands::helpAction, QT_TR_NOOP("Help..."), QT_TR_NOOP("Show the application's help")},
    {&WindowCommands::exitAction, QT_TR_NOOP("Exit"), QT_TR_NOOP("Exit program")},
};

struct WindowCommands::MenuText {
    QMenu* const WindowCommands::*menu;
    const char* text;
};

const WindowCommands::MenuText WindowCommands::menu_texts[] = {
    {&WindowCommands::fileMenu, QT_TR_NOOP("&File")},       {&WindowCommands::createMenu, QT_TR_NOOP("&Create")},
    {&WindowCommands::addMenu, QT_TR_NOOP("&Add")},         {&WindowCommands::encryptMenu, QT_TR_NOOP("&Encrypt")},
    {&WindowCommands::actionsMenu, QT_TR_NOOP("&Actions")}, {&WindowCommands::optionsMenu, QT_TR_NOOP("&Options")},
    {&WindowCommands::helpMenu, QT_TR_NOOP("&Help")},
};

WindowCommands::WindowCommands(QMainWindow& window, ObjectMenus& object_menus, QAction* red_button)
    : QObject(&window),
      mainMenuAction(new QAction(QIcon(QStringLiteral(":/images/logo.png")), {}, &window)),
      trayModeAction(checkable(new QAction(&window))),
      autostartAction(checkable(new QAction(&window))),
      pluginListAction(new QAction(&window)),
      logListAction(new QAction(&window)),
      parametersAction(new QAction(&window)),
      aboutAction(new QAction(&window)),
      helpAction(new QAction(&window)),
      exitAction(new QAction(&window)),
      fileMenu(window.menuBar()->addMenu(QString())),
      createMenu(new QMenu(&window)),
      addMenu(new QMenu(&window)),
      encryptMenu(new QMenu(&window)),
      actionsMenu(window.menuBar()->addMenu(QString())),
      optionsMenu(window.menuBar()->addMenu(QString())),
      helpMenu(window.menuBar()->addMenu(QString())),
      mainToolBar(window.addToolBar(QString()))
{
    fileMenu->addMenu(createMenu);
    fileMenu->addMenu(addMenu);
    if (!edition_is_one_of({9, 10}))
        fileMenu->addMenu(encryptMenu);
    fileMenu->addSeparator();
    fileMenu->addAction(object_menus.close_all);
    if (red_button)
        fileMenu->addAction(red_button);
    fileMenu->addSeparator();
    fileMenu->addAction(logListAction);
    fileMenu->addSeparator();
    fileMenu->addAction(exitAction);
    connect(fileMenu, &QMenu::aboutToShow, &object_menus, &ObjectMenus::updateFileMenu);

    actionsMenu->setEnabled(false);
    optionsMenu->addActions({parametersAction, pluginListAction, trayModeAction, autostartAction});
    helpMenu->addAction(mainMenuAction);
    helpMenu->addSeparator();
    helpMenu->addAction(helpAction);
    helpMenu->addSeparator();
    helpMenu->addAction(aboutAction);

    mainToolBar->setIconSize({24, 24});
    mainToolBar->setFloatable(false); // it would stay on the screen when the window goes to the tray
    mainToolBar->addAction(mainMenuAction);
}

void WindowCommands::addPluginActions(const QList<VSKPluginInterface*>& plugins, const SkiffLauncher& archives)
{
    QList<QAction*> create, add, encrypt;
    const auto append = [](QList<QAction*>& list, QAction* action) {
        if (action)
            list += action;
    };
    const bool has_extra = edition_is_one_of({3, 5, 6, 7, 9, 10, 11});
    for (VSKPluginInterface* plugin : plugins) {
        append(create, plugin->actionCreate());
        if (has_extra)
            append(create, plugin->actionCreateExtra());
        append(add, plugin->actionAdd());
        append(encrypt, plugin->actionEncrypt());
    }
    const bool has_archives = archives.isAvailable();
    if (has_archives)
        create += {archives.archiveAction(), archives.sfxArchiveAction()};

    createMenu->addActions(create);
    createMenu->setEnabled(!plugins.isEmpty() || has_archives);
    addMenu->addActions(add);
    addMenu->setEnabled(!plugins.isEmpty());
    encryptMenu->addActions(encrypt);
    encryptMenu->setEnabled(!encrypt.isEmpty());
    if (!create.isEmpty()) {
        mainToolBar->addSeparator();
        mainToolBar->addActions(create);
        mainToolBar->addSeparator();
    }
    mainToolBar->addActions(add);
}

void WindowCommands::retranslateUi()
{
    for (const ActionText& text : action_texts) {
        QAction* action = this->*text.action;
        action->setText(tr(text.text));
        if (text.status_tip)
            action->setStatusTip(tr(text.status_tip));
        if (text.tool_tip)
            action->setToolTip(tr(text.tool_tip));
    }
    for (const MenuText& text : menu_texts)
        (this->*text.menu)->setTitle(tr(text.text));
    mainToolBar->setWindowTitle(tr("Main toolbar"));
}
