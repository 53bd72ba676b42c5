// ContainerActions.h
// The commands for containers.
#pragma once

#include "objectwindows/tiles/ObjectActions.h"

#include <QCoreApplication>

class ContainerActions final : public ObjectActions {
    Q_DECLARE_TR_FUNCTIONS(ContPlugin)

public:
    explicit ContainerActions(QWidget* plugin);

    void updateTips(bool may_create);
    void retranslate(bool may_create);

    QAction* const create;
    QAction* const add;
};
