// FilterKeyEventsLineEdit.h
// A field for passwords. The keyboard can neither paste into it nor undo, and what was typed leaves no copies in memory
// but those that `wipeField` overwrites.
#pragma once

#include <QLineEdit>

class FilterKeyEventsLineEdit final : public QLineEdit {
public:
    explicit FilterKeyEventsLineEdit(QWidget* parent = nullptr);

protected:
    bool event(QEvent* event) override;
    void keyPressEvent(QKeyEvent* event) override;
};
