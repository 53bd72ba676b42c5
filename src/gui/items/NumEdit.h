// NumEdit.h
// Takes a number. Keys that have nothing to do with it go on to the window.
#pragma once

#include "common/system/SharedClass.h"

#include <QLineEdit>

class SHARED_CLASS NumEdit final : public QLineEdit {
    Q_OBJECT

public:
    using QLineEdit::QLineEdit;

protected:
    void keyPressEvent(QKeyEvent* event) override;
};
