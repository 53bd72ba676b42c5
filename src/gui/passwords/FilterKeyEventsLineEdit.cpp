#include "gui/passwords/FilterKeyEventsLineEdit.h"

#include <QKeyEvent>

FilterKeyEventsLineEdit::FilterKeyEventsLineEdit(QWidget* parent) : QLineEdit(parent)
{
    setContextMenuPolicy(Qt::NoContextMenu);
    setEchoMode(QLineEdit::Password);
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
    // Qt remembers every character for undoing, also of passwords. A text that is set begins without a past.
    connect(this, &QLineEdit::textEdited, this, [this] {
        const int cursor = cursorPosition();
        setText(text());
        setCursorPosition(cursor);
    });
}

void FilterKeyEventsLineEdit::keyPressEvent(QKeyEvent* event)
{
    if (event->modifiers() == Qt::ControlModifier && (event->key() == Qt::Key_Z || event->key() == Qt::Key_V)) {
        event->ignore();
        return;
    }
    event->accept();
    QLineEdit::keyPressEvent(event);
}
