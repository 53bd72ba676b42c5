// SettingsListWidget.h
// The list of pages, which tells its dialog what it needs for their looks.
#pragma once

#include <QListWidget>

class SettingsListWidget final : public QListWidget {
    Q_OBJECT

public:
    using QListWidget::QListWidget;

signals:
    void signalEnterPressed(QListWidgetItem* item);
    void signalWidgetOut(); // the mouse or the keyboard went elsewhere

protected:
    void keyPressEvent(QKeyEvent* event) override;
    void focusOutEvent(QFocusEvent* event) override;
    void leaveEvent(QEvent* event) override;
};
