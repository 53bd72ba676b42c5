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
#include <algorithm>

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

QList<ObjectFullInfo> listContainers()
{
    QList<ObjectFullInfo> list;
    QString ignored; // a list that cannot be had is taken for an empty one
    requests().getObjectList(English, list, ignored);
    return list;
}

// Not one whose file was away when the service looked last: what is there now may be another one.
const ObjectFullInfo* find(const QList<ObjectFullInfo>& list, const QString& path)
{
    const auto found = std::find_if(list.begin(), list.end(), [&path](const ObjectFullInfo& container) {
        return container.state != ObjectFullInfo::Unavailable && container.location.compare(path, Qt::CaseInsensitive) == 0;
    });
    return found == list.end() ? nullptr : &*found;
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

// A new one leaves the list again when its user gives up at once. One that was only moved, or away, has been there before.
ErrorCode ObjectJob::openUnlistedContainer(const QString& path, const QList<ObjectFullInfo>& list)
{
    uint32_t id = 0;
    QString error;
    ErrorCode result = requests().addContainer('A', path, id, true, error);
    const bool is_new = std::none_of(list.begin(), list.end(), [&](const ObjectFullInfo& listed) { return listed.id == id; });
    if (result == Error::Success && is_new)
        result = requests().setContainerAutoMount(id, true, error);
    if (result != Error::Success) {
        showError(error);
        return result;
    }
    result = m_containers.open(id);
    if (result != Error::Success && is_new)
        requests().removeFromList(id, error);
    return result;
}

ErrorCode ObjectJob::openContainerByPath(const QString& path)
{
    const QList<ObjectFullInfo> list = listContainers();
    const ObjectFullInfo* const container = find(list, path);
    if (!container)
        return openUnlistedContainer(path, list);
    return container->state == ObjectFullInfo::Open ? Error::Failure : m_containers.open(container->id);
}

ErrorCode ObjectJob::openContainerAndShow(const QString& path)
{
    const QList<ObjectFullInfo> list = listContainers();
    const ObjectFullInfo* const container = find(list, path);
    if (!container)
        return openUnlistedContainer(path, list);
    switch (container->state) {
    case ObjectFullInfo::Closed: return m_containers.open(container->id);
    case ObjectFullInfo::Open: return showOpenContainer(container->id);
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
    const QList<ObjectFullInfo> list = listContainers();
    const ObjectFullInfo* const container = find(list, path);
    if (!container) {
        showError(tr("Error close cryptocontainer"));
        return Error::Failure;
    }
    return container->state == ObjectFullInfo::Closed ? Error::Failure : m_containers.close(container->id, path);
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
