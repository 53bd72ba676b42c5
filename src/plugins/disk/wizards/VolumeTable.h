// VolumeTable.h
// Volumes of the computer, of which the user picks one with the mouse or with the arrow keys. Return alone picks
// none, so that nobody encrypts the first of the list by pressing it too often.
#pragma once

#include "common/results/ErrorCode.h"
#include "protocol/records/VolumeInfo.h"

#include <QStandardItemModel>
#include <QTableView>

#include <vector>

class VolumeTable final : public QTableView {
    Q_OBJECT

public:
    using Filter = bool (*)(const VolumeInfo&);

    explicit VolumeTable(QWidget* parent = nullptr);

    void retranslateUi();

    // Shows those that the filter accepts. NotFound when there are none. The picked one stays so, unless another one has
    // taken its place.
    ErrorCode fillVolumes(const std::vector<VolumeInfo>& volumes, Filter accept);
    void clearVolumes();

    // Of the picked volume. Empty or 0 while there is none, and where it has nothing to tell.
    bool isVolumeSelected() const { return m_selected_row >= 0; }
    QString selectedDeviceName() const { return m_model.data(selectedCell(Letter), DeviceName).toString(); }
    uint32_t selectedFileSystem() const { return m_model.data(selectedCell(Letter), FileSystemKind).toUInt(); }
    QString selectedLabel() const { return selectedCell(Label).data().toString(); }
    QString selectedSizeText() const { return selectedCell(Size).data().toString(); }
    char selectedLetter() const;
    QString selectedName() const; // as its user knows it: "D:\ PHOTOS". The device's where it has no other

signals:
    void signalRowSelected();
    void signalEnterPressed(); // or the mouse was double-clicked
    void signalHelpRequested();

protected:
    void keyPressEvent(QKeyEvent* event) override;
    void showEvent(QShowEvent* event) override;

private slots:
    void slotRowActivated(const QModelIndex& index);

private:
    enum Column { Letter, Label, Kind, Disk, Partition, FileSystem, Size };
    enum Role { DeviceName = Qt::UserRole + 1, FileSystemKind = Qt::UserRole + 2 };

    // Its text stands beside the first line of the cells that have one for each part of the volume.
    class PartitonItem;

    void addVolume(const VolumeInfo& volume);
    void pick(int row);
    void selectNextTo(int row, int step);
    QModelIndex selectedCell(Column column) const { return m_model.index(m_selected_row, column); }

    QStandardItemModel m_model;
    int m_selected_row = -1; // what the view shows as its current row may be none that the user has picked
};
