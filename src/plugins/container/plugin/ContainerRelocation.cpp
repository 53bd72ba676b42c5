#include "plugins/container/plugin/ContainerRelocation.h"

#include "crypto/keys/KeyContainerCertList.h"
#include "crypto/keys/KeyContainerPassword.h"
#include "gui/text/PathText.h"
#include "objectwindows/tiles/ObjectTiles.h"
#include "objectwindows/tiles/ObjectWidget.h"
#include "plugins/container/requests/ContainerPluginManager.h"
#include "plugins/container/wizards/InputPathDialog.h"

ErrorCode ContainerRelocation::relocateContainer(uint32_t id)
{
    const ObjectWidget* tile = m_tiles.find(id);
    if (!tile)
        return Error::NotFound;
    InputPathDialog dialog(tile->objectInfo().location, m_tiles.mainWindow());
    while (!m_tiles.isServiceLost() && dialog.exec() == QDialog::Accepted) {
        QString path = dialog.path();
        toBackslashPath(path);
        if (!isAbsolutePath(path)) {
            m_tiles.showProductError(tr("Path to cryptocontainer file is not absolute."));
            continue;
        }
        QString error;
        const ErrorCode result = tellService(id, path, error);
        if (result == Error::Success) {
            m_tiles.showObjectInfo(id);
            return m_tiles.find(id) ? Error::Success : Error::NotFound;
        }
        m_tiles.showProductError(error);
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
    if (result != Error::Success)
        return result;
    // Also for the path that it had, where the file may still be missing.
    KeyContainerCertList certificates;
    KeyContainerPassword password;
    return manager.getKeyContainers(id, certificates, password, error);
}
