#include "objectwindows/properties/ProtectionTab.h"

#include "gui/passwords/WipeString.h"
#include "objectwindows/properties/ChangeProtectionDialog.h"
#include "objectwindows/properties/OwnCertificates.h"
#include "picker/dialogs/CertsProtectDialog.h"
#include "picker/dialogs/ListCertDialog.h"

#include <QCheckBox>
#include <QGridLayout>
#include <QLabel>
#include <QPushButton>

namespace {

QPushButton* button(const char* picture)
{
    return new QPushButton(QIcon(QLatin1String(picture)), {});
}

// Texts that share their characters would be wiped together.
QString own_copy(const QString& password)
{
    return QString(password.constData(), password.size());
}

}

ProtectionTab::ProtectionTab()
    : m_choices(new QWidget),
      m_caption(new QLabel),
      m_by_password(new QCheckBox),
      m_change_password(button(":/images/password.png")),
      m_by_certificates(new QCheckBox),
      m_existing_button(button(":/images/cert.png")),
      m_new_button(button(":/images/add_cert.png")),
      m_note(new QLabel)
{
    m_note->setAlignment(Qt::AlignHCenter);
    m_note->setWordWrap(true);

    auto* grid = new QGridLayout(m_choices);
    grid->setContentsMargins(0, 0, 0, 0);
    grid->addWidget(m_caption, 0, 0, 1, 3);
    grid->addWidget(m_by_password, 1, 0);
    grid->addWidget(m_change_password, 1, 2);
    grid->addWidget(m_by_certificates, 2, 0);
    grid->addWidget(m_existing_button, 2, 1);
    grid->addWidget(m_new_button, 2, 2);
    auto* rows = new QVBoxLayout(this);
    rows->addWidget(m_choices);
    rows->addWidget(m_note);
    rows->addStretch();

    connect(m_by_password, &QCheckBox::toggled, m_change_password, &QWidget::setEnabled);
    connect(m_by_certificates, &QCheckBox::toggled, m_existing_button, &QWidget::setEnabled);
    connect(m_by_certificates, &QCheckBox::toggled, m_new_button, &QWidget::setEnabled);
    connect(m_change_password, &QPushButton::clicked, this, &ProtectionTab::slotChangePasswordProtection);
    connect(m_existing_button, &QPushButton::clicked, this, &ProtectionTab::slotEditExistingCerts);
    connect(m_new_button, &QPushButton::clicked, this, &ProtectionTab::slotEditNewCerts);
    setChange(ProtectionChange::Possible);
    clear();
}

ProtectionTab::~ProtectionTab()
{
    wipePasswords();
}

void ProtectionTab::retranslateUi()
{
    m_caption->setText(tr("Protection type:"));
    m_by_password->setText(tr("Password"));
    m_change_password->setText(tr("Change"));
    m_by_certificates->setText(tr("Certificate"));
    m_existing_button->setText(tr("Existing certificates"));
    m_new_button->setText(tr("New certificates"));
}

void ProtectionTab::clear()
{
    wipePasswords();
    m_password_typed = false;
    setProtection(0);
    setExistingCertificates({});
    m_new_certificates.clear();
}

void ProtectionTab::wipePasswords()
{
    wipeString(m_old_password);
    wipeString(m_new_password);
}

void ProtectionTab::setProtection(uint16_t protection)
{
    m_initial_protection = protection;
    const bool by_password = protection & ObjectFullInfo::ByPassword;
    const bool by_certificates = protection & ObjectFullInfo::ByCertificates;
    m_by_password->setChecked(by_password);
    m_change_password->setEnabled(by_password);
    m_by_certificates->setChecked(by_certificates);
    m_existing_button->setEnabled(by_certificates);
    m_new_button->setEnabled(by_certificates);
}

void ProtectionTab::setExistingCertificates(const QList<ObjectCertInfo>& certificates)
{
    m_existing_certificates = certificates;
    m_initial_certificates = certificates.size();
}

void ProtectionTab::setPasswordVisible(bool visible)
{
    m_by_password->setVisible(visible);
    m_change_password->setVisible(visible);
}

void ProtectionTab::setCertificatesVisible(bool visible)
{
    m_by_certificates->setVisible(visible);
    m_existing_button->setVisible(visible);
    m_new_button->setVisible(visible);
}

void ProtectionTab::setChange(ProtectionChange change)
{
    const QString notes[] = {
        {},
        tr("You can change protection only when cryptoobject is closed"),
        tr("To change the protection, open this disk first and close it again. Only administrators need not do so."),
        tr("Only administrators can change this password. Log on to Windows as an administrator to do so."),
    };
    m_choices->setEnabled(change == ProtectionChange::Possible || change == ProtectionChange::AfterOpening);
    m_note->setText(notes[int(change)]);
    m_note->setHidden(change == ProtectionChange::Possible);
}

QString ProtectionTab::missing() const
{
    if (!isPasswordChanged() && !areCertificatesChanged())
        return {}; // whatever the object is protected with
    if (!m_by_password->isChecked() && !m_by_certificates->isChecked())
        return tr("Please, select at least one protection type");
    const bool needs_password = !(m_initial_protection & ObjectFullInfo::ByPassword) || m_password_typed;
    if (m_by_password->isChecked() && m_new_password.isEmpty() && needs_password)
        return tr("Please, set password");
    if (m_by_certificates->isChecked() && m_new_certificates.empty() && m_existing_certificates.isEmpty())
        return tr("Please, select at least one certificate");
    if (m_by_password->isChecked())
        return {};
    std::list<NamedCertificate> certificates;
    for (const ObjectCertInfo& certificate : m_existing_certificates)
        certificates.push_back({certificate.certId, certificate.issuedTo});
    for (const Cert& certificate : m_new_certificates)
        certificates.push_back({certificate.get_cert_id(), QString::fromStdWString(certificate.get_subject_name())});
    return uselessCertificateText(certificates);
}

bool ProtectionTab::isPasswordChanged() const
{
    const bool before = m_initial_protection & ObjectFullInfo::ByPassword;
    return m_by_password->isChecked() != before || (before && m_password_typed);
}

bool ProtectionTab::areCertificatesChanged() const
{
    const bool before = m_initial_protection & ObjectFullInfo::ByCertificates;
    if (!m_by_certificates->isChecked())
        return before;
    return !before || m_existing_certificates.size() != m_initial_certificates || !m_new_certificates.empty();
}

QString ProtectionTab::newPassword() const
{
    return m_by_password->isChecked() ? own_copy(m_new_password) : QString();
}

QString ProtectionTab::oldPassword() const
{
    return own_copy(m_old_password);
}

void ProtectionTab::getKeptCertificateIds(std::list<CertID>& ids) const
{
    if (m_by_certificates->isChecked())
        for (const ObjectCertInfo& certificate : m_existing_certificates)
            ids.push_back(certificate.certId);
}

void ProtectionTab::getAddedCertificates(CertList& certificates) const
{
    if (m_by_certificates->isChecked())
        certificates = m_new_certificates;
}

void ProtectionTab::slotChangePasswordProtection()
{
    ChangeProtectionDialog dialog(this);
    if (m_initial_protection & ObjectFullInfo::ByPassword)
        dialog.showOldPasswordField();
    if (m_by_certificates->isHidden()) // the system partition's password opens it before Windows starts
        dialog.setAsciiOnly();
    if (dialog.exec() != QDialog::Accepted)
        return;
    wipePasswords();
    dialog.getNewPassword(m_new_password);
    dialog.getOldPassword(m_old_password);
    m_password_typed = true;
}

void ProtectionTab::slotEditExistingCerts()
{
    CertsProtectDialog dialog(this);
    dialog.setCertList(m_existing_certificates);
    dialog.setEditable(true);
    if (dialog.exec() == QDialog::Accepted)
        m_existing_certificates = dialog.certList();
}

void ProtectionTab::slotEditNewCerts()
{
    ListCertDialog dialog(CertThread::OpensKeys, this);
    dialog.addPersonalTab();
    dialog.addUsersTab();
    dialog.setSelectedCerts(m_new_certificates);
    if (dialog.exec() != QDialog::Accepted)
        return;
    m_new_certificates.clear();
    for (const ListedCert& chosen : dialog.selectedCerts())
        cert_list_add_unique(m_new_certificates, chosen.cert);
}
