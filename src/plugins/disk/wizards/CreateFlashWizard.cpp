#include "plugins/disk/wizards/CreateFlashWizard.h"

#include "gui/progress/ProgressPage.h"
#include "plugins/disk/requests/DiskPluginManager.h"
#include "plugins/disk/wizards/CreateDiskWizardParams.h"
#include "plugins/disk/wizards/CreateDiskWizardProtect.h"

namespace {

DiskPluginManager& manager()
{
    return *DiskPluginManager::instance();
}

bool can_carry_opener(const VolumeInfo& volume)
{
    return volume.system_flags == 0 && volume.removable && !volume.listed;
}

}

CreateFlashWizard::CreateFlashWizard(QWidget* parent)
    : NewObjectWizard(manager(), QStringLiteral("cryptoflash"), QStringLiteral(":/wizard_logo/flash_logo.png"), parent),
      m_info(new FlashCreateInfo),
      m_params_page(new CreateDiskWizardParams),
      m_protection_page(new CreateDiskWizardProtect(manager()))
{
    setPage(ParamsPage, m_params_page);
    setProtectionPages(ProtectionPage, m_protection_page, RandomDataPage);
    setProgressPage(CreatingPage);
    connect(m_params_page, &CreateDiskWizardParams::signalHelpRequested, this, &CreateFlashWizard::showHelp);
    connect(this, &QDialog::finished, this, &CreateFlashWizard::forget);
    retranslateUi();
}

CreateFlashWizard::~CreateFlashWizard() = default;

void CreateFlashWizard::retranslateUi()
{
    setWindowTitle(tr("Stand-alone cryptoflash wizard"));
    m_params_page->retranslate();
    m_protection_page->retranslate();
    NewObjectWizard::retranslateSteps(tr("Stand-alone cryptoflash wizard. Step %1."));
    m_params_page->setTitle(tr("Stand-alone cryptoflash wizard. Step  %1.").arg(1));
    m_params_page->setSubTitle(tr("Choose volume to create stand-alone cryptoflash."));
    m_protection_page->setSubTitle(tr("Choose cryptoflash protection type."));
    setRandomPageText(tr("Random sequence generation."));
    progressPage().setSubTitle(tr("Creating stand-alone cryptoflash."));
}

bool CreateFlashWizard::start()
{
    if (isAtWork())
        return false;
    reset();
    return startWith(CreateDiskWizardParams::lookForVolumes, [this] { return loadVolumes() && m_protection_page->loadAlgorithms(); });
}

bool CreateFlashWizard::loadVolumes()
{
    return m_params_page->loadVolumes(can_carry_opener, tr("Removable drives not found"));
}

void CreateFlashWizard::reset()
{
    endRun();
    forget();
    m_params_page->table().clearVolumes();
    restart();
}

void CreateFlashWizard::forget()
{
    m_info = std::make_unique<FlashCreateInfo>(); // the old one wipes itself
}

bool CreateFlashWizard::validateCurrentPage()
{
    const bool is_last = currentPage()->isCommitPage();
    return QWizard::validateCurrentPage() && ((currentId() != ProtectionPage && !is_last) || collectProtection(*m_info))
           && (!is_last || createFlash());
}

bool CreateFlashWizard::createFlash()
{
    if (!m_params_page->confirmDataLoss())
        return false;
    m_info->volumeName = m_params_page->table().selectedDeviceName();
    m_info->letter = m_params_page->table().selectedLetter();
    return create([this](QString& error) { return manager().createFlash(*m_info, error); },
                  {tr("Format flash drive."), tr("Creating cryptoflash."), tr("Format cryptoflash."), tr("Preparing device"),
                   tr("Copying files")});
}

// Its header comes before the files that open it.
std::optional<DiskAtWork> CreateFlashWizard::diskAtWork() const
{
    if (!isCreating())
        return std::nullopt;
    return DiskAtWork{m_params_page->table().selectedName(), {}, stateAfter({Error::Failure, true})};
}

QString CreateFlashWizard::successText() const
{
    return tr("<b>Cryptoflash created successfully</b>");
}

QString CreateFlashWizard::stateAfter(const Failure& failure) const
{
    return failure.has_begun ? tr("The drive is not encrypted. What was on it may be lost.") : QString();
}

// Otherwise the service would take the drive for another one.
bool CreateFlashWizard::lookAgain()
{
    return startWith(CreateDiskWizardParams::lookForVolumes, [this] {
        const bool found = loadVolumes();
        if (!m_params_page->table().isVolumeSelected())
            restart();
        return found;
    });
}
