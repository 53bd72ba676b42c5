#include "plugins/container/wizards/ContWizard.h"

#include "common/settings/ProductInfo.h"
#include "gui/progress/ProgressPage.h"
#include "gui/random/RandomPage.h"
#include "plugins/container/requests/ContainerPluginManager.h"
#include "plugins/container/wizards/ContWizardParamsPage.h"
#include "plugins/container/wizards/ProtectContPage.h"

#include <QAbstractButton>
#include <QKeyEvent>

namespace {

constexpr uint32_t edition_with_random_data = 10;

ContainerPluginManager& manager()
{
    return *ContainerPluginManager::instance();
}

}

ContWizard::ContWizard(const QString& extension, QWidget* parent)
    : TaskWizard(manager(), QStringLiteral("create_cont_wizard"), QStringLiteral(":/wizard_logo/cont_logo.png"), parent),
      m_info(new CreateContainerInfo),
      m_params_page(new ContWizardParamsPage(extension)),
      m_protection_page(new ProtectContPage)
{
    setPage(ParamsPage, m_params_page);
    setPage(ProtectionPage, m_protection_page);
    if (get_product_info().edition == edition_with_random_data) {
        m_random_page = new RandomPage(KeyMaterial::MaxLength);
        setPage(RandomDataPage, m_random_page);
        connect(m_random_page, &RandomPage::signalHelpRequested, this, &ContWizard::showHelp);
    }
    setPage(CreatingPage, &progressPage());
    page(m_random_page ? RandomDataPage : ProtectionPage)->setCommitPage(true);

    connect(this, &QDialog::accepted, this, &ContWizard::signalContainerCreated);
    connect(this, &QDialog::rejected, this, &ContWizard::forget);
    connect(m_protection_page, &ProtectContPage::returnPressed, this, &ContWizard::goOn);
    connect(m_protection_page, &ProtectContPage::signalHelpRequested, this, &ContWizard::showHelp);
    retranslateUi();
}

ContWizard::~ContWizard() = default;

void ContWizard::retranslateUi()
{
    setWindowTitle(tr("Cryptocontainer Wizard"));
    TaskWizard::retranslateUi();
    const QString title = tr("Cryptocontainer wizard. Step %1.");
    m_params_page->retranslateUi();
    m_protection_page->retranslate();
    m_protection_page->setTitle(title.arg(2));
    m_protection_page->setSubTitle(tr("Choose algorithm and cryptocontainer protection type."));
    if (m_random_page) {
        m_random_page->retranslate();
        m_random_page->setTitle(title.arg(3));
        m_random_page->setSubTitle(tr("Random sequence generation."));
    }
    progressPage().setTitle(title.arg(m_random_page ? 4 : 3));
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

void ContWizard::endRun()
{
    TaskWizard::endRun();
    m_protection_page->reset();
    if (m_random_page)
        m_random_page->renew();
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

// Only the page that stands before the creation is a commit page.
bool ContWizard::validateCurrentPage()
{
    return QWizard::validateCurrentPage() && (currentId() != ProtectionPage || collectParameters())
           && (!currentPage()->isCommitPage() || createContainer());
}

bool ContWizard::collectParameters()
{
    const QString fault = m_protection_page->collect(*m_info);
    if (!fault.isEmpty()) {
        showError(fault);
        return false;
    }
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

// True when the service has taken the order.
bool ContWizard::createContainer()
{
    if (m_random_page)
        m_random_page->getRandomData(m_info->random);
    QString error;
    const ErrorCode result = startTask([this](QString& text) { return manager().createContainer(*m_info, m_id, text); }, error);
    if (result == Error::Success) {
        progressPage().setStatusText(tr("Do not interrupt cryptocontainer creation process.\n"
                                        "Wait for completion of the process, otherwise it will be broken."));
        followTask({tr("Create cryptocontainer file."), tr("Format cryptocontainer.")});
        return true;
    }
    if (!isVisible()) // a lost connection closes the windows
        return false;
    showError(error);
    if (result == Error::AccessDenied) {
        reject();
        emit signalNotPermitted();
    } else {
        restart();
    }
    return false;
}

QString ContWizard::successText() const
{
    return tr("<b>Cryptocontainer created successfully</b>");
}

void ContWizard::correctAfter(ErrorCode code)
{
    restart();
    switch (code) {
    case Error::InvalidArgument:
    case Error::PathNotFound:
    case Error::AccessDenied:
        return m_params_page->focusFileName();
    case Error::OutOfMemory:
    case Error::NoSpace:
        return m_params_page->focusSize();
    case Error::DriveLetterInUse:
        m_params_page->fillLetters();
        m_params_page->focusFileName();
    }
}

void ContWizard::goOn()
{
    button(currentPage()->isCommitPage() ? CommitButton : NextButton)->click();
}

// Other keys end here: Escape would close the wizard.
void ContWizard::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_F1)
        showHelp();
    else if (event->key() == Qt::Key_Return)
        goOn();
}
