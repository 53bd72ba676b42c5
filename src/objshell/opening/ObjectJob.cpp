#include "objshell/opening/ObjectJob.h"

#include "common/settings/ProductInfo.h"
#include "gui/messages/MessageBox.h"
#include "gui/system/ApplicationProperties.h"
#include "gui/system/WindowsProgram.h"
#include "plugins/container/requests/ContainerMountTexts.h"
#include "plugins/container/requests/ContainerPluginManager.h"
#include "plugins/disk/requests/DiskMountTexts.h"
#include "plugins/disk/requests/DiskPluginManager.h"

#include <QProcess>

namespace {

constexpr int ExplorerDelay = 2000; // ms, until Windows has noticed the drive

ContainerPluginManager& requests()
{
    return *ContainerPluginManager::instance();
}

void showError(const QString& text)
{
    showCriticalBox(nullptr, messageBoxTitle(QObject::tr("Error")), text, QMessageBox::Ok);
}

void showDrive(char letter)
{
    QProcess::execute(windowsProgram(QStringLiteral("explorer.exe")), {QStringLiteral("%1:").arg(QLatin1Char(letter))});
}

}

ObjectJob::ObjectJob()
    : m_containers(requests(), container_mount_texts), m_disks(*DiskPluginManager::instance(), disk_mount_texts)
{
    for (const ObjectOpener* opener : {&m_containers, &m_disks}) {
        connect(opener, &ObjectOpener::finished, this, &ObjectJob::slotFinish);
        connect(opener, &ObjectOpener::helpRequested, this, &ObjectJob::helpRequested);
    }
}

bool ObjectJob::findContainerByPath(const QString& path, FoundContainer& container) const
{
    QList<ObjectFullInfo> list;
    QString ignored; // a list that cannot be had is taken for an empty one
    requests().getObjectList(English, list, ignored);
    for (const ObjectFullInfo& object : qAsConst(list)) {
        if (object.location.toLower() == path.toLower()) {
            container = {object.id, object.state};
            return true;
        }
    }
    return false;
}

ErrorCode ObjectJob::addContainerForOpen(const QString& path, uint32_t& id) const
{
    QString error;
    ErrorCode result = requests().addContainer('A', path, id, true, error);
    if (result == Error::Success)
        result = requests().setContainerAutoMount(id, true, error);
    if (result != Error::Success)
        showError(error);
    return result;
}

// It does not stay in the list when its user gives up at once.
ErrorCode ObjectJob::openNewContainer(const QString& path)
{
    uint32_t id = 0;
    ErrorCode result = addContainerForOpen(path, id);
    if (result != Error::Success)
        return result;
    result = m_containers.open(id);
    QString ignored;
    if (result != Error::Success)
        requests().removeFromList(id, ignored);
    return result;
}

ErrorCode ObjectJob::openContainerByPath(const QString& path)
{
    FoundContainer container;
    if (!findContainerByPath(path, container))
        return openNewContainer(path);
    return container.state == ObjectFullInfo::Open ? Error::Failure : m_containers.open(container.id);
}

ErrorCode ObjectJob::openContainerAndShow(const QString& path)
{
    FoundContainer container;
    if (!findContainerByPath(path, container))
        return openNewContainer(path);
    switch (container.state) {
    case ObjectFullInfo::Closed: return m_containers.open(container.id);
    case ObjectFullInfo::Open: return showOpenContainer(container.id);
    default: return Error::Failure;
    }
}

ErrorCode ObjectJob::showOpenContainer(uint32_t id) const
{
    ObjectFullInfo container;
    QString error;
    const ErrorCode result = requests().getObjectInfo(interfaceLanguage(), id, container, error);
    if (result != Error::Success) {
        showError(error);
        return result;
    }
    if (!container.letter)
        return Error::Failure;
    showDrive(container.letter);
    return Error::Cancelled; // there is nothing to wait for
}

ErrorCode ObjectJob::closeContainerByPath(const QString& path)
{
    FoundContainer container;
    if (!findContainerByPath(path, container)) {
        showError(tr("Error close cryptocontainer"));
        return Error::Failure;
    }
    return container.state == ObjectFullInfo::Closed ? Error::Failure : m_containers.close(container.id, path);
}

void ObjectJob::slotFinish(MountManager::OperationResult result, char letter)
{
    if (result != MountManager::Opened) {
        emit finished();
        return;
    }
    QTimer::singleShot(ExplorerDelay, this, [this, letter] {
        showDrive(letter);
        emit finished();
    });
}
