#include "objectwindows/tiles/StartPageWidget.h"

#include <QHBoxLayout>
#include <QLabel>
#include <QKeyEvent>

namespace {

const QString plain_ground = QStringLiteral("StartPageWidget { background-color: transparent; text-align: left; }");
const QString plain_text = QStringLiteral("QLabel { color: white; font-weight: bold; text-align: left; }"
                                          "QLabel:disabled { color: #c98b83; }");
const QString lit_ground =
    QStringLiteral("StartPageWidget { background-color: white; background-image: url(':/images/bgr_toolbutton_hover.png');"
                   " background-repeat: repeat-x; background-position: left bottom; text-align: left; }");
const QString lit_text = QStringLiteral("QLabel { font-weight: bold; background: none; color: black; text-align: left; }");

}

StartPageWidget::StartPageWidget(const QPixmap& icon, QWidget* parent)
    : QFrame(parent), m_icon(new QLabel), m_text(new QLabel)
{
    m_icon->setFixedWidth(90);
    m_icon->setPixmap(icon);
    m_icon->setStyleSheet(QStringLiteral("QLabel { background: none; text-align: left; }"));
    auto* row = new QHBoxLayout(this);
    row->setContentsMargins(4, 4, 4, 4);
    row->addWidget(m_icon, 1);
    row->addWidget(m_text, 1);
    setCursor(Qt::PointingHandCursor);
    setMinimumWidth(240); // two stand side by side
    setFocusPolicy(Qt::TabFocus);
    light(false);
}

void StartPageWidget::setText(const QString& text)
{
    m_text->setText(text);
    setToolTip(text);
    setAccessibleName(text);
}

void StartPageWidget::light(bool on)
{
    setStyleSheet(on ? lit_ground : plain_ground);
    m_text->setStyleSheet(on ? lit_text : plain_text);
}

void StartPageWidget::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter || event->key() == Qt::Key_Space)
        emit signalClicked();
    else
        QFrame::keyPressEvent(event);
}

void StartPageWidget::focusInEvent(QFocusEvent* event)
{
    QFrame::focusInEvent(event);
    light(true);
}

void StartPageWidget::focusOutEvent(QFocusEvent* event)
{
    QFrame::focusOutEvent(event);
    light(underMouse());
}

void StartPageWidget::mousePressEvent(QMouseEvent* event)
{
    event->accept();
    emit signalClicked();
}

void StartPageWidget::enterEvent(QEvent* event)
{
    event->accept();
    if (isEnabled())
        light(true);
}

void StartPageWidget::leaveEvent(QEvent* event)
{
    light(hasFocus());
    event->accept();
}
