#include "logview/table/LogTable.h"

#include "logview/table/LogTableModel.h"

#include <QHeaderView>
#include <QKeyEvent>

LogTable::LogTable(QWidget* parent) : QTableView(parent), m_model(new LogTableModel(this))
{
    setModel(m_model);
    setMinimumWidth(350);
    setWordWrap(false);
    setEditTriggers(NoEditTriggers);
    setSelectionBehavior(SelectRows);
    setSelectionMode(SingleSelection);
    setTabKeyNavigation(false); // the arrow keys do that
    verticalHeader()->hide();
    horizontalHeader()->setDefaultAlignment(Qt::AlignLeft | Qt::AlignVCenter);
    horizontalHeader()->setStretchLastSection(true);
    horizontalHeader()->setHighlightSections(false);
}

void LogTable::fillTable(std::vector<LogMessage> entries)
{
    m_model->setEntries(std::move(entries));
    resizeColumnsToContents();
    resizeRowsToContents();
    selectRow(0);
}

void LogTable::retranslateUi()
{
    m_model->retranslate();
    resizeColumnsToContents();
}

QList<LogColumnInfo> LogTable::columns() const
{
    QList<LogColumnInfo> columns = defaultColumns();
    for (LogColumnInfo& column : columns) {
        column.pos = horizontalHeader()->visualIndex(int(column.id));
        column.show = !isColumnHidden(int(column.id));
    }
    return columns;
}

QList<LogColumnInfo> LogTable::defaultColumns() const
{
    QList<LogColumnInfo> columns;
    for (int id = 0; id < LogColumnCount; ++id) {
        const bool show = id < HostColumn || id == TextColumn;
        columns.append({m_model->headerData(id, Qt::Horizontal, Qt::DisplayRole).toString(), id, show, uint32_t(id)});
    }
    return columns;
}

void LogTable::applyColumn(const LogColumnInfo& column)
{
    if (column.id >= LogColumnCount)
        return;
    setColumnHidden(int(column.id), !column.show);
    horizontalHeader()->moveSection(horizontalHeader()->visualIndex(int(column.id)), column.pos);
    resizeColumnsToContents();
}

QStringList LogTable::currentEntry() const
{
    QStringList texts;
    if (const QModelIndex current = currentIndex(); current.isValid())
        for (int column = 0; column < LogColumnCount; ++column)
            texts += current.siblingAtColumn(column).data().toString();
    return texts;
}

// The window would press its default button too.
void LogTable::keyPressEvent(QKeyEvent* event)
{
    QTableView::keyPressEvent(event);
    if (event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter)
        event->accept();
}
