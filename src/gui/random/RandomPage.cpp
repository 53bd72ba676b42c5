#include "gui/random/RandomPage.h"

#include "gui/random/RandomWidget.h"

#include <QKeyEvent>
#include <QVBoxLayout>

RandomPage::RandomPage(int byte_count, QWidget* parent)
    : QWizardPage(parent), m_byte_count(byte_count), m_widget(new RandomWidget)
{
    renew();
    connect(m_widget, &RandomWidget::signalRandomDataRecieved, this, &RandomPage::signalRandomDataRecieved);
    (new QVBoxLayout(this))->addWidget(m_widget);
    retranslate();
}

void RandomPage::reset()
{
    m_widget->reset();
}

void RandomPage::renew()
{
    m_widget->setDataSize(m_byte_count);
}

void RandomPage::retranslate()
{
    m_widget->retranslate();
}

ErrorCode RandomPage::getRandomData(std::vector<uint8_t>& data) const
{
    if (m_widget->data().empty())
        return Error::NotConnected;
    data.assign(m_widget->data().begin(), m_widget->data().end());
    return Error::Success;
}

void RandomPage::keyPressEvent(QKeyEvent* event)
{
    if (event->key() == Qt::Key_F1)
        emit signalHelpRequested();
}
