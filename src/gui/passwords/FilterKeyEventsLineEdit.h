// FilterKeyEventsLineEdit.h
// A field for passwords. The keyboard can neither paste into it nor undo.
#pragma once

#include <QLineEdit>

class FilterKeyEventsLineEdit final : public QLineEdit {
public:
    explicit FilterKeyEventsLineEdit(QWidget* parent = nullptr);

protected:
    void keyPressEvent(QKeyEvent* event) override;
};
