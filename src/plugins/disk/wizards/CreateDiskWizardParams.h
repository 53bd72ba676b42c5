// CreateDiskWizardParams.h
// The page on which users choose a volume: one that becomes an encrypted disk, or one that is such a disk already.
#pragma once

#include "plugins/disk/wizards/VolumeTable.h"

#include <QWizardPage>

class CreateDiskWizardParams : public QWizardPage {
    Q_OBJECT

public:
    explicit CreateDiskWizardParams(QWidget* parent = nullptr);

    void retranslate() { m_table->retranslateUi(); }
    VolumeTable& table() const { return *m_table; }

    // Those that the service has found. False after a message, which is `none` when the filter accepts no volume.
    bool loadVolumes(VolumeTable::Filter accept, const QString& none);

    ErrorCode showVolumes(const std::vector<VolumeInfo>& volumes, VolumeTable::Filter accept); // NotFound when it accepts none

    bool isComplete() const override { return m_table->isVolumeSelected(); }

    bool confirmDataLoss(); // of the chosen volume

signals:
    void signalHelpRequested();

protected:
    void keyPressEvent(QKeyEvent* event) override;

private slots:
    void slotEnterPressed();

private:
    VolumeTable* m_table;
};
