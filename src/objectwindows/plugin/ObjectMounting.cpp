#include "objectwindows/plugin/ObjectMounting.h"

#include "gui/messages/MessageBox.h"
#include "gui/plugins/ObjectTask.h"
#include "gui/system/ApplicationProperties.h"
#include "objectwindows/tiles/ObjectTiles.h"
#include "objectwindows/tiles/ObjectWidget.h"

#include <QFileInfo>
#include <QScopedValueRollback>

namespace {

constexpr int explorer_delay = 3000; // milliseconds, until Windows has noticed the drive

void finish(ObjectTask& task, ErrorCode code, const QString& text)
{
    task.result = code;
    task.error_text = text;
    task.state = ObjectTask::Finished;
}

}

ObjectMounting::ObjectMounting(ObjectTiles& tiles, const MountTexts& texts, QObject* parent)
    : QObject(parent), m_tiles(tiles), m_mount_manager(tiles.requests(), texts, tiles.mainWindow()),
      m_closing_thread(tiles.requests())
{
    connect(&m_mount_manager, &MountManager::signalNotify, this, &ObjectMounting::slotNotify);
    connect(&m_mount_manager, &MountManager::signalFinish, this, &ObjectMounting::slotFinish);
    connect(&m_mount_manager, &MountManager::signalShowMountWizard, this, &ObjectMounting::slotShowMountWizard);
    connect(&m_mount_manager, &MountManager::signalHelpRequested, this, &ObjectMounting::signalHelpRequested);
    connect(&m_mount_manager, &MountManager::signalActivateRedButton, this, &ObjectMounting::signalActivateRedButton);
    connect(&m_closing_thread, &ClosingObjectsThread::signalSetObjectStateClosed, this,
            &ObjectMounting::slotSetObjectStateClosed);
    connect(&m_closing_thread, &QThread::finished, this, &ObjectMounting::slotFinishedClosingObjectsThread);
}

ObjectMounting::~ObjectMounting()
{
    m_closing_thread.wait();
}

void ObjectMounting::finishPendingRequest(ErrorCode code, const QString& text)
{
    if (!m_pending_request)
        return;
    finish(*std::exchange(m_pending_request, nullptr), code, text);
    m_mount_manager.setShowProgress(true);
}

// The main window shows what its own requests came to.
void ObjectMounting::report(ErrorCode code, const QString& text)
{
    if (m_pending_request)
        finishPendingRequest(code, text);
    else
        m_tiles.showProductError(text);
}

void ObjectMounting::openObject(ObjectTask& task)
{
    if (!m_tiles.hasType(int(task.object_type)))
        return finish(task, Error::NotFound, {});
    if (isBusy())
        return finish(task, Error::Busy, MountManager::busyText());
    m_pending_request = &task;
    m_mount_manager.setShowProgress(false);
    if (task.open)
        open(task.object_id);
    else
        close(task.object_id);
}

void ObjectMounting::open(uint32_t id, const QString& password)
{
    if (isBusy()) // with another one, whose end starts the refresh again
        return m_tiles.showProductError(MountManager::busyText());
    if (!m_tiles.find(id))
        return finishPendingRequest(Error::NotFound);
    PausedUpdates paused(m_tiles);
    m_closing = false;
    m_close_answer = None;
    m_tiles.setState(id, ObjectFullInfo::Opening);

    const ErrorCode result = mountOrRelocate(id, password);
    switch (result) {
    case Error::Success: return paused.leaveToOthers(); // to slotNotify
    case Error::NotFound: m_tiles.remove(id); return finishPendingRequest(result);
    case Error::Cancelled: finishPendingRequest(result); break;
    default: report(result, m_mount_manager.errorText());
    }
    m_tiles.setState(id, ObjectFullInfo::Closed);
}

ErrorCode ObjectMounting::relocate(uint32_t id)
{
    const QScopedValueRollback running(m_relocating, true);
    return m_relocate ? m_relocate(id) : Error::Cancelled;
}

ErrorCode ObjectMounting::mountOrRelocate(uint32_t id, const QString& password)
{
    for (;;) {
        const ErrorCode result = m_mount_manager.mountObject(id, password);
        if (result == Error::NotFound && !m_pending_request) // or the tile would go without a word
            m_tiles.showProductError(m_mount_manager.errorText());
        if (result != Error::PathNotFound || !m_relocate)
            return result;
        m_tiles.setState(id, ObjectFullInfo::Unavailable);
        const ErrorCode relocated = relocate(id);
        if (relocated != Error::Success)
            return relocated;
        m_tiles.setState(id, ObjectFullInfo::Opening);
    }
}

void ObjectMounting::slotDoubleClickObject(uint32_t id)
{
    ObjectWidget* tile = m_tiles.find(id);
    if (!tile)
        return;
    switch (tile->objectInfo().state) {
    case ObjectFullInfo::Open:
        if (applicationSpec() == OwnComputer)
            tile->showExplorerAfter(explorer_delay);
        break;
    case ObjectFullInfo::Unavailable: {
        const PausedUpdates paused(m_tiles);
        relocate(id);
        break;
    }
    case ObjectFullInfo::Closed: open(id); break;
    }
}

void ObjectMounting::close(uint32_t id, bool force)
{
    if (isBusy())
        return m_tiles.showProductError(MountManager::busyText());
    const ObjectWidget* tile = m_tiles.find(id);
    if (!tile)
        return finishPendingRequest(Error::NotFound);
    PausedUpdates paused(m_tiles);
    m_closing = true;
    m_close_answer = None;
    const QString& location = tile->objectInfo().location;
    const QString name = tile->objectInfo().type == ObjectFullInfo::Container ? QFileInfo(location).baseName() : location;
    m_tiles.setState(id, ObjectFullInfo::Closing);

    const ErrorCode result = m_mount_manager.unmountObject(id, name, force);
    if (result == Error::Success)
        return paused.leaveToOthers();
    if (result == Error::NotFound)
        m_tiles.remove(id);
    else
        m_tiles.setState(id, ObjectFullInfo::Open);
    report(result, m_mount_manager.errorText());
}

void ObjectMounting::slotNotify(MountManager::OperationResult result, char letter)
{
    const PausedUpdates paused(m_tiles); // which it has been since the beginning
    const uint32_t id = m_mount_manager.objectId();
    if (!m_tiles.find(id))
        return finishPendingRequest(Error::NotFound);
    switch (result) {
    case MountManager::Opened:
        onOpened(id, letter);
        return finishPendingRequest(Error::Success);
    case MountManager::Closed:
        m_tiles.setState(id, ObjectFullInfo::Closed);
        return finishPendingRequest(Error::Success);
    case MountManager::Cancelled:
        restoreState(id);
        return finishPendingRequest(Error::Cancelled);
    case MountManager::Failed: onFailed(id);
    }
}

// Also when the service refused a password, which seemed to be the end.
void ObjectMounting::slotShowMountWizard()
{
    emit m_tiles.signalStopUpdateTimer();
    m_tiles.setState(m_mount_manager.objectId(), ObjectFullInfo::Opening);
}

void ObjectMounting::onOpened(uint32_t id, char letter)
{
    m_tiles.setState(id, ObjectFullInfo::Open);
    ObjectWidget* tile = m_tiles.find(id);
    tile->setLetter(letter);
    if (applicationSpec() == OwnComputer)
        tile->showExplorerAfter(explorer_delay);
}

void ObjectMounting::onFailed(uint32_t id)
{
    if (m_pending_request)
        finishPendingRequest(m_mount_manager.lastErrorCode(), m_mount_manager.errorText());
    else
        m_close_answer = askAboutForce();
    if (m_close_answer == None)
        restoreState(id);
}

// An object that other programs use is closed only when the user accepts what that may cost.
ObjectMounting::CloseAnswer ObjectMounting::askAboutForce()
{
    QString text = m_mount_manager.errorText();
    if (!m_closing || m_mount_manager.lastErrorCode() != Error::Busy) {
        m_tiles.showError(text);
        return None;
    }
    text += tr("\nClose all applications using this disk and press 'Retry' to close cryptocontainer normally.\n"
               "Press 'Ignore' to force cryptocontainer unmount. In this case some data may be lost.");
    const auto buttons = QMessageBox::Retry | QMessageBox::Ignore | QMessageBox::Cancel;
    switch (showCriticalBox(m_tiles.mainWindow(), QObject::tr("Error"), text, buttons)) {
    case QMessageBox::Retry: return Retry;
    case QMessageBox::Ignore: return Force;
    default: return None;
    }
}

// Of an object that was neither opened nor closed.
void ObjectMounting::restoreState(uint32_t id)
{
    m_tiles.setState(id, m_closing ? ObjectFullInfo::Open : ObjectFullInfo::Closed);
}

void ObjectMounting::slotFinish(MountManager::OperationResult result)
{
    const CloseAnswer answer = std::exchange(m_close_answer, None);
    if (result == MountManager::Failed && answer != None)
        close(m_mount_manager.objectId(), answer == Force);
}

void ObjectMounting::stop()
{
    m_mount_manager.stop();
    finishPendingRequest(Error::Cancelled);
}

bool ObjectMounting::closeAllObjects()
{
    if (m_closing_thread.isRunning())
        return false;
    QList<ObjectWidget*> open;
    m_tiles.list().getOpenedObjects(open);
    if (open.isEmpty())
        return false;
    QList<ClosingObjectEntry> entries;
    for (const ObjectWidget* tile : qAsConst(open))
        entries.append({tile->objectInfo().id, tile->objectInfo().location, tile->typeName()});
    emit m_tiles.signalStopUpdateTimer();
    m_closing_thread.setObjects(entries);
    m_closing_thread.start();
    return true;
}

void ObjectMounting::slotSetObjectStateClosed(int id)
{
    m_tiles.setState(uint32_t(id), ObjectFullInfo::Closed);
}

void ObjectMounting::slotFinishedClosingObjectsThread()
{
    QString error_text;
    const bool all_closed = m_closing_thread.getResult(error_text);
    emit signalFinishClosingObjectsOperation(all_closed, error_text);
    emit m_tiles.signalStartUpdateTimer();
}
