#include "mainwindow/pages/PluginList.h"

#include <QListView>
#include <QPushButton>
#include <QStringListModel>
#include <QVBoxLayout>

PluginList::PluginList(QWidget* parent) : QDialog(parent), m_list(new QListView), m_lines(new QStringListModel(this))
{
    setMinimumSize(280, 300);
    setMaximumSize(360, 340);
    setModal(true);
    m_list->setEditTriggers(QAbstractItemView::NoEditTriggers);
    m_list->setModel(m_lines);
    m_list->setWordWrap(true);
    auto* ok = new QPushButton(QStringLiteral("OK"));
    connect(ok, &QPushButton::clicked, this, &PluginList::closeDialog);
    auto* rows = new QVBoxLayout(this);
    rows->addWidget(m_list);
    rows->addWidget(ok, 0, Qt::AlignHCenter);
}

void PluginList::setPluginNames(const QStringList& lines)
{
    m_lines->setStringList(lines);
}

void PluginList::retranslateUi()
{
    setWindowTitle(tr("Plugins list"));
    m_list->setWhatsThis(tr("List of loaded plugins"));
}
