#include "plugins/container/wizards/ContWizard.h"

#include "common/settings/ProductInfo.h"
#include "gui/messages/RequestError.h"
#include "gui/progress/ProgressPage.h"
#include "gui/random/RandomPage.h"
#include "gui/windows/Placement.h"
#include "gui/windows/SharpScreens.h"
#include "picker/table/CertTable.h"
#include "plugins/container/requests/ContainerPluginManager.h"
#include "plugins/container/wizards/ContWizardParamsPage.h"
#include "plugins/container/wizards/ProtectContPage.h"
#include "protocol/messages/SessionMessages.h"

#include <QAbstractButton>
#include <QKeyEvent>

namespace {

constexpr uint32_t edition_with_random_data = 10;
constexpr int poll_interval = 1000; // milliseconds

const struct {
    QWizard::WizardButton button;
    const char* text;
    const char* picture;
} buttons[] = {
    {QWizard::HelpButton, QT_TRANSLATE_NOOP("ContWizard", "Help"), ":/buttons/button_help.png"},
    {QWizard::BackButton, QT_TRANSLATE_NOOP("ContWizard", "Back"), ":/buttons/button_back.png"},
    {QWizard::NextButton, QT_TRANSLATE_NOOP("ContWizard", "Next"), ":/buttons/button_next.png"},
    {QWizard::CommitButton, QT_TRANSLATE_NOOP("ContWizard", "Create"), ":/buttons/button_ok.png"},
    {QWizard::FinishButton, QT_TRANSLATE_NOOP("ContWizard", "Done"), ":/buttons/button_ok.png"},
    {QWizard::CancelButton, QT_TRANSLATE_NOOP("ContWizard", "Cancel"), ":/buttons/button_cancel.png"},
};

ContainerPluginManager& manager()
{
    return *ContainerPluginManager::instance();
}

}

ContWizard::ContWizard(const QString& extension, QWidget* parent)
    : QWizard(parent),
      m_info(new CreateContainerInfo),
      m_params_page(new ContWizardParamsPage(extension)),
      m_protection_page(new ProtectContPage),
      m_progress_page(new ProgressPage)
{
    setModal(true);
    setMinimumWidth(590);
    setWizardStyle(ModernStyle);
    setOptions(HaveHelpButton | NoBackButtonOnLastPage);
    setButtonLayout({HelpButton, Stretch, BackButton, NextButton, CommitButton, FinishButton, CancelButton});
    setPixmap(LogoPixmap, sharpPicture(QStringLiteral(":/wizard_logo/logo.png")));
    setPixmap(WatermarkPixmap, sharpPicture(QStringLiteral(":/wizard_logo/cont_logo.png")));
    for (const auto& [button, text, picture] : buttons)
        this->button(button)->setIcon(QIcon(QLatin1String(picture)));
    button(NextButton)->setLayoutDirection(Qt::RightToLeft); // the arrow stands behind the text

    setPage(ParamsPage, m_params_page);
    setPage(ProtectionPage, m_protection_page);
    if (get_product_info().edition == edition_with_random_data) {
        m_random_page = new RandomPage(KeyMaterial::MaxLength);
        setPage(RandomDataPage, m_random_page);
        connect(m_random_page, &RandomPage::signalHelpRequested, this, &ContWizard::showHelp);
        connect(m_random_page, &RandomPage::signalRandomDataRecieved, this, &ContWizard::slotRandomDataRecieved);
    }
    setPage(CreatingPage, m_progress_page);
    page(m_random_page ? RandomDataPage : ProtectionPage)->setCommitPage(true);
    m_poll.setSingleShot(true);
    m_poll.setInterval(poll_interval);

    connect(this, &QWizard::helpRequested, this, &ContWizard::showHelp);
    connect(this, &QWizard::currentIdChanged, this, &ContWizard::slotPageChanged);
    connect(m_protection_page, &ProtectContPage::returnPressed, this, &ContWizard::goOn);
    connect(m_protection_page, &ProtectContPage::signalHelpRequested, this, &ContWizard::showHelp);
    connect(m_progress_page, &ProgressPage::signalHelpRequested, this, &ContWizard::showHelp);
    connect(&m_poll, &QTimer::timeout, this, &ContWizard::slotUpdateProgress);
    retranslateUi();
}

ContWizard::~ContWizard() = default;

void ContWizard::retranslateUi()
{
    setWindowTitle(tr("Cryptocontainer Wizard"));
    for (const auto& [button, text, picture] : buttons)
        setButtonText(button, tr(text));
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
    m_progress_page->retranslate();
    m_progress_page->setTitle(title.arg(m_random_page ? 4 : 3));
    m_progress_page->setSubTitle(tr("Creating cryptocontainer."));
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
    m_poll.stop();
    m_progress_page->stopClock();
    m_state = TaskProgressInfo::NotStarted;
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
    wipeString(m_info->password);
    if (m_protection_page->getPassword(m_info->password) != 0) {
        showError(tr("Passwords are not matched"));
        return false;
    }
    m_info->size = m_params_page->getSize();
    if (m_info->size == 0) {
        showError(tr("Wrong container size"));
        back();
        m_params_page->focusSize();
        return false;
    }
    QString algorithm_name;
    if (m_protection_page->getAlgorithm(m_info->algorithm, algorithm_name) != 0) {
        showError(tr("Error get algorithm"));
        return false;
    }
    if (const auto name = m_protection_page->findMissingCertificate()) {
        showError(tr("Certificate issuer to '%1' not found").arg(*name));
        return false;
    }
    m_info->certificates.clear();
    for (const ListedCert& listed : m_protection_page->getCertificates())
        m_info->certificates.push_back(listed.cert);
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
    if (m_random_page) {
        std::vector<uint8_t> data;
        if (!m_random_data_recieved || m_random_page->getRandomData(data) != Error::Success) {
            showError(tr("Error get random sequence"));
            return false;
        }
        m_info->random.set(data.data(), data.size());
        SecureZeroMemory(data.data(), data.size());
    }
    QString error;
    const ErrorCode result = manager().createContainer(*m_info, m_id, error);
    if (result == Error::Success)
        return true;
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

void ContWizard::slotPageChanged(int id)
{
    button(CancelButton)->setEnabled(id != CreatingPage);
    if (id == RandomDataPage) {
        m_random_page->reset();
        m_random_data_recieved = false;
        button(CommitButton)->setEnabled(false);
    } else if (id == CreatingPage) {
        startProgress();
    }
}

void ContWizard::slotRandomDataRecieved()
{
    m_random_data_recieved = true;
    button(CommitButton)->setEnabled(true);
}

void ContWizard::startProgress()
{
    m_state = TaskProgressInfo::NotStarted;
    button(FinishButton)->setEnabled(false);
    m_progress_page->setStatusText(tr("Do not interrupt cryptocontainer creation process.\n"
                                      "Wait for completion of the process, otherwise it will be broken."));
    m_progress_page->setSteps({tr("Create cryptocontainer file."), tr("Format cryptocontainer.")});
    m_poll.start();
}

void ContWizard::slotUpdateProgress()
{
    ObjectManager::ProgressInfo info;
    QString error;
    const ErrorCode result = manager().getStateProgress(info, error);
    if (!isVisible()) // a lost connection closes the windows
        return;
    m_state = result == Error::Success ? info.state : int(TaskProgressInfo::Failed);
    switch (m_state) {
    case TaskProgressInfo::Done:
        return finish();
    case TaskProgressInfo::Cancelled:
        return reject();
    case TaskProgressInfo::Failed:
        m_progress_page->stopClock();
        showError(result == Error::Success ? info.errorText : error);
        return result == Error::Success ? correctAfter(info.errorCode) : reject();
    case TaskProgressInfo::Running:
        button(CancelButton)->setEnabled(true);
        m_progress_page->setProgress(info.stageCount, info.currentStage, info.total, info.position);
    }
    m_poll.start();
}

void ContWizard::finish()
{
    m_progress_page->setFinished(tr("<b>Cryptocontainer created successfully</b>"));
    m_progress_page->stopClock();
    button(CancelButton)->setEnabled(false);
    button(FinishButton)->setEnabled(true);
    button(FinishButton)->setFocus(Qt::OtherFocusReason);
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

void ContWizard::accept()
{
    endRun();
    QWizard::accept();
    emit signalContainerCreated();
}

void ContWizard::reject()
{
    if (currentId() == CreatingPage) {
        if (m_state == TaskProgressInfo::NotStarted)
            return; // until the service tells how the creation stands
        if (m_state == TaskProgressInfo::Done)
            return accept();
        QString error;
        if (m_state == TaskProgressInfo::Running && manager().connection()->isConnected()
            && manager().cancelProgress(error) != Error::Success)
            showError(error);
    }
    endRun();
    forget();
    QWizard::reject();
}

void ContWizard::goOn()
{
    button(currentPage()->isCommitPage() ? CommitButton : NextButton)->click();
}

void ContWizard::showHelp()
{
    emit signalHelpRequested(QStringLiteral("create_cont_wizard"));
}

void ContWizard::showError(const QString& text)
{
    showRequestError(this, manager().connection(), text);
}

// Other keys end here: Escape would close the wizard.
void ContWizard::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_F1)
        showHelp();
    else if (event->key() == Qt::Key_Return)
        goOn();
}

void ContWizard::showEvent(QShowEvent* event)
{
    centreOverActiveWindow(*this);
    setAttribute(Qt::WA_Resized); // or the next showing would have the width of the page that is left last
    QWizard::showEvent(event);
}
