// WindowCommands.h
// The commands of the main window itself, in its menus and its tool bar. The object plug-ins add theirs.
#pragma once

#include <QAction>
#include <QMainWindow>
#include <QMenu>
#include <QToolBar>

class ObjectMenus;
class SkiffLauncher;
class VSKPluginInterface;

class WindowCommands final : public QObject {
    Q_OBJECT

public:
    // `red_button` is null in editions without one.
    WindowCommands(QMainWindow& window, ObjectMenus& object_menus, QAction* red_button);

    void addPluginActions(const QList<VSKPluginInterface*>& plugins, const SkiffLauncher& archives);
    void retranslateUi();

    QAction* const mainMenuAction;
    QAction* const trayModeAction;
    QAction* const autostartAction;
    QAction* const pluginListAction;
    QAction* const logListAction;
    QAction* const parametersAction;
    QAction* const aboutAction;
    QAction* const helpAction;
    QAction* const exitAction;

    QMenu* const fileMenu;
    QMenu* const createMenu;
    QMenu* const addMenu;
    QMenu* const encryptMenu;
    QMenu* const actionsMenu; // those of the selected object
    QMenu* const optionsMenu;
    QMenu* const helpMenu;
    QToolBar* const mainToolBar;

private:
    struct ActionText;
    struct MenuText;
    static const ActionText action_texts[];
    static const MenuText menu_texts[];
};
