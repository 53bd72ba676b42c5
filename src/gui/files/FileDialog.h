// FileDialog.h
// A small file chooser over any source of drives and folders, for paths that Windows' own dialog cannot know.
// It only chooses: it neither asks about existing files nor changes anything.
#pragma once

#include "common/results/ErrorCode.h"
#include "common/system/SharedClass.h"

#include <QDialog>
#include <string>

class FileEnumInterface;
class QComboBox;
class QLabel;
class QLineEdit;
class QListView;
class QPushButton;
class QStandardItemModel;
class SortFilterProxyModel;
class TreeComboBox;

class SHARED_CLASS FileDialog final : public QDialog {
    Q_OBJECT

public:
    // The filter is written as for Qt's dialogs: "Executable files (*.exe *.bat);;All files (*.*)".
    // Both answer an empty path when nothing is chosen. A saved file gets the filter's suffix.
    static QString getOpenFileName(FileEnumInterface* source, QWidget* parent, const QString& filter);
    static QString getSaveFileName(FileEnumInterface* source, QWidget* parent, const QString& filter);

    // Appends what is chosen; Cancelled leaves the list alone.
    static ErrorCode getFilesAndFolders(FileEnumInterface* source, QWidget* parent, QStringList* paths);

private slots:
    void itemClicked(const QModelIndex& index);
    void itemDoubleClicked(const QModelIndex& index);
    void slotActivateItem(const QModelIndex& index);
    void filterChanged(int index);
    void accept_button();

private:
    enum class Mode { Open, Save, Choose };

    FileDialog(FileEnumInterface* source, QWidget* parent, Mode mode);

    void arrangeWidgets();
    void setFilter(const QString& filter);
    ErrorCode prepare(const QString& filter); // lists the first folder, before the dialog is shown
    void showError(const std::wstring& text);
    QString runForFile(const QString& filter);
    QModelIndex preferredDrive() const;
    QString pathForIndex(QModelIndex index) const; // with its final "\"
    ErrorCode loadFolder(const QModelIndex& index);

    FileEnumInterface* const m_source; // lent
    const Mode m_mode;
    TreeComboBox* m_folder;
    QListView* m_list;
    QStandardItemModel* m_entries;
    SortFilterProxyModel* m_shown;
    QLabel* m_file_label;
    QLineEdit* m_file_name;
    QLabel* m_type_label;
    QComboBox* m_type;
    QPushButton* m_ok;
    QPushButton* m_cancel;
    QString m_default_suffix;
};
