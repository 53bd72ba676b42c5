#include "plugins/disk/wizards/AddDiskWizard.h"

#include "gui/text/Help.h"
#include "plugins/disk/requests/DiskPluginManager.h"
#include "plugins/disk/wizards/AddDiskPage.h"
#include "plugins/disk/wizards/CreateDiskWizardParams.h"

namespace {

DiskPluginManager& manager()
{
    return *DiskPluginManager::instance();
}

bool is_unlisted_disk(const VolumeInfo& volume)
{
    return volume.system_flags == 0 && !volume.listed && volume.header_found == VolumeInfo::PartitionHeader;
}

}

AddDiskWizard::AddDiskWizard(QWidget* parent)
    : TaskWizard(manager(), QStringLiteral("add_disk_wizard"), QStringLiteral(":/wizard_logo/disk_logo.png"), parent),
      m_partition_page(new CreateDiskWizardParams),
      m_disk_page(new AddDiskPage)
{
    setPage(PartitionPage, m_partition_page);
    setPage(DiskPage, m_disk_page);
    setOption(NoBackButtonOnLastPage, false);
    connect(m_partition_page, &CreateDiskWizardParams::signalHelpRequested, this, &AddDiskWizard::showHelp);
    connect(this, &QDialog::accepted, this, &AddDiskWizard::signalDiskAdded);
    retranslateUi();
}

void AddDiskWizard::retranslateUi()
{
    TaskWizard::retranslateUi();
    setWindowTitle(tr("Add cryptodisk wizard"));
    setButtonText(FinishButton, tr("&Add"));
    m_partition_page->retranslate();
    m_partition_page->setTitle(tr("Cryptodisk addition. Step 1."));
    m_partition_page->setSubTitle(tr("Choose volume with previosly created cryptodisk."));
    setHelp(m_partition_page->table(), tr("Select volume to add cryptodisk"));
    m_disk_page->retranslateUi();
}

bool AddDiskWizard::start()
{
    if (isAtWork())
        return false;
    m_partition_page->table().clearVolumes();
    restart();
    return startWith(CreateDiskWizardParams::lookForVolumes, [this] {
        return m_partition_page->loadVolumes(is_unlisted_disk, tr("No cryptodisk has been found.")) && m_disk_page->fillLetters();
    });
}

const ObjectFullInfo& AddDiskWizard::diskInfo() const
{
    return m_disk_page->diskInfo();
}

bool AddDiskWizard::validateCurrentPage()
{
    return QWizard::validateCurrentPage()
           && (currentId() != PartitionPage || m_disk_page->showDiskInfo(m_partition_page->table().selectedDeviceName()));
}
