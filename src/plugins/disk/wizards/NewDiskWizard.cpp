#include "plugins/disk/wizards/NewDiskWizard.h"

#include "plugins/disk/requests/DiskPluginManager.h"
#include "plugins/disk/wizards/CreateDiskWizardInfo.h"
#include "plugins/disk/wizards/CreateDiskWizardLabel.h"

NewDiskWizard::NewDiskWizard(const QString& help_topic, QWidget* parent)
    : NewObjectWizard(*DiskPluginManager::instance(), help_topic, QStringLiteral(":/wizard_logo/disk_logo.png"), parent),
      m_info(new DiskCreateInfo),
      m_label_page(new CreateDiskWizardLabel(requests())),
      m_info_page(new CreateDiskWizardInfo)
{
    connect(m_label_page, &CreateDiskWizardLabel::signalHelpRequested, this, &NewDiskWizard::showHelp);
    connect(m_info_page, &CreateDiskWizardInfo::signalHelpRequested, this, &NewDiskWizard::showHelp);
}

NewDiskWizard::~NewDiskWizard() = default;

void NewDiskWizard::retranslateSteps(const QString& title)
{
    NewObjectWizard::retranslateSteps(title);
    m_label_page->retranslate();
    m_info_page->retranslate();
    setRandomPageText(tr("Random sequence generation."));
    m_info_page->setSubTitle(tr("Check cryptodisk information before creating."));
}

void NewDiskWizard::takeVolume(const QString& device, const QString& name)
{
    m_info->volumeName = device;
    m_info->volumeText = name == device ? device : QStringLiteral("%1 (%2)").arg(name, device);
}

bool NewDiskWizard::takeLabel(bool keep_data)
{
    m_info->label = keep_data ? m_label_page->getKeptLabel() : m_label_page->getLabel();
    m_info->description = m_label_page->getDescription();
    return m_label_page->checkLabel();
}

bool NewDiskWizard::takeProtection()
{
    if (!collectProtection(*m_info))
        return false;
    m_info_page->showInfo(*m_info);
    return true;
}

void NewDiskWizard::forget()
{
    m_info = std::make_unique<DiskCreateInfo>(); // the old one wipes itself
}

QString NewDiskWizard::successText() const
{
    if (m_info->mode != DiskCreation::KeepData)
        return tr("<b>Cryptodisk created successfully</b>");
    return QStringLiteral("<span style='color: red'>%1</span>")
        .arg(tr("<b>Disk encryption procedure has been started.<br>"
                "Transformation state will be shown in the main interface.</b>"));
}

// The service undoes what it cannot end, at its next start at the latest.
QString NewDiskWizard::stateAfter(const Failure& failure) const
{
    if (failure.code == Error::AlreadyExists) // it is encrypted in part, which the error tells
        return {};
    return m_info->mode == DiskCreation::KeepData || !failure.has_begun
             ? tr("The disk is not encrypted, and its files are as they were.")
             : tr("The disk is not encrypted. What was on it may be lost.");
}

std::optional<DiskAtWork> NewDiskWizard::diskAtWork() const
{
    if (!isCreating())
        return std::nullopt;
    return DiskAtWork{m_info->volumeText, m_info->volumeName, stateAfter({Error::Failure, true})};
}
