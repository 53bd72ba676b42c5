#include "mainwindow/settings/SettingsListWidget.h"

#include <QKeyEvent>

void SettingsListWidget::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter)
        emit signalEnterPressed(currentItem());
    QListWidget::keyPressEvent(event);
}

void SettingsListWidget::focusOutEvent(QFocusEvent* event)
{
    emit signalWidgetOut();
    QListWidget::focusOutEvent(event);
}

void SettingsListWidget::leaveEvent(QEvent* event)
{
    emit signalWidgetOut();
    QListWidget::leaveEvent(event);
}
