#include "gui/random/RandomWidget.h"

#include "gui/random/InputRandomDataWidget.h"

#include <QKeyEvent>
#include <QLabel>
#include <QProgressBar>
#include <QVBoxLayout>

RandomWidget::RandomWidget(QWidget* parent)
    : QWidget(parent), m_instruction(new QLabel), m_area(new InputRandomDataWidget), m_progress(new QProgressBar)
{
    m_instruction->setWordWrap(true);
    m_progress->setRange(0, 1000);
    m_progress->setAlignment(Qt::AlignHCenter);
    m_progress->setFormat(QStringLiteral("%p%"));
    auto* rows = new QVBoxLayout(this);
    rows->setContentsMargins({});
    rows->addWidget(m_instruction);
    rows->addWidget(m_area);
    rows->addWidget(m_progress);
    setFocusPolicy(Qt::StrongFocus);

    m_system_source.start(); // reading fails when this does
    connect(m_progress, &QProgressBar::valueChanged, this, &RandomWidget::slotProgressChanged);
    connect(m_area, &InputRandomDataWidget::signalRandomValue, this, &RandomWidget::slotProcessRandomData);
    retranslate();
}

int RandomWidget::setDataSize(int size)
{
    m_data.assign(size, 0);
    m_cursor = 0;
    m_progress->setMaximum(2 * size);
    for (int i = 0; i < size; i++) {
        uint8_t value = 0;
        if (!m_system_source.read(&value, sizeof(value)))
            m_data.clear();
        mixByte(value);
    }
    reset();
    return 0;
}

void RandomWidget::reset()
{
    m_progress->reset();
    m_area->clear();
    m_events = 0;
    m_cursor = 0;
}

void RandomWidget::retranslate()
{
    m_instruction->setText(tr("<b>Move mouse cursor or press keyboard buttons until progress indicator is filled</b>"));
}

void RandomWidget::keyPressEvent(QKeyEvent* event)
{
    slotProcessRandomData(event->key());
    m_area->markPoint();
}

void RandomWidget::showEvent(QShowEvent* event)
{
    QWidget::showEvent(event);
    setFocus(); // or the first key would press a button
}

void RandomWidget::slotProgressChanged(int value)
{
    if (value == m_progress->maximum())
        emit signalRandomDataRecieved();
}

void RandomWidget::slotProcessRandomData(uint32_t value)
{
    mixByte(value);
    mixByte(value >> 8);
    if (m_events < m_progress->maximum())
        m_progress->setValue(++m_events);
}

void RandomWidget::mixByte(uint8_t value)
{
    if (m_data.empty())
        return;
    if (m_cursor >= m_data.size())
        m_cursor = 0;
    uint8_t random = 0;
    if (!m_system_source.read(&random, sizeof(random)))
        return m_data.clear(); // nobody may take bytes that could be guessed
    uint8_t& byte = m_data[m_cursor];
    byte = uint8_t(value + random) * uint8_t(m_cursor) + (value ^ byte);
    ++m_cursor;
}
