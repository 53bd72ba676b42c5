#include "gui/passwords/KeyASCIISymbolsFilter.h"

#include <QKeyEvent>
#include <QToolTip>
#include <QWidget>

bool KeyASCIISymbolsFilter::eventFilter(QObject* object, QEvent* event)
{
    if (event->type() != QEvent::KeyPress)
        return QObject::eventFilter(object, event);
    const int key = static_cast<QKeyEvent*>(event)->key();
    const bool is_printable = key >= Qt::Key_Space && key <= Qt::Key_AsciiTilde;
    const bool is_special = key >= Qt::Key_Escape && key <= 0x01000060; // arrows, modifiers, F1 to F35
    if (is_printable || is_special)
        return QObject::eventFilter(object, event);
    if (auto* widget = qobject_cast<QWidget*>(object))
        QToolTip::showText(widget->mapToGlobal(widget->pos()), m_text, widget);
    return true;
}
