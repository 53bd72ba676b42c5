#include "plugins/disk/wizards/AddDiskPage.h"

#include "gui/messages/RequestError.h"
#include "gui/system/ApplicationProperties.h"
#include "plugins/disk/requests/DiskPluginManager.h"
#include "plugins/disk/wizards/CreateDiskWizardInfo.h"

#include <QLineEdit>

namespace {

DiskPluginManager& manager()
{
    return *DiskPluginManager::instance();
}

}

AddDiskPage::AddDiskPage(QWidget* parent) : ExistingObjectPage(manager(), parent), m_device_field(new QLineEdit)
{
    m_device_field->setReadOnly(true);
    arrange({Location, Size, Algorithm, Protection, Description, Letter}, {m_device_field});
    retranslateUi();
}

void AddDiskPage::retranslateUi()
{
    setTitle(tr("Cryptodisk addition. Step 2."));
    setSubTitle(tr("Cryptodisk information."));
    setTexts({{{tr("Device:"), tr("Device name")},
               {tr("Description:"), tr("Cryptodisk description")},
               {tr("Size:"), tr("Cryptodisk size")},
               {tr("Algorithm:"), tr("Protection algorithm")},
               {tr("Protection type:"), tr("Protection type")},
               {tr("Disk letter:"), tr("Open disk on this letter")}}},
             {tr("Certificates"), tr("Certificates protection list of cryptodisk")});
}

bool AddDiskPage::showDiskInfo(const QString& device)
{
    QString error;
    if (manager().getDiskInfoByDeviceName(interfaceLanguage(), device, m_info, error) != Error::Success) {
        showRequestError(this, manager().connection(), error);
        return false;
    }
    m_device = device;
    m_device_field->setText(m_info.location);
    const bool by_password = m_info.protection & ObjectFullInfo::ByPassword;
    const bool by_certificate = m_info.protection & ObjectFullInfo::ByCertificates;
    showObject(m_info, by_password || by_certificate ? CreateDiskWizardInfo::protectionText(by_password, by_certificate)
                                                     : QString());
    return true;
}

bool AddDiskPage::validatePage()
{
    QString error;
    const bool added = manager().addDisk(m_device, selectedLetter(), m_info.id, error) == Error::Success;
    if (!added)
        showRequestError(this, manager().connection(), error);
    return added;
}

ErrorCode AddDiskPage::getCertificates(QList<ObjectCertInfo>& list, QString& error)
{
    return manager().getDiskCertList(m_device, list, error);
}
