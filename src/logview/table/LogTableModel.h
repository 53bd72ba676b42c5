// LogTableModel.h
// What stands in the cells of the log table.
#pragma once

#include "protocol/records/LogMessage.h"

#include <QAbstractTableModel>
#include <vector>

class LogTableModel final : public QAbstractTableModel {
public:
    using QAbstractTableModel::QAbstractTableModel;

    void setEntries(std::vector<LogMessage> entries);
    void retranslate();

    int rowCount(const QModelIndex& parent = {}) const override;
    int columnCount(const QModelIndex& parent = {}) const override;
    QVariant data(const QModelIndex& index, int role) const override;
    QVariant headerData(int section, Qt::Orientation orientation, int role) const override;

private:
    std::vector<LogMessage> m_entries;
};
