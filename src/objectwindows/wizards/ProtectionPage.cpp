#include "objectwindows/wizards/ProtectionPage.h"

#include "client/objects/ObjectManager.h"
#include "common/settings/ProductInfo.h"
#include "crypto/certificates/CertStore.h"
#include "gui/messages/RequestError.h"
#include "gui/passwords/PwdWidget.h"
#include "gui/system/ApplicationProperties.h"
#include "gui/text/Help.h"
#include "objectwindows/properties/OwnCertificates.h"
#include "objectwindows/wizards/NewObjectInfo.h"
#include "picker/dialogs/ListCertDialog.h"
#include "picker/tabs/ServerCertSelectWidget.h"

#include <QApplication>
#include <QCheckBox>
#include <QComboBox>
#include <QLabel>
#include <QPushButton>
#include <QVBoxLayout>
#include <QWizard>

namespace {

constexpr int preferred_algorithm = 1;

// In these editions the service keeps a list of directories; the others know only the computer's own domain.
std::unique_ptr<LDAPDirsObtainerInterface> directories_of_edition(ConnectionInterface* connection)
{
    const uint32_t edition = get_product_info().edition;
    if (edition == 5 || edition == 7 || edition == 10)
        return std::make_unique<LDAPDirectoriesChangeableList>(connection);
    return std::make_unique<LDAPDirectoriesLocalDomain>();
}

bool is_in_its_store(const ListedCert& listed)
{
    CertStore store;
    Cert found;
    return !listed.store // the service has listed it
           // A directory was asked a moment ago, maybe in another name, and may take its time.
           || listed.store->provider() == CertStoreID(LdapStore).provider()
           || (store.open(*listed.store, false) == 0 && store.find_by_id(listed.cert.get_cert_id(), found) == CertStore::Found);
}

}

struct ProtectionPage::Sources final : CertListInterface {
    explicit Sources(ObjectManager& manager) : manager(manager), directories(directories_of_edition(manager.connection())) {}

    ErrorCode getCertList(CertList& certs, QString& error) override { return manager.getCServerCertList(certs, error); }

    ObjectManager& manager;
    const std::unique_ptr<LDAPDirsObtainerInterface> directories;
};

ProtectionPage::ProtectionPage(ObjectManager& manager, QWidget* parent)
    : KeyPage(parent),
      m_manager(manager),
      m_sources(new Sources(manager)),
      m_algorithm_caption(new QLabel),
      m_algorithm(new QComboBox),
      m_by_password(new QCheckBox),
      m_password(new PwdWidget),
      m_by_certificates(new QCheckBox),
      m_count_caption(new QLabel),
      m_count(new QLabel),
      m_certificate_list(new QPushButton(QIcon(QStringLiteral(":/images/certs_list.png")), {})),
      m_certificates(new ListCertDialog(CertThread::OpensKeys, this))
{
    m_algorithm->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
    m_algorithm->setSizeAdjustPolicy(QComboBox::AdjustToMinimumContentsLengthWithIcon);
    m_password->setContentsMargins(-8, 0, -8, 0);
    m_password->setInputEnabled(false);
    m_by_certificates->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
    m_count->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Preferred);

    auto* algorithm_row = new QHBoxLayout;
    algorithm_row->addWidget(m_algorithm_caption);
    algorithm_row->addWidget(m_algorithm);
    auto* certificate_row = new QHBoxLayout;
    certificate_row->addWidget(m_count_caption);
    certificate_row->addWidget(m_count);
    certificate_row->addWidget(m_certificate_list);
    auto* rows = new QVBoxLayout(this);
    rows->setSpacing(2);
    rows->setContentsMargins(4, 10, 4, 2);
    rows->addLayout(algorithm_row);
    rows->addWidget(m_by_password);
    rows->addWidget(m_password);
    rows->addWidget(m_by_certificates);
    rows->addLayout(certificate_row);

    m_certificates->addPersonalTab();
    m_certificates->addUsersTab();
    if (applicationSpec() == RemoteService)
        m_certificates->addServerTab(m_sources.get());
    else
        m_certificates->addFindTabWithDirectories(m_sources->directories.get());

    connect(m_by_password, &QCheckBox::stateChanged, this, &ProtectionPage::SlotStatePassword);
    connect(m_password, &PwdWidget::signalCheckPassword, this, &ProtectionPage::SlotChangeStateButtonCreate);
    connect(m_password, &PwdWidget::signalReturnPressed, this, &ProtectionPage::goOn);
    connect(m_by_certificates, &QCheckBox::stateChanged, this, &ProtectionPage::SlotStateCerts);
    connect(m_certificate_list, &QPushButton::clicked, this, &ProtectionPage::SlotChooseCerts);
    enableCertificates(false);
    showCertificateCount();
}

ProtectionPage::~ProtectionPage() = default;

void ProtectionPage::setTexts(const Texts& texts)
{
    m_algorithm_caption->setText(texts.algorithm);
    setHelp(*m_algorithm, tr("Choose protection algorithm"));
    m_by_password->setText(tr("Password protection"));
    setHelp(*m_by_password, tr("Select password protection"));
    m_by_certificates->setText(tr("Certificates protection"));
    setHelp(*m_by_certificates, texts.certificates_help);
    m_certificate_list->setText(tr("Certificates list"));
    setHelp(*m_certificate_list, texts.certificate_list_help);
    m_count_caption->setText(texts.certificate_count);
    setHelp(*m_count_caption, tr("Number of chosen certificates"));
    setHelp(*m_count, tr("Number of chosen certificates"));
    m_no_algorithm = texts.no_algorithm;
    m_certificates->retranslateUi();
    m_password->retranslate();
}

bool ProtectionPage::loadAlgorithms()
{
    m_algorithm->clear();
    QList<ObjectManager::AlgorithmData> list;
    QString error;
    if (m_manager.getListEncAlgorithm(interfaceLanguage(), list, error) != Error::Success) {
        showRequestError(this, m_manager.connection(), error);
        wizard()->close();
        return false;
    }
    for (const ObjectManager::AlgorithmData& algorithm : list) {
        m_algorithm->addItem(algorithm.name, int(algorithm.id));
        if (algorithm.id == preferred_algorithm)
            m_algorithm->setCurrentIndex(m_algorithm->count() - 1);
    }
    return true;
}

void ProtectionPage::reset()
{
    m_by_password->setChecked(false);
    m_certificates->clearSelectedCerts();
    m_by_certificates->setChecked(false);
    m_password->clear();
    preselectPersonalCert();
}

void ProtectionPage::preselectPersonalCert()
{
    m_certificates->selectSinglePersonalCert();
    showCertificateCount();
}

int ProtectionPage::getAlgorithm(int& id, QString& name) const
{
    bool is_number = false;
    id = m_algorithm->currentData().toInt(&is_number);
    name = m_algorithm->currentText();
    return is_number ? 0 : -1;
}

int ProtectionPage::getPassword(QString& password) const
{
    if (isPasswordProtection())
        return m_password->getPassword(password);
    password.clear();
    return 0;
}

std::vector<ListedCert> ProtectionPage::getCertificates() const
{
    return isCertificateProtection() ? m_certificates->selectedCerts() : std::vector<ListedCert>();
}

std::optional<QString> ProtectionPage::findMissingCertificate() const
{
    for (const ListedCert& listed : getCertificates())
        if (!is_in_its_store(listed))
            return QString::fromStdWString(listed.cert.get_subject_name());
    return std::nullopt;
}

QString ProtectionPage::collect(NewObjectInfo& info) const
{
    wipeString(info.password);
    if (getPassword(info.password) != 0) {
        m_password->correct();
        return tr("Passwords are not matched");
    }
    if (getAlgorithm(info.algorithm, info.algorithmName) != 0)
        return m_no_algorithm;
    if (const auto name = findMissingCertificate())
        return tr("Certificate issuer to '%1' not found").arg(*name);
    info.certificates.clear();
    std::list<NamedCertificate> named;
    for (const ListedCert& listed : getCertificates()) {
        info.certificates.push_back(listed.cert);
        named.push_back({listed.cert.get_cert_id(), QString::fromStdWString(listed.cert.get_subject_name())});
    }
    return isPasswordProtection() ? QString() : uselessCertificateText(named);
}

bool ProtectionPage::isPasswordProtection() const
{
    return m_by_password->isChecked();
}

bool ProtectionPage::isCertificateProtection() const
{
    return m_by_certificates->isChecked();
}

bool ProtectionPage::isPasswordReady() const
{
    return m_password->isConfirmed();
}

bool ProtectionPage::isProtectionComplete() const
{
    return (isPasswordProtection() || isCertificateProtection())
           && (!isPasswordProtection() || m_password->isGood())
           && (!isCertificateProtection() || m_certificates->selectedCertCount() != 0);
}

void ProtectionPage::showEvent(QShowEvent* event)
{
    SlotChangeStateButtonCreate();
    m_password->refreshColours();
    KeyPage::showEvent(event);
}

void ProtectionPage::SlotStatePassword(int state)
{
    m_password->setInputEnabled(state != Qt::Unchecked);
    SlotChangeStateButtonCreate();
}

void ProtectionPage::SlotStateCerts(int state)
{
    enableCertificates(state != Qt::Unchecked);
    SlotChangeStateButtonCreate();
}

// Only news: the wizard shows its page anew each time.
void ProtectionPage::SlotChangeStateButtonCreate()
{
    if (std::exchange(m_may_go_on, isProtectionComplete()) != m_may_go_on)
        emit completeChanged();
}

void ProtectionPage::SlotChooseCerts()
{
    m_certificates->exec();
    showCertificateCount();
    SlotChangeStateButtonCreate();
}

void ProtectionPage::enableCertificates(bool enabled)
{
    for (QWidget* widget : std::initializer_list<QWidget*>{m_certificate_list, m_count_caption, m_count})
        widget->setEnabled(enabled);
}

void ProtectionPage::showCertificateCount()
{
    m_count->setNum(m_certificates->selectedCertCount());
}
