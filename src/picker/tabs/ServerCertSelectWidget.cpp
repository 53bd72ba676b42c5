#include "picker/tabs/ServerCertSelectWidget.h"

#include "gui/messages/MessageBox.h"

#include <QScopedValueRollback>
#include <QTabWidget>
#include <QVBoxLayout>

ServerCertSelectWidget::ServerCertSelectWidget(CertListInterface* source, CertTable::ChoiceMode mode, QWidget* parent)
    : CertificatesSelectWidget(mode, parent), m_source(source)
{
    (new QVBoxLayout(this))->addWidget(m_table);
}

void ServerCertSelectWidget::setTabTexts(QTabWidget& tabs, int index)
{
    setTabText(tabs, index, tr("Darudorizavu"), tr("Choice certificates from cryptoserver"));
}

bool ServerCertSelectWidget::startReading(int)
{
    // Events may come in while the service is asked or a message is shown, from any of these tabs.
    static bool reading = false;
    if (!m_source)
        return false;
    if (reading)
        return true;
    const QScopedValueRollback<bool> guard(reading, true);
    CertList certs;
    QString error;
    if (m_source->getCertList(certs, error) != Error::Success) {
        showCriticalBox(this, messageBoxTitle(tr("Error")), error, QMessageBox::Ok);
        return false;
    }
    for (const Cert& cert : certs)
        m_table->addCert({cert, std::nullopt});
    return true;
}
