#include "plugins/disk/wizards/CreateDiskWizard.h"

#include "gui/progress/ProgressPage.h"
#include "gui/system/OwnRights.h"
#include "objectwindows/wizards/VolumeFields.h"
#include "plugins/disk/requests/DiskPluginManager.h"
#include "plugins/disk/wizards/CreateDiskWizardInfo.h"
#include "plugins/disk/wizards/CreateDiskWizardLabel.h"
#include "plugins/disk/wizards/CreateDiskWizardParams.h"
#include "plugins/disk/wizards/CreateDiskWizardProtect.h"
#include "plugins/disk/wizards/CreateDiskWizardWarning.h"

namespace {

DiskPluginManager& manager()
{
    return *DiskPluginManager::instance();
}

bool can_become_disk(const VolumeInfo& volume)
{
    return volume.system_flags == 0 && !volume.listed && (volume.removable || isAdministrator());
}

}

CreateDiskWizard::CreateDiskWizard(QWidget* parent)
    : NewDiskWizard(QStringLiteral("create_disk_wizard"), parent),
      m_params_page(new CreateDiskWizardParams),
      m_protection_page(new CreateDiskWizardProtect(manager())),
      m_warning_page(new CreateDiskWizardWarning)
{
    setPage(ParamsPage, m_params_page);
    setPage(LabelPage, m_label_page);
    setProtectionPages(ProtectionPage, m_protection_page, RandomDataPage);
    setPage(InfoPage, m_info_page);
    setPage(WarningPage, m_warning_page);
    setProgressPage(CreatingPage);

    connect(m_params_page, &CreateDiskWizardParams::signalHelpRequested, this, &CreateDiskWizard::showHelp);
    connect(m_warning_page, &CreateDiskWizardWarning::signalHelpRequested, this, &CreateDiskWizard::showHelp);
    // Otherwise its Create button has the keyboard, and Return, which leads through the pages, would press it.
    connect(this, &QWizard::currentIdChanged, m_warning_page, [this](int id) {
        if (id == WarningPage)
            m_warning_page->setFocus();
    });
    connect(this, &QDialog::accepted, this, &CreateDiskWizard::signalDiskCreated);
    connect(this, &QDialog::rejected, this, &CreateDiskWizard::forget);
    retranslateUi();
}

void CreateDiskWizard::retranslateUi()
{
    setWindowTitle(tr("Cryptodisk Wizard"));
    m_params_page->retranslate();
    m_protection_page->retranslate();
    m_warning_page->retranslate();
    NewDiskWizard::retranslateSteps(tr("Cryptodisk wizard. Step %1."));
    m_params_page->setSubTitle(tr("Choose volume to create cryptodisk."));
    m_label_page->setSubTitle(tr("Set cryptodisk label, description and letter, if you wish."));
    m_protection_page->setSubTitle(tr("Choose Cryptodisk protection type."));
    m_warning_page->setSubTitle(tr("Information about cryptodisk creation mode."));
    progressPage().setSubTitle(tr("Creating cryptodisk."));
}

bool CreateDiskWizard::start()
{
    if (isAtWork())
        return false;
    reset();
    return startWith(CreateDiskWizardParams::lookForVolumes,
                     [this] { return loadVolumes() && m_protection_page->loadAlgorithms() && m_label_page->fillLetters(0); });
}

bool CreateDiskWizard::loadVolumes()
{
    const QString note = isAdministrator() ? QString()
                                           : tr("Fixed disks are not shown: only administrators can encrypt them. "
                                                "Log on to Windows as an administrator to do so.");
    m_params_page->setNote(note);
    const QString none = tr("Volumes for cryptodisk creation have not been found");
    return m_params_page->loadVolumes(can_become_disk, note.isEmpty() ? none : none + QStringLiteral("\n\n") + note);
}

void CreateDiskWizard::reset()
{
    endRun();
    forget();
    m_params_page->table().clearVolumes();
    m_label_page->clear();
    m_warning_page->reset();
    restart();
}

void CreateDiskWizard::takeDiskInfo(DiskCreateInfo& info, uint32_t& id)
{
    info = *m_info;
    id = m_id;
    forget();
}

bool CreateDiskWizard::validateCurrentPage()
{
    if (!QWizard::validateCurrentPage())
        return false;
    switch (currentId()) {
    case ParamsPage: return takeChosenVolume();
    case LabelPage: return takeLabel(m_label_page->isKeepData()) && m_label_page->getLetter(m_info->letter) == 0;
    case ProtectionPage: return takeProtection();
    case InfoPage: m_warning_page->setRandomFillMode(!m_label_page->isKeepData()); return true;
    case WarningPage: return createDisk();
    default: return true;
    }
}

// Whoever comes back to the same volume finds what he has entered.
bool CreateDiskWizard::takeChosenVolume()
{
    const VolumeTable& table = m_params_page->table();
    char letter = table.selectedLetter();
    if (table.selectedDeviceName() == m_info->volumeName) {
        m_label_page->getLetter(letter);
    } else {
        m_label_page->clear();
        m_label_page->showKeepData(table.selectedFileSystem() != 0);
        m_label_page->setLabel(table.selectedLabel());
        m_protection_page->reset();
    }
    takeVolume(table.selectedDeviceName(), table.selectedName());
    m_info->sizeText = table.selectedSizeText();
    if (m_label_page->fillLetters(letter))
        return true;
    reject();
    return false;
}

bool CreateDiskWizard::createDisk()
{
    const bool keep_data = m_label_page->isKeepData();
    if (!collectProtection(*m_info) || (!keep_data && !m_params_page->confirmDataLoss()))
        return false;
    m_info->mode = keep_data                       ? DiskCreation::KeepData
                   : m_warning_page->isRandomFill() ? DiskCreation::FillWithRandom
                                                    : DiskCreation::HeaderOnly;
    QStringList steps{tr("Creating cryptodisk.")};
    if (!keep_data)
        steps += tr("Format cryptodisk.");
    return create([this](QString& error) { return manager().createDisk(*m_info, m_id, error); }, steps,
                  tr("Do not interrupt cryptodisk creation process.\n"
                     "Wait for completion of the process, otherwise it will be broken."));
}

bool CreateDiskWizard::backToCause(ErrorCode code)
{
    if (code != Error::DriveLetterInUse)
        return NewDiskWizard::backToCause(code);
    if (!m_label_page->fillLetters(0))
        return false;
    restart();
    next(); // to the letters
    return true;
}

// Otherwise the service would take the disk for another one.
bool CreateDiskWizard::lookAgain()
{
    return startWith(CreateDiskWizardParams::lookForVolumes, [this] {
        const bool found = loadVolumes();
        const VolumeTable& table = m_params_page->table();
        if (table.selectedFileSystem() == 0)
            m_label_page->showKeepData(false);
        if (!table.isVolumeSelected()) {
            m_info->volumeName.clear();
            restart();
        }
        return found;
    });
}
