// ObjectActions.h
// The commands for the selected object, with the menu of the tiles and the tool bar that offer them. They belong to
// the plug-in, which gives them their texts and adds what only its kind of objects can do.
#pragma once

#include <QCoreApplication>

class QAction;
class QMenu;
class QToolBar;
class QWidget;
struct ObjectFullInfo;

class ObjectActions {
    Q_DECLARE_TR_FUNCTIONS(ObjectActions)

public:
    struct Pictures {
        const char* open;
        const char* close;
        const char* remove;
    };

    ObjectActions(QWidget* plugin, const Pictures& pictures);
    virtual ~ObjectActions() = default;

    virtual void enableFor(const ObjectFullInfo* selected); // null when none is

    static QAction* make(QWidget* plugin, const char* picture);
    static QToolBar* makeToolBar(QWidget* plugin);
    static void setTexts(QAction& action, const QString& text, const QString& tip);
    // Of a command for new objects. One that is disabled because the user may not make any tells so.
    static void setCreationTexts(QAction& action, const QString& text, const QString& tip, bool may_create);

    QAction* const open;
    QAction* const close;
    QAction* const remove;
    QAction* const properties;
    QMenu* const menu;
    QToolBar* const toolBar;
};
