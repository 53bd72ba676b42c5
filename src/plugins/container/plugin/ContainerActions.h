// ContainerActions.h
// The commands for containers, with the menu of their tiles and the tool bar that offer them.
// They belong to the plug-in.
#pragma once

#include <QCoreApplication>

class QAction;
class QMenu;
class QToolBar;
class QWidget;

class ContainerActions {
    Q_DECLARE_TR_FUNCTIONS(ContPlugin)

public:
    explicit ContainerActions(QWidget* plugin);

    void enableFor(int state); // an ObjectFullInfo::State of the selected container
    void disable() { enableFor(0); }
    void updateTips(bool may_create);
    void retranslate(bool may_create);

    QAction* const create;
    QAction* const add;
    QAction* const remove;
    QAction* const open;
    QAction* const close;
    QAction* const properties;
    QMenu* const menu;
    QToolBar* const toolBar;
};
