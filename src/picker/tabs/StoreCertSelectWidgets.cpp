#include "picker/tabs/StoreCertSelectWidgets.h"

#include "common/settings/ProductInfo.h"
#include "crypto/certificates/CertStore.h"
#include "gui/messages/MessageBox.h"

#include <QTabWidget>
#include <QVBoxLayout>

namespace {

const std::wstring personal_store = L"MY";
const std::wstring address_book = L"AddressBook";

}

PersonalCertSelectWidget::PersonalCertSelectWidget(CertTable::ChoiceMode mode, QWidget* parent)
    : CertificatesSelectWidget(mode, parent)
{
    (new QVBoxLayout(this))->addWidget(m_table);
}

void PersonalCertSelectWidget::setTabTexts(QTabWidget& tabs, int index)
{
    setTabText(tabs, index, tr("Personal"), tr("Choice personal certificates"));
}

bool PersonalCertSelectWidget::startReading(int filter)
{
    read(personal_store, CurrentUserStore, filter);
    return true;
}

UsersCertSelectWidget::UsersCertSelectWidget(CertTable::ChoiceMode mode, QWidget* parent)
    : CertificatesSelectWidget(mode, parent)
{
    if (edition_class(get_product_info().edition) == DeviceControlClass) {
        m_table->setActionButtons(CertTable::ShowInfoButton | CertTable::RemoveFromStoreButton);
        connect(m_table, &CertTable::signalRemoveCertification, this, &UsersCertSelectWidget::slotRemoveCertification);
    }
    (new QVBoxLayout(this))->addWidget(m_table);
}

void UsersCertSelectWidget::setTabTexts(QTabWidget& tabs, int index)
{
    setTabText(tabs, index, tr("Users"), tr("Choice of certificates from local store"));
}

bool UsersCertSelectWidget::startReading(int filter)
{
    // Nobody has the private keys of other people.
    read(address_book, CurrentUserStore, filter & ~(CertThread::WithPrivateKey | CertThread::OpensKeys));
    return true;
}

void UsersCertSelectWidget::slotRemoveCertification(const Cert& cert)
{
    const QString question =
        tr("Do you really want to remove certificate:\n  Issued To: %1\n  Issued By: %2\n  Date To %3?");
    if (showWarningBox(this, messageBoxTitle(tr("Warning")), describe(question, cert), QMessageBox::Yes | QMessageBox::No,
                       QMessageBox::No) != QMessageBox::Yes)
        return;

    const CertStoreID id(CurrentUserStore, address_book);
    CertStore store;
    if (store.open(id, true) != 0) {
        showCriticalBox(this, messageBoxTitle(tr("Error")),
                        tr("Open store '%1' error.").arg(QString::fromStdWString(id.localized_name())), QMessageBox::Ok);
        return;
    }
    store.remove_by_id(cert.get_cert_id());
    Cert left;
    if (store.find_by_id(cert.get_cert_id(), left) == CertStore::Found) {
        showCriticalBox(this, messageBoxTitle(tr("Error")),
                        describe(tr("Error remove certificate:\n  Issued To: %1\n  Issued By: %2\n  Date To %3"), cert),
                        QMessageBox::Ok);
        return;
    }
    m_table->removeCert(cert);
}
