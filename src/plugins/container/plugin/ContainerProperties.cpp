#include "plugins/container/plugin/ContainerProperties.h"

#include "gui/files/FileDialog.h"
#include "gui/files/RmtFileEnum.h"
#include "gui/system/ApplicationProperties.h"
#include "objectwindows/tiles/ObjectWidget.h"
#include "picker/dialogs/CertsProtectDialog.h"
#include "plugins/container/plugin/ContainerProtection.h"
#include "plugins/container/plugin/ContainerTiles.h"
#include "plugins/container/requests/ContainerErrorTexts.h"
#include "plugins/container/requests/ContainerPluginManager.h"

#include <algorithm>

namespace {

constexpr int tabs_of_navigator = ObjectProperyDialog::Information | ObjectProperyDialog::Protection
                                | ObjectProperyDialog::UserScripts | ObjectProperyDialog::Extra;
constexpr int tabs_of_others =
    ObjectProperyDialog::Information | ObjectProperyDialog::Protection | ObjectProperyDialog::UserScripts;

}

ContainerProperties::ContainerProperties(ContainerTiles& tiles, QObject* parent)
    : QObject(parent), m_tiles(tiles),
      m_dialog(new ObjectProperyDialog(applicationSpec() == OwnComputer ? tabs_of_navigator : tabs_of_others, tiles.mainWindow()))
{
    connect(m_dialog, &QDialog::accepted, this, &ContainerProperties::slotObjectPropertyDialogAccepted);
    connect(m_dialog, &ObjectProperyDialog::signalShowFileDialog, this, &ContainerProperties::slotOpenRmtFileDialog);
}

void ContainerProperties::slotOpenPropertyDialog()
{
    const std::optional<uint32_t> id = m_tiles.current();
    if (!id)
        return;
    const PausedUpdates paused(m_tiles);
    QList<ObjectCertInfo> certificates;
    QString error;
    if (ContainerPluginManager::instance()->getObjectCertList(*id, certificates, error) != Error::Success)
        return m_tiles.showProductError(error);
    const ObjectWidget* tile = m_tiles.find(*id);
    if (!tile)
        return;
    m_id = *id;
    m_dialog->clear();
    m_dialog->setObjectInfo(tile->objectInfo());
    m_dialog->setExistingCertificates(certificates);
    m_dialog->setProtectionChangeEnabled(tile->objectInfo().state == ObjectFullInfo::Closed);
    m_dialog->exec();
    if (m_dialog)
        m_dialog->clear(); // of passwords too
}

void ContainerProperties::slotObjectPropertyDialogAccepted()
{
    if (!m_tiles.find(m_id)) // since the dialog is open
        return m_tiles.showProductError(errorText(ContainerErrors::forgetting, Error::NotFound));
    // Each change refreshes the tiles, after which the container may have gone.
    for (const auto change : {&ContainerProperties::changeAutoMount, &ContainerProperties::changeScripts}) {
        if (const ObjectWidget* tile = m_tiles.find(m_id))
            (this->*change)(ObjectFullInfo(tile->objectInfo()));
    }
    if (m_tiles.find(m_id))
        changeProtection();
}

void ContainerProperties::changeAutoMount(const ObjectFullInfo& old)
{
    const bool auto_mount = m_dialog->isAutoOpenChecked();
    if (auto_mount == old.autoMount)
        return;
    QString error;
    const ErrorCode result = ContainerPluginManager::instance()->setContainerAutoMount(m_id, auto_mount, error);
    if (result != Error::Success)
        m_tiles.showError(error);
    if (result == Error::NotFound)
        m_tiles.remove(m_id);
    m_tiles.updateObjects();
}

void ContainerProperties::changeScripts(const ObjectFullInfo& old)
{
    ObjectFullInfo::UserScripts scripts;
    m_dialog->getUserScripts(scripts);
    if (scripts == old.scripts)
        return;
    QString error;
    if (ContainerPluginManager::instance()->setUserScripts(m_id, scripts, error) != Error::Success)
        m_tiles.showProductError(error);
    m_tiles.updateObjects();
}

void ContainerProperties::changeProtection()
{
    ContainerProtection protection;
    protection.changePassword = m_dialog->isPasswordProtectionChanged();
    protection.changeCertificates = m_dialog->isCertProtectionChanged();
    if (!protection.changePassword && !protection.changeCertificates)
        return;
    m_dialog->getAddedCertificates(protection.added);
    m_dialog->getKeptCertificateIds(protection.kept);
    protection.added.remove_if([&](const Cert& cert) {
        return std::ranges::find(protection.kept, cert.get_cert_id()) != protection.kept.end();
    });
    if (protection.changePassword) {
        m_dialog->getNewPassword(protection.newPassword);
        m_dialog->getOldPassword(protection.oldPassword);
    }

    QString error;
    if (protection.applyTo(m_id, error) == Error::Success)
        m_tiles.updateObjects();
    else if (!error.isEmpty())
        m_tiles.showError(error);
}

// The scripts run on the service's computer.
void ContainerProperties::slotOpenRmtFileDialog(ObjectProperyDialog::ScriptType type)
{
    RmtFileEnum files(ContainerPluginManager::instance()->connection());
    const QString path = FileDialog::getOpenFileName(&files, m_dialog, tr("Executable files (*.exe *.bat *.vbs)"));
    if (!path.isEmpty() && m_dialog)
        m_dialog->setScriptPath(type, path);
}

void ContainerProperties::slotProtectCertificates(uint32_t id)
{
    QList<ObjectCertInfo> certificates;
    QString error;
    const ErrorCode result = ContainerPluginManager::instance()->getObjectCertList(id, certificates, error);
    if (result != Error::Success) {
        m_tiles.showProductError(error);
        if (result == Error::NotFound)
            m_tiles.remove(id);
        return;
    }
    CertsProtectDialog dialog(m_tiles.mainWindow());
    dialog.setCertList(certificates);
    dialog.exec();
}
