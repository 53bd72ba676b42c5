// CreateDiskWizardParams.h
// The page on which users choose a volume: one that becomes an encrypted disk, or one that is such a disk already.
#pragma once

#include "plugins/disk/wizards/VolumeTable.h"

#include <QWizardPage>

class QLabel;

class CreateDiskWizardParams : public QWizardPage {
    Q_OBJECT

public:
    explicit CreateDiskWizardParams(QWidget* parent = nullptr);

    void retranslate() { m_table->retranslateUi(); }
    void setNote(const QString& text); // below the volumes
    VolumeTable& table() const { return *m_table; }

    // The service looks first, which is a task. Then its volumes are shown: false after a message, which is `none` when the
    // filter accepts no volume.
    static ErrorCode lookForVolumes(QString& error);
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
    QLabel* m_note;
};
