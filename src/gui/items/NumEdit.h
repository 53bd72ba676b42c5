// NumEdit.h
// Takes a number. Keys that have nothing to do with it go on to the window.
#pragma once

#include <QLineEdit>

class NumEdit final : public QLineEdit {
    Q_OBJECT

public:
    using QLineEdit::QLineEdit;

protected:
    void keyPressEvent(QKeyEvent* event) override;
};
