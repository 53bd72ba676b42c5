#include "objectwindows/tiles/StartPageWidget.h"

#include <QHBoxLayout>
#include <QLabel>
#include <QMouseEvent>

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
    setMinimumWidth(290);
    setStyleSheet(plain_ground);
    m_text->setStyleSheet(plain_text);
}

void StartPageWidget::setText(const QString& text)
{
    m_text->setText(text);
    setToolTip(text);
}

void StartPageWidget::mousePressEvent(QMouseEvent* event)
{
    event->accept();
    emit signalClicked();
}

void StartPageWidget::enterEvent(QEvent* event)
{
    event->accept();
    if (!isEnabled())
        return;
    setStyleSheet(lit_ground);
    m_text->setStyleSheet(lit_text);
}

void StartPageWidget::leaveEvent(QEvent* event)
{
    setStyleSheet(plain_ground);
    m_text->setStyleSheet(plain_text);
    event->accept();
}
