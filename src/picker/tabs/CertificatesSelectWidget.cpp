#include "picker/tabs/CertificatesSelectWidget.h"

#include "gui/messages/MessageBox.h"
#include "gui/progress/AddComponentDialog.h"

#include <QHideEvent>
#include <QTabWidget>

namespace {

constexpr int patience = 1000; // ms until the wait box comes

}

CertificatesSelectWidget::CertificatesSelectWidget(CertTable::ChoiceMode mode, QWidget* parent)
    : QWidget(parent), m_table(new CertTable(mode)), m_wait_box(new AddComponentDialog(this))
{
    m_table->setMinimumWidth(50);
    m_wait_box->setCancelVisible(true);
    m_patience.setSingleShot(true);
    m_patience.setInterval(patience);
    connect(&m_patience, &QTimer::timeout, this, [this] { showWaitBox(true); });
    connect(m_wait_box, &AddComponentDialog::signalCancelPressed, this, &CertificatesSelectWidget::cancel);
    connect(m_table, &CertTable::SignalEnabledButOk, this, &CertificatesSelectWidget::SignalEnabledButOk);
    connect(m_table, &CertTable::SignalCellDoubleClicked, this, &CertificatesSelectWidget::SignalCellDoubleClicked);
    connect(m_table, &CertTable::signalDropCertificates, this, &CertificatesSelectWidget::signalDropCertificates);
}

void CertificatesSelectWidget::retranslateUi()
{
    m_wait_box->setText(tr("Reading certificates. Please wait."));
    m_table->retranslateUi();
}

void CertificatesSelectWidget::setTabText(QTabWidget& tabs, int index, const QString& text, const QString& help)
{
    tabs.setTabText(index, text);
    tabs.setTabToolTip(index, help);
    tabs.setTabWhatsThis(index, help);
}

QString CertificatesSelectWidget::describe(const QString& text, const Cert& cert)
{
    return text.arg(QString::fromStdWString(cert.get_subject_name()), QString::fromStdWString(cert.get_issuer_name()),
                    QString::fromStdString(cert.get_valid_to_text()));
}

void CertificatesSelectWidget::setDragAndDrop(bool on)
{
    setAcceptDrops(on);
    m_table->setAcceptDrops(on);
    m_table->setDragEnabled(on);
    m_table->setDropIndicatorShown(on);
}

bool CertificatesSelectWidget::reload(int filter)
{
    m_table->clearCertificates();
    return startReading(filter);
}

void CertificatesSelectWidget::read(const std::wstring& name, int kind, int filter)
{
    m_thread.reset(new GetCertThread);
    GetCertThread* thread = m_thread.get();
    thread->setSource(name, kind);
    thread->certFilter = filter;
    // What an earlier read has sent may still arrive.
    connect(thread, &CertThread::signalAddCert, this, [this, thread](const Cert& cert, const QString& path, int cert_prov) {
        if (thread == m_thread.get())
            addCert({cert, CertStoreID(cert_prov, path.toStdWString())});
    });
    connect(thread, &CertThread::signalAddCatalog, this, [this, thread](const ADNode& node) {
        if (thread == m_thread.get())
            addCatalog(node);
    });
    connect(thread, &QThread::finished, this, [this, thread] {
        if (thread == m_thread.get())
            slotThreadFinish();
    });
    m_patience.start();
    thread->start();
}

void CertificatesSelectWidget::showWaitBox(bool visible)
{
    m_patience.stop();
    m_wait_box->setVisible(visible);
}

void CertificatesSelectWidget::cancel()
{
    showWaitBox(false);
    m_thread.reset();
    readingEnded(true);
}

// Whoever comes back reads again, and nobody waits for a tab that is out of sight.
void CertificatesSelectWidget::hideEvent(QHideEvent* event)
{
    QWidget::hideEvent(event);
    if (isReading() && !event->spontaneous())
        cancel();
}

void CertificatesSelectWidget::slotThreadFinish()
{
    showWaitBox(false);
    const CertThread::Owner<GetCertThread> thread = std::move(m_thread);
    readingEnded(false);
    if (thread->errorCode != Error::Success)
        showCriticalBox(this, messageBoxTitle(tr("Error")), thread->errorText, QMessageBox::Ok);
}
