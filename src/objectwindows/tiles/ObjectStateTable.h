// ObjectStateTable.h
// Words and pictures for the states of encrypted objects. New and Updating have none.
#pragma once

#include <QPixmap>
#include <QString>

struct ObjectStateTable {
    static QString getText(int state);
    static QPixmap getIcon(int state);
};
