#include "logview/table/LogTableModel.h"

#include "gui/windows/GroundColour.h"
#include "loglabels/LogLabels.h"
#include "logview/table/LogTable.h"

namespace {

const char* const headers[] = {
    QT_TRANSLATE_NOOP("LogTable", "Date/time"), QT_TRANSLATE_NOOP("LogTable", "ID"),
    QT_TRANSLATE_NOOP("LogTable", "User"),      QT_TRANSLATE_NOOP("LogTable", "Host"),
    QT_TRANSLATE_NOOP("LogTable", "Level"),     QT_TRANSLATE_NOOP("LogTable", "Category"),
    QT_TRANSLATE_NOOP("LogTable", "Module"),    QT_TRANSLATE_NOOP("LogTable", "Text"),
};
static_assert(std::size(headers) == LogColumnCount);

QString name_or_unknown(const QString& name)
{
    return name.isNull() ? LogTable::tr("Unknown") : name;
}

QString text_of(const LogMessage& entry, int column)
{
    const LogMessageCode code(entry.code);
    switch (column) {
    case TimeColumn: return QString::fromStdString(entry.time.format("%d.%m.%y %H:%M:%S"));
    case IdColumn: return QString::fromStdString(format_message_id(entry.code, false));
    case UserColumn: return QString::fromUtf8(entry.user);
    case HostColumn: return QString::fromUtf8(entry.host);
    case LevelColumn: return name_or_unknown(LogLabels::levelName(code.level));
    case CategoryColumn: return name_or_unknown(LogLabels::categoryName(code.category));
    case ModuleColumn: return name_or_unknown(LogLabels::moduleName(code.module));
    default: return QString::fromUtf8(entry.text);
    }
}

}

void LogTableModel::setEntries(std::vector<LogMessage> entries)
{
    beginResetModel();
    m_entries = std::move(entries);
    endResetModel();
}

void LogTableModel::retranslate()
{
    emit headerDataChanged(Qt::Horizontal, 0, LogColumnCount - 1);
    if (!m_entries.empty())
        emit dataChanged(index(0, 0), index(rowCount() - 1, LogColumnCount - 1));
}

int LogTableModel::rowCount(const QModelIndex& parent) const
{
    return parent.isValid() ? 0 : int(m_entries.size());
}

int LogTableModel::columnCount(const QModelIndex& parent) const
{
    return parent.isValid() ? 0 : LogColumnCount;
}

QVariant LogTableModel::data(const QModelIndex& index, int role) const
{
    const LogMessage& entry = m_entries[index.row()];
    if (role == Qt::DisplayRole)
        return text_of(entry, index.column());
    if (role != Qt::BackgroundRole && role != Qt::ForegroundRole)
        return {};
    const QColor ground = LogLabels::instance().levelColor(entry.level());
    if (!ground.isValid())
        return {};
    return role == Qt::BackgroundRole ? ground : textColourOn(ground);
}

QVariant LogTableModel::headerData(int section, Qt::Orientation orientation, int role) const
{
    if (orientation != Qt::Horizontal || role != Qt::DisplayRole)
        return QAbstractTableModel::headerData(section, orientation, role);
    return LogTable::tr(headers[section]);
}
