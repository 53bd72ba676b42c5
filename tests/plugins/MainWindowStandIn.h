// MainWindowStandIn.h
// As much of the main window as the plug-in knows: a list of tiles and slots that it connects to by name.
#pragma once

#ifndef Q_MOC_RUN // it cannot read it
#include "objectwindows/tiles/ObjectWidget.h"
#endif

#include <QListWidget>
#include <QStringList>
#include <QToolBar>
#include <QVBoxLayout>

class MainWindowStandIn final : public QWidget {
    Q_OBJECT

public:
    MainWindowStandIn() : m_layout(new QVBoxLayout(this)), tiles(new QListWidget(this))
    {
        m_layout->addWidget(tiles);
        connect(tiles, &QListWidget::currentItemChanged, [this](QListWidgetItem* item) {
            if (auto* tile = static_cast<ObjectWidget*>(tiles->itemWidget(item)))
                tile->selectObject();
        });
    }

private:
    QVBoxLayout* m_layout;

public:
    QListWidget* tiles;
    QWidget* panel = nullptr;
    QToolBar* tool_bar = nullptr;
    int selections = 0;
    bool updates_run = true;
    bool red_button = false;
    bool object_list_shown = false;
    QStringList help;
    QStringList closing_reports; // empty for success

public slots:
    void showObjectList() { object_list_shown = true; }
    void slotAddItem(QListWidgetItem* item, QWidget* tile)
    {
        tiles->addItem(item);
        item->setSizeHint(tile->sizeHint());
        tiles->setItemWidget(item, tile);
    }
    void slotDeleteItem(QListWidgetItem* item) { delete tiles->takeItem(tiles->row(item)); }
    void slotSelectObject(QWidget* new_panel, QToolBar* new_tool_bar)
    {
        ++selections;
        panel = new_panel;
        tool_bar = new_tool_bar;
        m_layout->addWidget(new_panel);
        m_layout->addWidget(tool_bar);
        new_panel->show();
        tool_bar->show();
    }
    void slotSelectFirstItem() {}
    void slotFinishClosingObjectsOperation(bool, QString error) { closing_reports += error; }
    void slotStartUpdateTimer() { updates_run = true; }
    void slotStopUpdateTimer() { updates_run = false; }
    void slotShowHelp(QString topic) { help += topic; }
    void slotActivateRedButton() { red_button = true; }
};
