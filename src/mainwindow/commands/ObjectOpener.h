// ObjectOpener.h
// Opens or closes the object that the user chose in the tray's menu, and tells how it went in a balloon of the
// tray's icon. The plug-in of the object does the work; one at a time.
#pragma once

#include "gui/plugins/ObjectTask.h"

#include <QObject>
#include <QTimer>
#include <memory>

class ObjectMenus;
class QAction;
class QSystemTrayIcon;
class QWidget;

class ObjectOpener final : public QObject {
    Q_OBJECT

public:
    ObjectOpener(QWidget* window, ObjectMenus* menus, QSystemTrayIcon* tray_icon);
    ~ObjectOpener() override;

signals:
    void signalOutcome(bool success, const QString& text); // for the balloon

private:
    void startObjectTask(bool open, const QAction& action);
    void slotCheckStateTask();
    void report(const ObjectTask& task);

    QWidget* const m_window;
    ObjectMenus* const m_menus;
    QTimer m_check_timer;
    std::unique_ptr<ObjectTask> m_task; // null when none is under way; the plug-in writes into it
};
