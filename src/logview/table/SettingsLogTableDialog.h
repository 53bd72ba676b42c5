// SettingsLogTableDialog.h
// Which columns the log table has, in which order, whether the newest entries come first, and the
// colours of the levels.
#pragma once

#include "logview/table/LogTable.h"

#include <QDialog>

class LevelComboBox;
class QCheckBox;
class QListWidget;
class QToolButton;

class SettingsLogTableDialog final : public QDialog {
    Q_OBJECT

public:
    SettingsLogTableDialog(const QList<LogColumnInfo>& default_columns, QWidget* parent);

    void setSettings(bool reverse_scroll, const QList<LogColumnInfo>& columns);

    // What the user has made of them. The colours are already in LogLabels when the dialog is accepted.
    bool reverseScroll() const;
    QList<LogColumnInfo> columns() const;

private slots:
    void slotResetToDefaults(); // the colours at once, whatever the user presses then
    void slotChooseColor();
    void slotApplyChanges();

private:
    QToolButton* moveButton(const char* picture, const QString& help, int (*target)(int row, int count));
    void moveColumn(int row);

    const QList<LogColumnInfo> m_default_columns;
    QCheckBox* m_reverse_box;
    QListWidget* m_list;
    LevelComboBox* m_levels;
};
