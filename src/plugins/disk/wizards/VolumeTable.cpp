#include "plugins/disk/wizards/VolumeTable.h"

#include "gui/text/Help.h"
#include "gui/text/Texts.h"

#include <QHeaderView>
#include <QKeyEvent>

class VolumeTable::PartitonItem final : public QStandardItem {
public:
    explicit PartitonItem(const QString& text) : QStandardItem(text) { setTextAlignment(Qt::AlignTop); }
};

VolumeTable::VolumeTable(QWidget* parent) : QTableView(parent)
{
    setFocusPolicy(Qt::StrongFocus);
    setTabKeyNavigation(false); // Tab leaves the table
    setEditTriggers(NoEditTriggers);
    setCornerButtonEnabled(false);
    setSelectionBehavior(SelectRows);
    setSelectionMode(SingleSelection);
    setDragDropOverwriteMode(false);
    setFrameShape(QFrame::Box);
    setFrameShadow(QFrame::Sunken);
    setWordWrap(false);
    horizontalHeader()->setSectionsClickable(false);
    verticalHeader()->hide();
    m_model.setColumnCount(Size + 1);
    setModel(&m_model);
    connect(this, &QTableView::pressed, this, &VolumeTable::slotRowActivated);
    connect(this, &QTableView::doubleClicked, this, &VolumeTable::signalEnterPressed);
    retranslateUi();
}

void VolumeTable::retranslateUi()
{
    setHelp(*this, tr("Choose volume to create cryptodisk"));
    m_model.setHorizontalHeaderLabels({tr("Letter"), tr("Label"), tr("Volume type"), tr("Disk"), tr("Partition"),
                                       tr("File system"), tr("Size")});
    resizeColumnsToContents();
}

ErrorCode VolumeTable::fillVolumes(const std::vector<VolumeInfo>& volumes, Filter accept)
{
    const QString device = selectedDeviceName(), label = selectedLabel(), size = selectedSizeText();
    clearVolumes();
    for (const VolumeInfo& volume : volumes) {
        if (!accept(volume))
            continue;
        addVolume(volume);
        const int row = m_model.rowCount() - 1;
        const QString present_label = m_model.index(row, Label).data().toString();
        if (QString::fromStdWString(volume.volume_name) == device && sizeToText(volume.volume_size) == size
            && (present_label == label || present_label.isEmpty())) // it may have lost its files meanwhile
            pick(row);
    }
    resizeColumnsToContents();
    return m_model.rowCount() == 0 ? Error::NotFound : Error::Success;
}

void VolumeTable::clearVolumes()
{
    m_selected_row = -1;
    m_model.removeRows(0, m_model.rowCount());
}

void VolumeTable::addVolume(const VolumeInfo& volume)
{
    QStringList disks, partitions; // a dynamic volume may lie on several
    for (const PartitionNumbers& extent : volume.extents) {
        disks += QString::number(extent.disk_number);
        partitions += QString::number(extent.partition_number);
    }
    const QStringList texts = {QString::fromStdWString(volume.mount_path),
                               QString::fromStdWString(volume.volume_label),
                               volume.dynamic == 1 ? tr("Dynamic") : tr("Basic"),
                               disks.join(QLatin1Char('\n')),
                               partitions.join(QLatin1Char('\n')),
                               fileSystemName(volume.fs_type),
                               sizeToText(volume.volume_size)};
    QList<QStandardItem*> row;
    for (const QString& text : texts)
        row += new PartitonItem(text);
    const bool is_encrypted = volume.header_found != VolumeInfo::NoHeader;
    row[Letter]->setIcon(QIcon(is_encrypted ? QStringLiteral(":/disk_plugin/disk.png")
                                            : QStringLiteral(":/disk_plugin/system_disk.png")));
    row[Letter]->setToolTip(is_encrypted ? tr("Cryptodisk") : tr("System disk"));
    row[Letter]->setData(QString::fromStdWString(volume.volume_name), DeviceName);
    row[Letter]->setData(uint(volume.fs_type), FileSystemKind);
    m_model.appendRow(row);
}

char VolumeTable::selectedLetter() const
{
    const QString root = selectedCell(Letter).data().toString();
    return root.isEmpty() ? '\0' : root[0].toLatin1();
}

QString VolumeTable::selectedName() const
{
    const QString name = (selectedCell(Letter).data().toString() + QLatin1Char(' ') + selectedLabel()).trimmed();
    return name.isEmpty() ? selectedDeviceName() : name;
}

void VolumeTable::slotRowActivated(const QModelIndex& index)
{
    pick(index.row());
    emit signalRowSelected();
}

void VolumeTable::pick(int row)
{
    m_selected_row = row;
    selectRow(row);
}

// Other keys end here: Escape would close the wizard, and letters would move the selection unseen.
void VolumeTable::keyPressEvent(QKeyEvent* event)
{
    switch (event->key()) {
    case Qt::Key_F1: emit signalHelpRequested(); break;
    case Qt::Key_Return:
    case Qt::Key_Enter: emit signalEnterPressed(); break;
    case Qt::Key_Up: selectNextTo(currentIndex().row(), -1); break;
    case Qt::Key_Down: selectNextTo(currentIndex().row(), 1); break;
    }
}

void VolumeTable::selectNextTo(int row, int step)
{
    int next = row + step;
    if (!isVolumeSelected())
        next = std::min(std::max(next, 0), m_model.rowCount() - 1); // there may be only one
    if (next >= 0 && next < m_model.rowCount())
        slotRowActivated(m_model.index(next, Letter));
}

void VolumeTable::showEvent(QShowEvent* event)
{
    QTableView::showEvent(event);
    resizeRowsToContents();
    horizontalHeader()->setStretchLastSection(true);
}
