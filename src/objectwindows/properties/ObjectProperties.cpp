#include "objectwindows/properties/ObjectProperties.h"

#include "client/objects/ObjectManager.h"
#include "gui/files/FileDialog.h"
#include "gui/files/RmtFileEnum.h"
#include "gui/system/OwnRights.h"
#include "objectwindows/properties/ObjectProtection.h"
#include "objectwindows/properties/ProtectionTab.h"
#include "objectwindows/tiles/ObjectTiles.h"
#include "objectwindows/tiles/ObjectWidget.h"
#include "picker/dialogs/CertsProtectDialog.h"

#include <algorithm>

namespace {

// As the service sees it. Everybody has the system partition in the list, and can add any disk.
ProtectionChange possible_change(const ObjectFullInfo& info)
{
    const bool is_system = info.type == ObjectFullInfo::SystemPartition; // nobody can close it
    if (is_system && !isAdministrator())
        return ProtectionChange::ByAdministrators;
    if (info.state != ObjectFullInfo::Closed && !(is_system && info.state == ObjectFullInfo::Open))
        return ProtectionChange::WhenClosed;
    return info.type == ObjectFullInfo::Disk && !isAdministrator() ? ProtectionChange::AfterOpening : ProtectionChange::Possible;
}

}

ObjectProperties::ObjectProperties(ObjectTiles& tiles, int tabs, QObject* parent)
    : QObject(parent), m_tiles(tiles), m_has_scripts(tabs & ObjectProperyDialog::UserScripts),
      m_dialog(new ObjectProperyDialog(tabs, tiles.mainWindow()))
{
    connect(m_dialog, &QDialog::accepted, this, &ObjectProperties::slotObjectPropertyDialogAccepted);
    connect(m_dialog, &ObjectProperyDialog::signalShowFileDialog, this, &ObjectProperties::slotOpenRmtFileDialog);
}

void ObjectProperties::slotOpenPropertyDialog()
{
    const std::optional<uint32_t> id = m_tiles.current();
    if (!id)
        return;
    const PausedUpdates paused(m_tiles);
    QList<ObjectCertInfo> certificates;
    QString error;
    if (m_tiles.requests().getObjectCertList(*id, certificates, error) != Error::Success)
        return m_tiles.showProductError(error);
    const ObjectWidget* tile = m_tiles.find(*id);
    if (!tile)
        return;
    m_id = *id;
    m_dialog->clear();
    m_dialog->setObjectInfo(tile->objectInfo());
    m_dialog->setExistingCertificates(certificates);
    m_dialog->setCertificateProtectionVisible(tile->objectInfo().type != ObjectFullInfo::SystemPartition);
    m_dialog->setProtectionChange(possible_change(tile->objectInfo()));
    m_dialog->exec();
    if (m_dialog)
        m_dialog->clear(); // of passwords too
}

void ObjectProperties::slotObjectPropertyDialogAccepted()
{
    if (!m_tiles.find(m_id)) // since the dialog is open
        return m_tiles.showProductError(errorText(m_tiles.requests().kind().remove_from_list.refusals, Error::NotFound));
    // Each change refreshes the tiles, after which the container may have gone.
    for (const auto change : {&ObjectProperties::changeAutoMount, &ObjectProperties::changeScripts}) {
        if (const ObjectWidget* tile = m_tiles.find(m_id))
            (this->*change)(ObjectFullInfo(tile->objectInfo()));
    }
    if (m_tiles.find(m_id))
        changeProtection();
}

void ObjectProperties::changeAutoMount(const ObjectFullInfo& old)
{
    const bool auto_mount = m_dialog->isAutoOpenChecked();
    if (!m_set_auto_mount || auto_mount == old.autoMount)
        return;
    QString error;
    const ErrorCode result = m_set_auto_mount(m_id, auto_mount, error);
    if (result != Error::Success)
        m_tiles.showError(error);
    if (result == Error::NotFound)
        m_tiles.remove(m_id);
    m_tiles.updateObjects();
}

void ObjectProperties::changeScripts(const ObjectFullInfo& old)
{
    ObjectFullInfo::UserScripts scripts;
    m_dialog->getUserScripts(scripts);
    if (!m_has_scripts || scripts == old.scripts)
        return;
    QString error;
    if (m_tiles.requests().setUserScripts(m_id, scripts, error) != Error::Success)
        m_tiles.showProductError(error);
    m_tiles.updateObjects();
}

void ObjectProperties::changeProtection()
{
    ObjectProtection protection;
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
    if (protection.applyTo(m_tiles.requests(), m_id, error) == Error::Success)
        m_tiles.updateObjects();
    else if (!error.isEmpty())
        m_tiles.showError(error);
}

// The scripts run on the service's computer.
void ObjectProperties::slotOpenRmtFileDialog(ObjectProperyDialog::ScriptType type)
{
    RmtFileEnum files(m_tiles.requests().connection());
    const QString path = FileDialog::getOpenFileName(&files, m_dialog, tr("Executable files (*.exe *.bat *.vbs)"));
    if (!path.isEmpty() && m_dialog)
        m_dialog->setScriptPath(type, path);
}

void ObjectProperties::slotProtectCertificates(uint32_t id)
{
    QList<ObjectCertInfo> certificates;
    QString error;
    const ErrorCode result = m_tiles.requests().getObjectCertList(id, certificates, error);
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
