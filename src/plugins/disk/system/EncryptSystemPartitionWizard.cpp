#include "plugins/disk/system/EncryptSystemPartitionWizard.h"

#include "common/system/Privileges.h"
#include "common/system/WindowsVersion.h"
#include "gui/messages/MessageBox.h"
#include "gui/progress/ProgressPage.h"
#include "gui/system/OwnRights.h"
#include "gui/text/Texts.h"
#include "objectwindows/wizards/VolumeFields.h"
#include "plugins/disk/requests/DiskPluginManager.h"
#include "plugins/disk/system/ProtectPage.h"
#include "plugins/disk/system/WarningPage.h"
#include "plugins/disk/wizards/CreateDiskWizardInfo.h"
#include "plugins/disk/wizards/CreateDiskWizardLabel.h"

#include <algorithm>

namespace EncryptSystemPartitionWizard {

namespace {

DiskPluginManager& manager()
{
    return *DiskPluginManager::instance();
}

bool holds_windows(const VolumeInfo& volume)
{
    return volume.system_flags & VolumeInfo::HoldsWindows;
}

}

Wizard::Wizard(QWidget* parent, const std::function<void()>& restart_computer)
    : NewDiskWizard(QStringLiteral("system_disk"), parent),
      m_restart_computer(restart_computer),
      m_first_page(new WarningPage),
      m_protection_page(new ProtectPage)
{
    m_label_page->hideLetter();
    setPage(FirstPage, m_first_page);
    setPage(LabelPage, m_label_page);
    setProtectionPages(ProtectionPage, m_protection_page, RandomDataPage);
    setPage(InfoPage, m_info_page);
    setProgressPage(EncryptingPage);

    connect(m_first_page, &WarningPage::signalHelpRequested, this, &Wizard::showHelp);
    connect(this, &QWizard::currentIdChanged, m_first_page, [this](int id) {
        if (id == FirstPage || id == ProtectionPage)
            currentPage()->setFocus(); // otherwise a button or a list has the keyboard
    });
    connect(this, &QDialog::accepted, this, &Wizard::finish);
    connect(this, &QDialog::finished, this, &Wizard::forget);
    retranslateUi();
}

void Wizard::restartComputer()
{
    reboot_computer();
}

void Wizard::retranslateUi()
{
    setWindowTitle(tr("System disk encryption wizard"));
    m_first_page->setTexts(
        tr("Information about about system partition encryption."),
        tr("<b>Warning!</b><p>Encrypts the partition/drive where Windows is installed. Anyone who wants to gain access and "
           "use the operation system will need to enter the correct password each time before Windows boots. </p>"
           "<p>We recommend you to make backup of your data.</p>"),
        tr("<br><b>To continue system encryption process press 'Next' button!</b>"));
    m_protection_page->retranslate();
    NewDiskWizard::retranslateSteps(tr("System disk encryption wizard. Step %1."));
    m_label_page->setSubTitle(tr("Set disk label and description, if you wish."));
    progressPage().setSubTitle(tr("Encrypting system parititon."));
}

bool Wizard::start()
{
    if (isAtWork())
        return false;
    if (check_windows_8() == Error::Success) {
        showError(tr("Sorry, this operation system not supported yet"));
        return false;
    }
    if (!isAdministrator()) {
        showError(tr("Only administrators can encrypt the system partition. Log on to Windows as an administrator to do so."));
        return false;
    }
    endRun();
    forget();
    m_label_page->clear();
    restart();
    return startWith([](QString& error) { return manager().startGetVolumesTask(error); }, [this] { return findSystemPartition(); });
}

bool Wizard::findSystemPartition()
{
    std::vector<VolumeInfo> volumes;
    QString error;
    if (manager().getGetVolumesTaskResult(volumes, error) != Error::Success) {
        showError(error);
        return false;
    }
    const auto found = std::ranges::find_if(volumes, [](const VolumeInfo& volume) { return holds_windows(volume) && !volume.listed; });
    if (found == volumes.end()) {
        showError(std::ranges::any_of(volumes, holds_windows)
                      ? tr("System disk already exist.")
                      : tr("The service does not recognize the volume that Windows runs from, so it cannot be encrypted. "
                           "It may lie on a dynamic disk."));
        return false;
    }
    if (found->dynamic == 1) {
        showError(tr("The system partition cannot be encrypted, because it lies on a dynamic disk."));
        return false;
    }
    take(*found);
    return true;
}

void Wizard::take(const VolumeInfo& volume)
{
    const QString label = QString::fromStdWString(volume.volume_label);
    m_info->objectType = ObjectFullInfo::SystemPartition;
    m_info->mode = DiskCreation::KeepData;
    m_info->letter = volume.mount_path.empty() ? '\0' : char(volume.mount_path.front());
    takeVolume(QString::fromStdWString(volume.volume_name),
               (QString::fromStdWString(volume.mount_path) + QLatin1Char(' ') + label).trimmed());
    m_info->sizeText = sizeToText(volume.volume_size);
    m_label_page->setLabel(label);
    m_protection_page->fillAlgorithms();
}

bool Wizard::validateCurrentPage()
{
    if (!QWizard::validateCurrentPage())
        return false;
    switch (currentId()) {
    case LabelPage: return takeLabel(true);
    case ProtectionPage: return takeProtection();
    case InfoPage: return encrypt();
    default: return true;
    }
}

bool Wizard::encrypt()
{
    const QString consequences = tr("All files on this disk stay, and you can go on working. But whoever forgets the password "
                                    "loses them: without it nobody can start Windows or read the disk.");
    const QString question = tr("Do you really want to continue and encrypt system disk?");
    if (!collectProtection(*m_info)
        || showWarningBox(this, messageBoxTitle(tr("Warning!")),
                          QStringLiteral("<b>%1</b><br><br>%2<br><br>%3").arg(m_info->volumeText.toHtmlEscaped(), consequences, question),
                          QMessageBox::Yes | QMessageBox::No, QMessageBox::No) != QMessageBox::Yes)
        return false;
    uint32_t id = 0; // the list tells it
    return create([&](QString& error) { return manager().createDisk(*m_info, id, error); },
                  {tr("Prepare to encrypt system disk."), tr("Completing.")});
}

bool Wizard::backToCause(ErrorCode code)
{
    if (code == Error::DriveLetterInUse)
        return false;
    restart();
    return true;
}

void Wizard::finish()
{
    const QString question = tr("For start system encryption need to reboot. Do it now?");
    const QString later = tr("If you do it later, choose \"Restart\" in Windows: shutting down is not enough.");
    if (showInformationBox(parentWidget(), messageBoxTitle(tr("Information")), question + QStringLiteral("\n\n") + later,
                           QMessageBox::Yes | QMessageBox::No, QMessageBox::No) == QMessageBox::Yes)
        m_restart_computer();
    emit signalComplete();
}

}
