#include "gui/random/InputRandomDataWidget.h"

#include <QMouseEvent>
#include <QPainter>

InputRandomDataWidget::InputRandomDataWidget(QWidget* parent) : QLabel(parent)
{
    setProperty("class", QStringLiteral("random QLabel")); // for the style sheet
    setMouseTracking(true);
    setFrameShape(QFrame::StyledPanel); // or nobody would see where the area is
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::MinimumExpanding);
}

void InputRandomDataWidget::markPoint()
{
    const QPointF end = m_trail.currentPosition();
    m_trail.addEllipse(end, 2, 2);
    m_trail.moveTo(end);
    update();
}

void InputRandomDataWidget::clear()
{
    QLabel::clear();
    m_trail = QPainterPath();
    update();
}

void InputRandomDataWidget::mouseMoveEvent(QMouseEvent* event)
{
    const QPoint point = event->pos();
    if (!rect().adjusted(2, 2, -1, -1).contains(point))
        return;
    if (m_trail.elementCount() == 0)
        m_trail.moveTo(point);
    else
        m_trail.lineTo(point);
    emit signalRandomValue(point.x() * point.y());
    update();
}

void InputRandomDataWidget::paintEvent(QPaintEvent* event)
{
    QLabel::paintEvent(event);
    QPainter painter(this);
    painter.setPen(QPen(QColor(209, 5, 17), 1, Qt::SolidLine, Qt::SquareCap, Qt::BevelJoin));
    painter.drawPath(m_trail);
}
