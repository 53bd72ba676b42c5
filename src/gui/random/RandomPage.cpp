#include "gui/random/RandomPage.h"

#include "crypto/keys/KeyMaterial.h"
#include "gui/messages/MessageBox.h"
#include "gui/random/RandomWidget.h"

#include <QShowEvent>
#include <QVBoxLayout>

RandomPage::RandomPage(int byte_count, QWidget* parent)
    : StepPage(ReturnDoesNothing, parent), m_byte_count(byte_count), m_widget(new RandomWidget)
{
    renew();
    connect(m_widget, &RandomWidget::signalRandomDataRecieved, this, [this] {
        m_ready = true;
        emit completeChanged();
        emit signalRandomDataRecieved();
    });
    (new QVBoxLayout(this))->addWidget(m_widget);
    retranslate();
}

void RandomPage::reset()
{
    m_ready = false;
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

ErrorCode RandomPage::getRandomData(KeyMaterial& data) const
{
    if (m_widget->data().empty())
        return Error::NotConnected;
    data.set(m_widget->data().data(), m_widget->data().size());
    return Error::Success;
}

// Without the system's own generator there are no bytes that nobody could guess.
bool RandomPage::validatePage()
{
    if (!m_widget->data().empty())
        return true;
    showCriticalBox(this, messageBoxTitle(tr("Error")), tr("Error get random sequence"), QMessageBox::Ok);
    return false;
}

// Each time the user comes here he moves the mouse anew.
void RandomPage::showEvent(QShowEvent* event)
{
    if (!event->spontaneous())
        reset();
    StepPage::showEvent(event);
}
