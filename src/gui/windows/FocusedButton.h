// FocusedButton.h
// Return in dialogs that have no default button, since their fields and lists use the key themselves.
#pragma once

#include <QAbstractButton>
#include <QKeyEvent>

// Presses the button that has the keyboard, which would take only the space bar. False for all other keys and places.
inline bool pressFocusedButton(const QWidget& dialog, const QKeyEvent& event)
{
    auto* button = qobject_cast<QAbstractButton*>(dialog.focusWidget());
    if ((event.key() != Qt::Key_Return && event.key() != Qt::Key_Enter) || !button || button->isCheckable())
        return false;
    button->click();
    return true;
}
