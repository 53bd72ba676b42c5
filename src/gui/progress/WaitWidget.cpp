#include "gui/progress/WaitWidget.h"

#include "gui/windows/SharpScreens.h"

#include <QTimerEvent>

WaitWidget::WaitWidget(QWidget* parent) : QLabel(parent)
{
    constexpr int frame_count = 16;
    for (int i = 1; i <= frame_count; ++i)
        m_frames.push_back(sharpPicture(QStringLiteral(":/images/wait_icon_frame%1.png").arg(i)));
    // The first frame must find its place: the windows around it are already on the screen.
    setFixedSize(m_frames.front().size() / m_frames.front().devicePixelRatio());
}

void WaitWidget::start()
{
    constexpr int period = 100;
    stop();
    m_timer = startTimer(period);
}

void WaitWidget::stop()
{
    if (m_timer != -1)
        killTimer(m_timer);
    m_timer = -1;
}

void WaitWidget::timerEvent(QTimerEvent* event)
{
    if (event->timerId() != m_timer)
        return;
    setPixmap(m_frames[m_next]);
    m_next = (m_next + 1) % m_frames.size();
}
