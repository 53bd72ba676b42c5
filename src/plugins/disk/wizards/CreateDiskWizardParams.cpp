#include "plugins/disk/wizards/CreateDiskWizardParams.h"

#include "gui/messages/MessageBox.h"
#include "gui/messages/RequestError.h"
#include "plugins/disk/requests/DiskPluginManager.h"

#include <QAbstractButton>
#include <QKeyEvent>
#include <QLabel>
#include <QVBoxLayout>
#include <QWizard>

CreateDiskWizardParams::CreateDiskWizardParams(QWidget* parent) : QWizardPage(parent), m_table(new VolumeTable), m_note(new QLabel)
{
    auto* rows = new QVBoxLayout(this);
    rows->setContentsMargins(0, 2, 0, 2);
    rows->addWidget(m_table);
    rows->addWidget(m_note);
    m_note->setWordWrap(true);
    m_note->hide();
    connect(m_table, &VolumeTable::signalRowSelected, this, &QWizardPage::completeChanged);
    connect(m_table, &VolumeTable::signalEnterPressed, this, &CreateDiskWizardParams::slotEnterPressed);
    connect(m_table, &VolumeTable::signalHelpRequested, this, &CreateDiskWizardParams::signalHelpRequested);
}

void CreateDiskWizardParams::setNote(const QString& text)
{
    m_note->setText(text);
    m_note->setHidden(text.isEmpty());
}

ErrorCode CreateDiskWizardParams::lookForVolumes(QString& error)
{
    return DiskPluginManager::instance()->startGetVolumesTask(error);
}

bool CreateDiskWizardParams::loadVolumes(VolumeTable::Filter accept, const QString& none)
{
    DiskPluginManager& manager = *DiskPluginManager::instance();
    std::vector<VolumeInfo> volumes;
    QString error;
    ErrorCode result = manager.getGetVolumesTaskResult(volumes, error);
    if (result == Error::Success) {
        result = showVolumes(volumes, accept);
        error = none;
    }
    if (result != Error::Success)
        showRequestError(this, manager.connection(), error);
    return result == Error::Success;
}

ErrorCode CreateDiskWizardParams::showVolumes(const std::vector<VolumeInfo>& volumes, VolumeTable::Filter accept)
{
    const ErrorCode result = m_table->fillVolumes(volumes, accept);
    emit completeChanged();
    return result;
}

bool CreateDiskWizardParams::confirmDataLoss()
{
    const QString question = tr("All data on partition will be completely deleted!<br>Do you really want to proceed?");
    const QString volume = QStringLiteral("<b>%1</b><br><br>").arg(m_table->selectedName().toHtmlEscaped());
    return showWarningBox(wizard(), messageBoxTitle(tr("Warning!")), volume + question, QMessageBox::Yes | QMessageBox::No,
                          QMessageBox::No) == QMessageBox::Yes;
}

void CreateDiskWizardParams::slotEnterPressed()
{
    wizard()->button(QWizard::NextButton)->click(); // which does nothing until a volume is chosen
}

void CreateDiskWizardParams::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_F1)
        emit signalHelpRequested();
    else
        QWizardPage::keyPressEvent(event);
}
