// PluginList.h
// Shows which plug-ins are loaded, and which are not.
#pragma once

#include <QDialog>

class QListView;
class QStringListModel;

class PluginList final : public QDialog {
    Q_OBJECT

public:
    explicit PluginList(QWidget* parent = nullptr);

    void setPluginNames(const QStringList& lines);
    void retranslateUi();

public slots:
    void closeDialog() { close(); }

private:
    QListView* m_list;
    QStringListModel* m_lines;
};
