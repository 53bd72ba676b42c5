#include "plugins/container/requests/MountCsContainerManager.h"

#include "client/service/ServiceRequests.h"
#include "gui/system/ApplicationProperties.h"
#include "gui/windows/SharpScreens.h"
#include "objectwindows/mounting/MountWizard.h"
#include "plugins/container/requests/ContainerPluginManager.h"

#include <QFileInfo>
#include <QPixmap>

ErrorCode MountCsContainerManager::lastErrorCode() const
{
    return ContainerPluginManager::instance()->lastError();
}

ErrorCode MountCsContainerManager::loadObjectInfo(QString& error)
{
    ObjectFullInfo info;
    const ErrorCode result =
        ContainerPluginManager::instance()->getObjectInfo(interfaceLanguage(), m_object_id, info, error);
    if (result != Error::Success)
        return result;
    m_object_texts = {QFileInfo(info.location).fileName(), info.location, info.label, info.description};
    m_certificate_protected = info.protection & ObjectFullInfo::ByCertificates;
    m_password_protected = info.protection & ObjectFullInfo::ByPassword;
    m_letter = info.letter;
    m_object_state = info.state;
    return Error::Success;
}

ErrorCode MountCsContainerManager::requestUnmount(uint32_t id, bool force, QString& error)
{
    return ContainerPluginManager::instance()->unmountObject(id, force, error);
}

ErrorCode MountCsContainerManager::getOperationState(int& state, QString& error)
{
    return ContainerPluginManager::instance()->getTaskState(state, error);
}

ErrorCode MountCsContainerManager::getRBWrongPassHash(std::vector<uint8_t>& digest)
{
    return ServiceRequests(ContainerPluginManager::instance()->connection()).getRBWrongPassHash(digest);
}

ErrorCode MountCsContainerManager::getKeyContainers(uint32_t id, KeyContainerCertList& certificates,
                                                    KeyContainerPassword& password, QString& error)
{
    return ContainerPluginManager::instance()->getKeyContainers(id, certificates, password, error);
}

ErrorCode MountCsContainerManager::mountByKeyMaterial(uint32_t id, char letter, const KeyMaterial& key, QString& error)
{
    return ContainerPluginManager::instance()->mountByKeyMaterial(id, letter, key, error);
}

ErrorCode MountCsContainerManager::mountWithServerCert(uint32_t id, char letter, QString& error)
{
    return ContainerPluginManager::instance()->mountWithServerCert(id, letter, error);
}

bool MountCsContainerManager::prepareMountWizard(bool with_password, QString& error)
{
    m_mount_wizard->setHelpId(QStringLiteral("work_cont"));
    QStringList letters;
    if (ContainerPluginManager::instance()->fillLettersList(letters, error) != Error::Success)
        return false;
    const QString title = m_operation == Close ? tr("Close cryptocontainer") : tr("Open cryptocontainer");
    const QString prompt = with_password ? tr("Enter password and choose disk`s letter to open cryptocontainer.")
                                         : tr("Choose disk`s letter to open cryptocontainer.");
    m_mount_wizard->prepare(title, prompt, tr("Path:"), letters, with_password,
                            sharpPicture(QStringLiteral(":/wizard_logo/cont_logo.png")));
    m_mount_wizard->setObjectInfo(m_object_texts.location, m_object_texts.label, m_object_texts.description);
    return true;
}

void MountCsContainerManager::onCertificateNotFound()
{
    m_mount_wizard->setMessage(tr("Certificate for open cryptocontainer not found. Enter password for open cryptocontainer."));
}

void MountCsContainerManager::onLetterInUse(char letter)
{
    const QString text = letter ? QString(QLatin1Char(letter)) : QString();
    m_mount_wizard->setMessage(
        tr("Disk letter ' %1 ' is busy, will choose other letter for open cryptocontainer.").arg(text));
}

QString MountCsContainerManager::waitTitle() const
{
    return m_operation == Close ? tr("Close cryptocontainer:") : tr("Open cryptocontainer:");
}
