#include "objshell/opening/ObjectOpener.h"

#include "client/objects/ObjectManager.h"
#include "client/service/ServiceRequests.h"
#include "gui/messages/MessageBox.h"

ObjectOpener::ObjectOpener(ObjectManager& requests, const MountTexts& texts, QWidget* window)
    : m_requests(requests), m_window(window), m_mount_manager(requests, texts, window)
{
    connect(&m_mount_manager, &MountManager::signalNotify, this, [this](MountManager::OperationResult result) {
        if (result != MountManager::Failed)
            return;
        emit failed();
        showError();
    });
    // An object that is open already is finished before its opening has returned.
    connect(&m_mount_manager, &MountManager::signalFinish, this, [this](MountManager::OperationResult result, char letter) {
        QMetaObject::invokeMethod(this, [=, this] { emit finished(result, letter); }, Qt::QueuedConnection);
    });
    connect(&m_mount_manager, &MountManager::signalShowMountWizard, this, &ObjectOpener::aboutToAsk);
    connect(&m_mount_manager, &MountManager::signalHelpRequested, this, &ObjectOpener::helpRequested);
    connect(&m_mount_manager, &MountManager::signalActivateRedButton, this, &ObjectOpener::pressRedButton);
}

ErrorCode ObjectOpener::open(uint32_t id)
{
    return begun(m_mount_manager.mountObject(id));
}

ErrorCode ObjectOpener::close(uint32_t id, const QString& name)
{
    return begun(m_mount_manager.unmountObject(id, name, false));
}

ErrorCode ObjectOpener::begun(ErrorCode result)
{
    if (result != Error::Success && result != Error::Cancelled)
        showError();
    return result;
}

void ObjectOpener::showError()
{
    // At logon many open, one after the other.
    const QString name = m_window ? m_mount_manager.objectName() : QString();
    const QString which = name.isEmpty() ? name : name + QStringLiteral(":\n");
    showCriticalBox(m_window, messageBoxTitle(tr("Error")), which + m_mount_manager.errorText(), QMessageBox::Ok);
}

// Nothing on the screen tells of it.
void ObjectOpener::pressRedButton()
{
    emit redButtonPressed();
    QString ignored;
    ServiceRequests(m_requests.connection()).activateRedButton(ignored);
}
