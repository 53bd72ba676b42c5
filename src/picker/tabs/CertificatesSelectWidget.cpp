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
    connect(&m_reading, &CertThreadSet::signalAddCatalog, this, &CertificatesSelectWidget::addCatalog);
    connect(&m_reading, &CertThreadSet::signalAddCert, this, [this](const Cert& cert, const QString& path, int cert_prov) {
        addCert({cert, CertStoreID(cert_prov, path.toStdWString())});
    });
    connect(&m_reading, &CertThreadSet::signalFinished, this, &CertificatesSelectWidget::slotReadingFinished);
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

void CertificatesSelectWidget::read(std::vector<CertThread::Owner> threads)
{
    m_patience.start();
    m_reading.start(std::move(threads));
}

void CertificatesSelectWidget::read(const std::wstring& name, int kind, int filter)
{
    auto* thread = new GetCertThread;
    std::vector<CertThread::Owner> threads;
    threads.emplace_back(thread);
    thread->setSource(name, kind);
    thread->certFilter = filter;
    read(std::move(threads));
}

void CertificatesSelectWidget::showWaitBox(bool visible)
{
    m_patience.stop();
    m_wait_box->setVisible(visible);
}

void CertificatesSelectWidget::cancel()
{
    showWaitBox(false);
    m_reading.forget();
    readingEnded(true);
}

// Whoever comes back reads again, and nobody waits for a tab that is out of sight.
void CertificatesSelectWidget::hideEvent(QHideEvent* event)
{
    QWidget::hideEvent(event);
    if (m_reading.isRunning() && !event->spontaneous())
        cancel();
}

void CertificatesSelectWidget::slotReadingFinished()
{
    showWaitBox(false);
    readingEnded(false);
    tellOutcome(m_reading.errorLines());
}

void CertificatesSelectWidget::tellOutcome(const QString& failures)
{
    if (!failures.isEmpty())
        showCriticalBox(this, messageBoxTitle(tr("Error")), failures.trimmed(), QMessageBox::Ok);
}
