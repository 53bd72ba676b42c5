// ObjectMenus.h
// What the tray's menu and the File menu offer for the objects of all plug-ins. The main window
//   - puts `open_menu`, `close_menu` and `tray_close_all` into the tray's menu, `close_all` into its File menu,
//   - calls `updateTrayMenu` and `updateFileMenu` before these open,
//   - calls `setCloseAllEnabled` when its first tile comes and when its last one goes.
// ObjectOpener and ObjectsCloser carry the commands out; they connect themselves.
#pragma once

#include "gui/plugins/VSKPluginInterface.h"

#include <QList>
#include <QObject>
#include <QVariant>

class ObjectsProductSpec;
class QAction;
class QMenu;
class QWidget;

// Which object an action is for: its data.
struct ObjectActionData {
    uint32_t id = 0;
    int type = 0;

    static ObjectActionData of(const QAction& action);
    QVariant toVariant() const;
};

QString nameOfObject(const QString& location); // the last part of its path or device name

class ObjectMenus final : public QObject {
    Q_OBJECT

public:
    // The window's list may grow.
    ObjectMenus(QWidget* window, const QList<VSKPluginInterface*>& plugins, ObjectsProductSpec* red_button);

    void retranslateUi();
    void updateTrayMenu();
    void updateFileMenu();
    void setCloseAllEnabled(bool enabled);

    const QList<VSKPluginInterface*>& plugins() const { return m_plugins; }

    // While the user cannot choose another command.
    void setOpening(bool opening); // or closing one object
    void setClosingAll(bool closing);

    QMenu* const open_menu;
    QMenu* const close_menu;
    QAction* const tray_close_all;
    QAction* const close_all;

private:
    void fill(QMenu& menu, VSKPluginInterface::Selection selection);
    bool hasOpenObject() const;
    void updateEnabled();

    const QList<VSKPluginInterface*>& m_plugins;
    ObjectsProductSpec* const m_red_button;
    bool m_can_close_all = false;
    bool m_opening = false;
    bool m_closing_all = false;
};
