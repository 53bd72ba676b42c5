// LogTable.h
// One page of the log. Every entry has all columns; users choose which of them they see, and in which order.
#pragma once

#include <QTableView>
#include <vector>

class LogTableModel;
struct LogMessage;

// A column's number never changes, only its place and whether it is visible.
enum LogColumn { TimeColumn, IdColumn, UserColumn, HostColumn, LevelColumn, CategoryColumn, ModuleColumn, TextColumn, LogColumnCount };

struct LogColumnInfo {
    QString title;
    int pos; // 0 is leftmost
    bool show;
    uint32_t id; // LogColumn
};

class LogTable final : public QTableView {
    Q_OBJECT

public:
    explicit LogTable(QWidget* parent = nullptr);

    void fillTable(std::vector<LogMessage> entries);
    void retranslateUi();

    QList<LogColumnInfo> columns() const;
    QList<LogColumnInfo> defaultColumns() const;
    void applyColumn(const LogColumnInfo& column); // nothing happens when there is no such column

    // Of the current entry, one text for each column, as the table shows them. Empty without a current entry.
    QStringList currentEntry() const;

protected:
    void keyPressEvent(QKeyEvent* event) override;

private:
    LogTableModel* m_model;
};
