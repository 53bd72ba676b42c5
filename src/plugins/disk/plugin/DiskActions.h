// DiskActions.h
// The commands for disks, and those for the encrypted system partition, which has a menu and a tool bar of its own.
#pragma once

#include "objectwindows/tiles/ObjectActions.h"

#include <QCoreApplication>

class DiskActions final : public ObjectActions {
    Q_DECLARE_TR_FUNCTIONS(DiskPlugin)

public:
    explicit DiskActions(QWidget* plugin);

    void enableFor(const ObjectFullInfo* selected) override;
    void updateTips(bool may_create);
    void retranslate(bool may_create);

    QAction* const create;
    QAction* const createExtra; // a drive with its own opener
    QAction* const add;
    QAction* const encrypt; // the system partition
    QAction* const decrypt;
    QMenu* const systemMenu;
    QToolBar* const systemToolBar;
};
