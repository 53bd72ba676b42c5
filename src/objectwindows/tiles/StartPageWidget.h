// StartPageWidget.h
// A large button of the start page: a picture and a bold caption, lit up while the mouse is over it.
#pragma once

#include "common/system/SharedClass.h"

#include <QFrame>

class QLabel;

class SHARED_CLASS StartPageWidget final : public QFrame {
    Q_OBJECT

public:
    explicit StartPageWidget(const QPixmap& icon, QWidget* parent = nullptr);

    void setText(const QString& text); // also the tool tip

signals:
    void signalClicked();

protected:
    void keyPressEvent(QKeyEvent* event) override;
    void focusInEvent(QFocusEvent* event) override;
    void focusOutEvent(QFocusEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void enterEvent(QEvent* event) override;
    void leaveEvent(QEvent* event) override;

private:
    void light(bool on);

    QLabel* m_icon;
    QLabel* m_text;
};
