#include "picker/tabs/CertsFindSelectWidget.h"

#include "crypto/certificates/CertStore.h"
#include "gui/messages/MessageBox.h"
#include "gui/text/Help.h"

#include <QGridLayout>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>
#include <QTabWidget>

CertsFindSelectWidget::CertsFindSelectWidget(CertTable::ChoiceMode mode, LDAPDirsObtainerInterface* source, QWidget* parent)
    : CertificatesSelectWidget(mode, parent),
      m_source(source ? source : &m_own_domain),
      m_filter_label(new QLabel),
      m_search_edit(new QLineEdit),
      m_search_button(new QPushButton(QIcon(QStringLiteral(":/images/search.png")), {})),
      m_hint_label(new QLabel)
{
    m_table->setActionButtons(CertTable::ShowInfoButton | CertTable::MoveToAddressBookButton);
    m_search_edit->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
    m_search_edit->setFocus(Qt::OtherFocusReason);
    m_search_edit->setAcceptDrops(false); // of certificates from the tables
    m_search_button->setEnabled(false);
    QFont small = font();
    small.setPointSize(small.pointSize() - 1);
    m_hint_label->setFont(small);

    connect(m_table, &CertTable::signalMoveCertification, this, &CertsFindSelectWidget::slotMoveCertification);
    connect(m_search_edit, &QLineEdit::textChanged, this, &CertsFindSelectWidget::slotEnabledButFind);
    connect(m_search_button, &QPushButton::clicked, this, &CertsFindSelectWidget::slotMakeCertsFind);

    auto* grid = new QGridLayout;
    grid->setVerticalSpacing(0);
    grid->addWidget(m_filter_label, 0, 0);
    grid->addWidget(m_search_edit, 0, 1);
    grid->addWidget(m_search_button, 0, 2);
    grid->addWidget(m_hint_label, 1, 0, 1, 2);
    auto* layout = new QVBoxLayout(this);
    layout->addLayout(grid);
    layout->addWidget(m_table);
    retranslateUi();
}

void CertsFindSelectWidget::retranslateUi()
{
    m_hint_label->setText(tr("asterics symbol (*) replaces any number of symbols."));
    m_filter_label->setText(tr("Filter search: "));
    m_search_button->setText(tr("Search"));
    setHelp(*m_search_edit, tr("Enter user name or email of requred certificates"));
    setHelp(*m_search_button, tr("Start find certificates"));
    CertificatesSelectWidget::retranslateUi();
}

void CertsFindSelectWidget::setTabTexts(QTabWidget& tabs, int index)
{
    setTabText(tabs, index, tr("Find certificates"),
               canBeRead() ? tr("Find certificates in Active Directory")
                           : tr("Find unavailable, because the computer is not in domain"));
}

bool CertsFindSelectWidget::startReading(int)
{
    cancel(); // the window may have been closed during a search
    QString text;
    if (m_source->getDirectories(m_directories, text) == Error::Success)
        return true;
    if (!text.isEmpty())
        showInformationBox(this, messageBoxTitle(tr("Error")), text, QMessageBox::Ok);
    return false;
}

void CertsFindSelectWidget::slotEnabledButFind()
{
    const bool enabled = !m_search_edit->text().trimmed().isEmpty();
    m_search_button->setEnabled(enabled);
    if (enabled)
        m_search_button->setDefault(true);
}

void CertsFindSelectWidget::slotMakeCertsFind()
{
    QString text = m_search_edit->text();
    if (text.trimmed().isEmpty()) {
        showCriticalBox(this, messageBoxTitle(tr("Error")), tr("Wrong search filter string."), QMessageBox::Ok);
        return;
    }
    if (!text.contains(QLatin1Char('*')))
        text += QLatin1Char('*');
    m_table->clearCertificates();
    m_search_button->setEnabled(false);
    read(FindCertThread::forAll(m_directories, text));
}

void CertsFindSelectWidget::readingEnded(bool)
{
    slotEnabledButFind();
}

void CertsFindSelectWidget::tellOutcome(const QString& failures)
{
    if (!failures.isEmpty()) {
        showCriticalBoxWithDetails(this, tr("Error"), tr("Certificates search finished with errors on some LDAP directories"),
                                   failures, QMessageBox::Ok);
    } else if (m_table->certs().empty()) {
        m_search_edit->setFocus(Qt::OtherFocusReason);
        m_search_edit->selectAll();
        showInformationBox(this, messageBoxTitle(tr("Information")), tr("Certificates have not been found. No match."),
                           QMessageBox::Ok);
    }
}

void CertsFindSelectWidget::slotMoveCertification(const Cert& cert)
{
    const CertStoreID address_book(CurrentUserStore, L"AddressBook");
    const QString store_name = QString::fromStdWString(address_book.localized_name());
    const QString error = messageBoxTitle(tr("Error"));
    CertStore store;
    int opened = store.open(address_book, true);
    if (opened != 0 && GetLastError() == ERROR_FILE_NOT_FOUND) {
        if (!CertRegisterSystemStore(address_book.name().c_str(), address_book.flags(), nullptr, nullptr)) {
            showCriticalBox(this, error, tr("Create store '%1' error.").arg(store_name), QMessageBox::Ok);
            return;
        }
        opened = store.open(address_book, true);
    }
    if (opened != 0) {
        showCriticalBox(this, error, tr("Open store '%1' error.").arg(store_name), QMessageBox::Ok);
        return;
    }

    Cert found;
    if (store.find_by_id(cert.get_cert_id(), found) == CertStore::Found) {
        const QString text = tr("Certificate:\n  Issued To: %1\n  Issued By: %2\n  Date To %3\nis already in the store");
        showWarningBox(this, messageBoxTitle(tr("Warning")), describe(text, cert), QMessageBox::Ok);
    } else if (store.add(cert) == 0) {
        const QString text = tr("Certificate:\n  Issued To: %1\n  Issued By: %2\n  Date To %3\nsuccessfully moved");
        showInformationBox(this, messageBoxTitle(tr("Information")), describe(text, cert), QMessageBox::Ok);
    } else {
        const QString text = tr("Error move certificate:\n  Issued To: %1\n  Issued By: %2\n  Date To %3");
        showCriticalBox(this, error, describe(text, cert), QMessageBox::Ok);
    }
}
