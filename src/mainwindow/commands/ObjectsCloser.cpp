#include "mainwindow/commands/ObjectsCloser.h"

#include "gui/messages/MessageBox.h"
#include "gui/plugins/VSKPluginInterface.h"
#include "gui/progress/AddComponentDialog.h"
#include "mainwindow/commands/Balloon.h"
#include "mainwindow/commands/ObjectMenus.h"

#include <QAction>

ObjectsCloser::ObjectsCloser(QWidget* window, ObjectMenus* menus, QSystemTrayIcon* tray_icon)
    : QObject(window), m_window(window), m_menus(menus), m_progress(new AddComponentDialog(window))
{
    connect(menus->close_all, &QAction::triggered, this, &ObjectsCloser::slotCloseAllObjectsNormal);
    connect(menus->tray_close_all, &QAction::triggered, this, &ObjectsCloser::slotCloseAllObjectsTray);
    connect(this, &ObjectsCloser::signalOutcome, tray_icon,
            [tray_icon](bool success, const QString& text) { showBalloon(*tray_icon, success, text); });
    connect(tray_icon, &QSystemTrayIcon::messageClicked, this, &ObjectsCloser::slotShowErrorsClosingObjects);
}

void ObjectsCloser::start(Mode mode)
{
    if (isRunning())
        return;
    m_mode = mode;
    m_waiting = m_menus->plugins();
    m_errors.clear();
    m_errors_wait_for_click = false;
    m_succeeded = true;
    m_menus->setClosingAll(true);
    if (m_window->isVisible())
        showProgress();
    closeNextPlugin();
}

void ObjectsCloser::showProgress()
{
    if (!isRunning())
        return;
    m_progress->setText(tr("Closing cryproobjects..."));
    m_progress->setElidedText({});
    m_progress->show();
}

void ObjectsCloser::closeNextPlugin()
{
    while (!m_waiting.isEmpty())
        if (m_waiting.takeFirst()->closeAllObjects())
            return; // it reports when they are closed
    reportClosingResult();
}

void ObjectsCloser::slotFinishClosingObjectsOperation(bool success, const QString& error)
{
    if (!isRunning())
        return;
    if (!success) {
        m_succeeded = false;
        m_errors += (m_errors.isEmpty() ? QString() : QStringLiteral("\n")) + error;
    }
    closeNextPlugin();
}

void ObjectsCloser::reportClosingResult()
{
    m_progress->close();
    const Mode mode = std::exchange(m_mode, Mode::None);
    m_menus->setClosingAll(false);
    if (mode == Mode::Tray) {
        m_errors_wait_for_click = !m_succeeded;
        emit signalOutcome(m_succeeded, m_succeeded ? tr("All cryptoobjects closed successfuly")
                                                    : tr("Close cryptoobjects error.\nClick this message to view detailes."));
    } else if (!m_succeeded) {
        showErrors();
    }
}

void ObjectsCloser::slotShowErrorsClosingObjects()
{
    if (std::exchange(m_errors_wait_for_click, false))
        showErrors();
}

void ObjectsCloser::showErrors()
{
    showCriticalBox(m_window, messageBoxTitle(tr("Error")),
                    tr("<p>In the process of cryptoobjects closing the following errors occurred:\n") + m_errors,
                    QMessageBox::Ok);
}
