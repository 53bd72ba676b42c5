#include "plugins/container/wizards/ContWizard.h"

#include "gui/progress/ProgressPage.h"
#include "plugins/container/requests/ContainerPluginManager.h"
#include "plugins/container/wizards/ContWizardParamsPage.h"
#include "plugins/container/wizards/ProtectContPage.h"

namespace {

ContainerPluginManager& manager()
{
    return *ContainerPluginManager::instance();
}

}

ContWizard::ContWizard(QWidget* parent)
    : NewObjectWizard(manager(), QStringLiteral("create_cont_wizard"), QStringLiteral(":/wizard_logo/cont_logo.png"), parent),
      m_info(new CreateContainerInfo),
      m_params_page(new ContWizardParamsPage),
      m_protection_page(new ProtectContPage)
{
    setPage(ParamsPage, m_params_page);
    setProtectionPages(ProtectionPage, m_protection_page, RandomDataPage);
    setProgressPage(CreatingPage);
    connect(this, &QDialog::accepted, this, &ContWizard::signalContainerCreated);
    connect(this, &QDialog::rejected, this, &ContWizard::forget);
    retranslateUi();
}

ContWizard::~ContWizard() = default;

void ContWizard::retranslateUi()
{
    setWindowTitle(tr("Cryptocontainer Wizard"));
    m_params_page->retranslateUi();
    m_protection_page->retranslate();
    NewObjectWizard::retranslateSteps(tr("Cryptocontainer wizard. Step %1."));
    m_protection_page->setSubTitle(tr("Choose algorithm and cryptocontainer protection type."));
    setRandomPageText(tr("Random sequence generation."));
    progressPage().setSubTitle(tr("Creating cryptocontainer."));
}

bool ContWizard::start()
{
    reset();
    return m_params_page->fillLetters() && m_protection_page->loadAlgorithms();
}

void ContWizard::reset()
{
    endRun();
    forget();
    m_params_page->resetPage();
    restart();
}

void ContWizard::forget()
{
    m_info = std::make_unique<CreateContainerInfo>(); // the old one wipes itself
}

void ContWizard::takeCreateInfo(CreateContainerInfo& info, uint32_t& id)
{
    info = *m_info;
    id = m_id;
    forget();
}

bool ContWizard::validateCurrentPage()
{
    const bool is_last = currentPage()->isCommitPage();
    return QWizard::validateCurrentPage() && ((currentId() != ProtectionPage && !is_last) || collectParameters())
           && (!is_last || createContainer());
}

bool ContWizard::collectParameters()
{
    if (!collectProtection(*m_info))
        return false;
    m_info->size = m_params_page->getSize();
    if (m_info->size == 0) {
        showError(tr("Wrong container size"));
        back();
        m_params_page->focusSize();
        return false;
    }
    m_info->path = m_params_page->getFilePath();
    m_info->label = m_params_page->getLabel();
    m_info->description = m_params_page->getDescription();
    m_info->letter = m_params_page->getLetter();
    m_info->autoMount = m_params_page->isAutoOpen();
    return true;
}

bool ContWizard::createContainer()
{
    return create([this](QString& error) { return manager().createContainer(*m_info, m_id, error); },
                  {tr("Create cryptocontainer file."), tr("Format cryptocontainer.")},
                  tr("Do not interrupt cryptocontainer creation process.\n"
                     "Wait for completion of the process, otherwise it will be broken."));
}

QString ContWizard::successText() const
{
    return tr("<b>Cryptocontainer created successfully</b>");
}

bool ContWizard::backToCause(ErrorCode code)
{
    restart();
    if (code == Error::OutOfMemory || code == Error::NoSpace)
        m_params_page->focusSize();
    else if (code == Error::DriveLetterInUse)
        m_params_page->fillLetters();
    return true;
}
