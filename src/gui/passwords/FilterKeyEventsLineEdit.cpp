#include "gui/passwords/FilterKeyEventsLineEdit.h"

#include "gui/passwords/WipeString.h"

#include <QKeyEvent>

FilterKeyEventsLineEdit::FilterKeyEventsLineEdit(QWidget* parent) : QLineEdit(parent)
{
    setContextMenuPolicy(Qt::NoContextMenu);
    setEchoMode(QLineEdit::Password);
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
    wipeField(*this); // after which Qt has room for all that it remembers, and gives none of it back
    // It remembers every character for undoing. A text that is set begins without a past.
    connect(this, &QLineEdit::textEdited, this, [this] {
        const int cursor = cursorPosition();
        setText(text());
        setCursorPosition(cursor);
    });
}

bool FilterKeyEventsLineEdit::event(QEvent* event)
{
    const WipedString before(text()); // Qt makes a new text of it, and would give back the old one as it is
    return QLineEdit::event(event);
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
