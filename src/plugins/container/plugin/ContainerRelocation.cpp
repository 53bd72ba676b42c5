#include "plugins/container/plugin/ContainerRelocation.h"

#include "crypto/keys/KeyContainerCertList.h"
#include "crypto/keys/KeyContainerPassword.h"
#include "gui/progress/AddComponentDialog.h"
#include "gui/system/ApplicationProperties.h"
#include "gui/text/PathText.h"
#include "objectwindows/tiles/ObjectWidget.h"
#include "plugins/container/plugin/ContainerTiles.h"
#include "plugins/container/plugin/ErrorBoxes.h"
#include "plugins/container/requests/ContainerErrorTexts.h"
#include "plugins/container/requests/ContainerPluginManager.h"
#include "plugins/container/wizards/InputPathDialog.h"

#include <QDeadlineTimer>
#include <QEventLoop>
#include <QScopedValueRollback>
#include <QTimer>

namespace {

// Milliseconds.
constexpr int search_time = 40000;
constexpr int search_interval = 1000;

bool is_absolute(const QString& path)
{
    return path.contains(QStringLiteral(":\\")) || path.startsWith(QStringLiteral("\\\\"));
}

}

ErrorCode ContainerRelocation::relocateContainer(uint32_t id)
{
    const ObjectWidget* tile = m_tiles.find(id);
    if (!tile)
        return Error::NotFound;
    const QScopedValueRollback running(m_running, true);
    InputPathDialog dialog(tile->objectInfo().location, m_tiles.mainWindow());
    while (!isServiceLost() && dialog.exec() == QDialog::Accepted) {
        QString path = dialog.path();
        toBackslashPath(path);
        if (!is_absolute(path)) {
            showProductError(m_tiles.mainWindow(), tr("Path to cryptocontainer file is not absolute."));
            continue;
        }
        QString error;
        const ErrorCode result = tellService(id, path, error);
        if (result == Error::Success) {
            m_tiles.showObjectInfo(id);
            return m_tiles.find(id) ? Error::Success : Error::NotFound;
        }
        showProductError(m_tiles.mainWindow(), error);
        if (result == Error::NotFound) {
            m_tiles.remove(id);
            return result;
        }
    }
    return Error::Cancelled;
}

ErrorCode ContainerRelocation::tellService(uint32_t id, const QString& path, QString& error)
{
    ContainerPluginManager& manager = *ContainerPluginManager::instance();
    const ErrorCode result = manager.editContainer(id, path, error);
    if (result == Error::Success) { // also for the path that it had, where the file may still be missing
        KeyContainerCertList certificates;
        KeyContainerPassword password;
        return manager.getContainerKeyContainers(id, certificates, password, error);
    }
    if (result != Error::Busy)
        return result;
    // The service has not missed the file yet. A wrong path need not wait for that.
    const ErrorCode checked = checkFile(id, path, error);
    return checked == Error::Success ? tellWhenMissed(id, path, error) : checked;
}

ErrorCode ContainerRelocation::checkFile(uint32_t id, const QString& path, QString& error)
{
    ContainerPluginManager& manager = *ContainerPluginManager::instance();
    ObjectFullInfo wanted, found;
    ErrorCode result = manager.getCryptoContainerInfo(interfaceLanguage(), id, wanted, error);
    if (result == Error::Success)
        result = manager.getCryptoContainerInfo(interfaceLanguage(), path, found, error);
    if (result != Error::Success || found.guid == wanted.guid)
        return result;
    error = errorText(ContainerErrors::editing, Error::OtherObject);
    return Error::OtherObject;
}

// The service looks for the files every half minute, and takes another path only when it misses one.
ErrorCode ContainerRelocation::tellWhenMissed(uint32_t id, const QString& path, QString& error)
{
    AddComponentDialog wait_dialog(m_tiles.mainWindow());
    wait_dialog.setText(tr("Looking for the cryptocontainer file..."));
    wait_dialog.show();
    const QDeadlineTimer patience(search_time);
    ErrorCode result = Error::Busy;
    while (result == Error::Busy && !patience.hasExpired()) {
        QEventLoop pause;
        QTimer::singleShot(search_interval, &pause, &QEventLoop::quit);
        pause.exec();
        result = ContainerPluginManager::instance()->editContainer(id, path, error);
    }
    return result;
}
