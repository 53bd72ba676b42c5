#include "mainwindow/commands/ObjectOpener.h"

#include "client/objects/ObjectFullInfo.h"
#include "gui/messages/MessageBox.h"
#include "gui/plugins/VSKPluginInterface.h"
#include "mainwindow/commands/Balloon.h"
#include "mainwindow/commands/ObjectMenus.h"
#include "objectwindows/tiles/ObjectWidget.h"

#include <QMenu>

ObjectOpener::ObjectOpener(QWidget* window, ObjectMenus* menus, QSystemTrayIcon* tray_icon)
    : QObject(window), m_window(window), m_menus(menus)
{
    connect(this, &ObjectOpener::signalOutcome, tray_icon,
            [tray_icon](bool success, const QString& text) { showBalloon(*tray_icon, success, text); });
    m_check_timer.setInterval(200);
    connect(&m_check_timer, &QTimer::timeout, this, &ObjectOpener::slotCheckStateTask);
    connect(menus->open_menu, &QMenu::triggered, this, [this](QAction* action) { startObjectTask(true, *action); });
    connect(menus->close_menu, &QMenu::triggered, this, [this](QAction* action) { startObjectTask(false, *action); });
}

ObjectOpener::~ObjectOpener()
{
    if (m_task && m_task->state != ObjectTask::Finished)
        (void)m_task.release(); // the plug-in may still write into it
}

void ObjectOpener::startObjectTask(bool open, const QAction& action)
{
    if (m_task)
        return;
    const ObjectActionData object = ObjectActionData::of(action);
    for (VSKPluginInterface* plugin : m_menus->plugins()) {
        const ObjectWidget* tile = plugin->findObject(int(object.id), object.type);
        if (!tile)
            continue;
        m_menus->setOpening(true);
        m_task = std::make_unique<ObjectTask>();
        m_task->object_id = object.id;
        m_task->object_type = object.type;
        m_task->location = tile->objectInfo().location;
        m_task->open = open;
        m_check_timer.start(); // before the plug-in's dialogs
        plugin->openObject(m_task.get());
        return;
    }
    showCriticalBox(m_window, messageBoxTitle(tr("Error")), tr("Cryptoobject not found"), QMessageBox::Ok);
}

void ObjectOpener::slotCheckStateTask()
{
    if (!m_task || m_task->state != ObjectTask::Finished)
        return;
    m_check_timer.stop();
    const std::unique_ptr<ObjectTask> task = std::move(m_task);
    m_menus->setOpening(false);
    if (task->result != Error::Cancelled)
        report(*task);
}

void ObjectOpener::report(const ObjectTask& task)
{
    const QString kind = task.object_type == ObjectFullInfo::Container ? tr("Cryptocontainer")
                         : task.object_type == ObjectFullInfo::Disk    ? tr("Cryptodisk")
                                                                       : tr("Cryptoobject");
    const QString name = nameOfObject(task.location);
    if (task.result == Error::Success) {
        emit signalOutcome(true, tr("%1 '%2' successfully %3").arg(kind, name, task.open ? tr("opened") : tr("closed")));
        return;
    }
    QString error = task.error_text;
    if (error.isEmpty())
        error = task.result == Error::NotFound ? tr("%1 not found").arg(kind) : tr("Unknown error");
    emit signalOutcome(false, name + QStringLiteral(":\n") + error);
}
