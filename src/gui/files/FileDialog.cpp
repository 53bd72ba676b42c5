#include "gui/files/FileDialog.h"

#include "gui/files/FileEnumInterface.h"
#include "gui/files/TreeComboBox.h"
#include "gui/items/SortFilterProxyModel.h"
#include "gui/items/StandardItem.h"
#include "gui/messages/MessageBox.h"
#include "gui/progress/AddComponentDialog.h"
#include "gui/system/ShellIcons.h"

#include <QApplication>
#include <QFileInfo>
#include <QGridLayout>
#include <QLabel>
#include <QLineEdit>
#include <QListView>
#include <QPushButton>
#include <QStyle>

namespace {

const QString parent_folder = QStringLiteral("..");

constexpr int PathRole = Qt::UserRole + 1; // of one part of the path
constexpr int KindRole = Qt::UserRole + 2; // of a drive

QIcon drive_icon(int kind)
{
    const QStyle* style = QApplication::style();
    switch (DriveKind(kind)) {
    case DriveKind::Removable: return removableDriveIcon();
    case DriveKind::Floppy: return style->standardIcon(QStyle::SP_DriveFDIcon);
    case DriveKind::CdRom: return style->standardIcon(QStyle::SP_DriveCDIcon);
    case DriveKind::Desktop: return style->standardIcon(QStyle::SP_DesktopIcon);
    case DriveKind::Documents: return style->standardIcon(QStyle::SP_DirHomeIcon);
    default: return style->standardIcon(QStyle::SP_DriveHDIcon);
    }
}

QStandardItem* new_folder(const QIcon& icon, const QString& name, const QString& path)
{
    auto* item = new QStandardItem(icon, name);
    item->setData(path, PathRole);
    return item;
}

// "Text (*.txt *.log)" gives txt and log.
QStringList suffixes_of(QString filter)
{
    filter.remove(QStringLiteral("*."));
    const int open = filter.indexOf(QLatin1Char('('));
    const int close = filter.indexOf(QLatin1Char(')'));
    if (open >= 0 && close > open)
        filter = filter.mid(open + 1, close - open - 1);
    return filter.split(QLatin1Char(' '), Qt::SkipEmptyParts);
}

}

FileDialog::FileDialog(FileEnumInterface* source, QWidget* parent, Mode mode)
    : QDialog(parent, Qt::Dialog | Qt::WindowTitleHint),
      m_source(source),
      m_mode(mode),
      m_folder(new TreeComboBox),
      m_list(new QListView),
      m_entries(new QStandardItemModel(0, 1, m_list)),
      m_shown(new SortFilterProxyModel(this)),
      m_file_label(new QLabel(tr("File:"))),
      m_file_name(new QLineEdit),
      m_type_label(new QLabel(tr("Type:"))),
      m_type(new QComboBox),
      m_ok(new QPushButton(QIcon(QStringLiteral(":/images/button_ok.png")), QString())),
      m_cancel(new QPushButton(QIcon(QStringLiteral(":/images/button_cancel.png")), tr("Cancel")))
{
    setFixedSize(480, 320);
    m_folder->setMinimumWidth(250);
    m_file_name->setMinimumWidth(180);
    m_type->setMinimumWidth(180);
    m_ok->setDefault(true);

    m_shown->setSourceModel(m_entries);
    m_shown->setDynamicSortFilter(true);
    m_list->setModel(m_shown);
    m_list->setWrapping(true);
    m_list->setEditTriggers(QAbstractItemView::NoEditTriggers);
    m_list->setSelectionBehavior(QAbstractItemView::SelectRows);

    switch (mode) {
    case Mode::Open:
        setWindowTitle(tr("Choose open file name"));
        m_ok->setText(tr("Open"));
        break;
    case Mode::Save:
        setWindowTitle(tr("Choose save file name"));
        m_ok->setText(tr("Save"));
        break;
    case Mode::Choose:
        setWindowTitle(tr("Choose files and folders"));
        m_ok->setText(tr("Ok"));
        m_list->setSelectionMode(QAbstractItemView::ExtendedSelection);
        break;
    }
    arrangeWidgets();

    connect(m_folder, &TreeComboBox::activateItem, this, &FileDialog::slotActivateItem);
    connect(m_list, &QListView::clicked, this, &FileDialog::itemClicked);
    connect(m_list, &QListView::doubleClicked, this, &FileDialog::itemDoubleClicked);
    connect(m_type, qOverload<int>(&QComboBox::currentIndexChanged), this, &FileDialog::filterChanged);
    connect(m_ok, &QPushButton::clicked, this, &FileDialog::accept_button);
    connect(m_cancel, &QPushButton::clicked, this, &QDialog::reject);
}

void FileDialog::arrangeWidgets()
{
    auto* top = new QHBoxLayout;
    top->addWidget(new QLabel(tr("Path:")), 0);
    top->addWidget(m_folder, 6);
    auto* bottom = new QGridLayout;
    if (m_mode == Mode::Choose) {
        bottom->addItem(new QSpacerItem(10, 10, QSizePolicy::Expanding, QSizePolicy::Minimum), 0, 0);
        bottom->addWidget(m_ok, 0, 1);
        bottom->addItem(new QSpacerItem(20, 10, QSizePolicy::Minimum, QSizePolicy::Minimum), 0, 2);
        bottom->addWidget(m_cancel, 0, 3);
        bottom->addItem(new QSpacerItem(10, 10, QSizePolicy::Expanding, QSizePolicy::Minimum), 0, 4);
        for (QWidget* widget : {static_cast<QWidget*>(m_file_label), static_cast<QWidget*>(m_file_name),
                                static_cast<QWidget*>(m_type_label), static_cast<QWidget*>(m_type)}) {
            widget->setParent(this);
            widget->hide();
        }
    } else {
        bottom->addWidget(m_file_label, 0, 0);
        bottom->addWidget(m_file_name, 0, 1);
        bottom->addWidget(m_ok, 0, 2);
        bottom->addWidget(m_type_label, 1, 0);
        bottom->addWidget(m_type, 1, 1);
        bottom->addWidget(m_cancel, 1, 2);
    }
    auto* rows = new QVBoxLayout(this);
    rows->addLayout(top);
    rows->addWidget(m_list);
    rows->addLayout(bottom);
}

QString FileDialog::getOpenFileName(FileEnumInterface* source, QWidget* parent, const QString& filter)
{
    return FileDialog(source, parent, Mode::Open).runForFile(filter);
}

QString FileDialog::getSaveFileName(FileEnumInterface* source, QWidget* parent, const QString& filter)
{
    FileDialog dialog(source, parent, Mode::Save);
    const QString path = dialog.runForFile(filter);
    const QString& suffix = dialog.m_default_suffix;
    if (path.isEmpty() || suffix.isEmpty() || suffix == QLatin1String("*") || QFileInfo(path).suffix() == suffix)
        return path;
    return path + QLatin1Char('.') + suffix;
}

ErrorCode FileDialog::getFilesAndFolders(FileEnumInterface* source, QWidget* parent, QStringList* paths)
{
    FileDialog dialog(source, parent, Mode::Choose);
    if (const ErrorCode result = dialog.prepare(QString()); result != Error::Success)
        return result;
    if (dialog.exec() == Rejected)
        return Error::Cancelled;
    const QString folder = dialog.pathForIndex(dialog.m_folder->currentModelIndex());
    for (const QModelIndex& index : dialog.m_list->selectionModel()->selectedRows())
        if (const QString name = index.data().toString(); name != parent_folder)
            paths->append(folder + name);
    return Error::Success;
}

QString FileDialog::runForFile(const QString& filter)
{
    if (prepare(filter) != Error::Success || exec() == Rejected || m_file_name->text() == parent_folder)
        return {};
    return pathForIndex(m_folder->currentModelIndex()) + m_file_name->text();
}

ErrorCode FileDialog::prepare(const QString& filter)
{
    if (!m_source)
        return Error::NotConnected;
    setFilter(filter);
    std::list<DriveInfo> drives;
    std::wstring error;
    if (const ErrorCode result = m_source->getDiskLetters(drives, error); result != Error::Success) {
        showError(error);
        return result;
    }
    m_folder->items()->clear();
    for (const DriveInfo& drive : drives) {
        auto* item = new_folder(drive_icon(drive.kind), QString::fromStdWString(drive.name), QString::fromStdWString(drive.path));
        item->setData(drive.kind, KindRole);
        m_folder->items()->appendRow(item);
    }
    const QModelIndex drive = preferredDrive();
    if (!drive.isValid())
        return Error::NothingAvailable;
    m_folder->setCurrentModelIndex(drive);
    return loadFolder(drive);
}

void FileDialog::setFilter(const QString& filter)
{
    const QStringList filters = filter.split(QStringLiteral(";;"), Qt::SkipEmptyParts);
    m_type->addItems(filters.isEmpty() ? QStringList(tr("All files (*.*)")) : filters);
}

void FileDialog::showError(const std::wstring& text)
{
    showCriticalBox(this, messageBoxTitle(tr("Error")), QString::fromStdWString(text), QMessageBox::Ok);
}

QModelIndex FileDialog::preferredDrive() const
{
    const QStandardItemModel* drives = m_folder->items();
    for (int row = 0; row < drives->rowCount(); ++row)
        if (drives->item(row)->data(KindRole) == int(DriveKind::FixedOrOther))
            return drives->index(row, 0);
    return drives->index(0, 0);
}

QString FileDialog::pathForIndex(QModelIndex index) const
{
    QString path;
    for (; index.isValid(); index = index.parent())
        path.prepend(index.data(PathRole).toString());
    return path;
}

ErrorCode FileDialog::loadFolder(const QModelIndex& index)
{
    const QString path = pathForIndex(index);
    std::list<FileSystemEntry> entries;
    std::wstring error;
    ErrorCode result;
    {
        AddComponentDialog wait;
        wait.setText(tr("Getting files and directories from server. Please wait..."));
        wait.showAtOnce();
        result = m_source->getEntryList(path.toStdWString(), entries, error);
    }
    if (result != Error::Success) {
        showError(error);
        return result;
    }
    m_entries->removeRows(0, m_entries->rowCount());
    const bool is_drive = !index.parent().isValid();
    for (const FileSystemEntry& entry : entries) {
        const QString name = QString::fromStdWString(entry.name);
        if (is_drive && name == parent_folder)
            continue;
        m_entries->appendRow(entry.is_file ? new StandardItem(StandardItem::File, fileIconForPath(path + name), name)
                                           : new StandardItem(StandardItem::Folder, folderIcon(), name));
    }
    m_shown->sort(0, Qt::AscendingOrder);
    m_folder->setCurrentModelIndex(index);
    return Error::Success;
}

void FileDialog::slotActivateItem(const QModelIndex& index)
{
    const QPersistentModelIndex picked = index;
    if (loadFolder(picked) == Error::Success)
        m_folder->removeBelow(picked);
    else
        m_folder->restoreSavedIndex();
}

void FileDialog::itemClicked(const QModelIndex& index)
{
    const auto* item = static_cast<StandardItem*>(m_entries->itemFromIndex(m_shown->mapToSource(index)));
    if (item->kind == StandardItem::File)
        m_file_name->setText(item->text());
}

void FileDialog::itemDoubleClicked(const QModelIndex& index)
{
    const auto* item = static_cast<StandardItem*>(m_entries->itemFromIndex(m_shown->mapToSource(index)));
    if (item->kind == StandardItem::File)
        return accept();

    const QPersistentModelIndex current = m_folder->currentModelIndex();
    if (item->text() == parent_folder) {
        if (loadFolder(current.parent()) == Error::Success)
            m_folder->removeBelow(m_folder->currentModelIndex());
        return;
    }
    QStandardItem* parent = m_folder->items()->itemFromIndex(current);
    auto* folder = new_folder(folderIcon(), item->text(), item->text() + QLatin1Char('\\'));
    parent->appendRow(folder);
    if (loadFolder(folder->index()) != Error::Success)
        parent->removeRow(folder->row());
}

void FileDialog::filterChanged(int)
{
    const QStringList suffixes = suffixes_of(m_type->currentText());
    if (!suffixes.isEmpty())
        m_default_suffix = suffixes.first();
    m_shown->setSuffixes(suffixes);
}

void FileDialog::accept_button()
{
    if (m_mode == Mode::Choose || !m_file_name->text().isEmpty())
        accept();
}
