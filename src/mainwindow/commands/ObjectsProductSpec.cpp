#include "mainwindow/commands/ObjectsProductSpec.h"

#include "client/service/ServiceRequests.h"
#include "common/settings/ProductInfo.h"
#include "gui/messages/MessageBox.h"

#include <QAction>
#include <QScopedValueRollback>
#include <algorithm>

namespace {

bool has_red_button(uint32_t edition)
{
    constexpr uint32_t editions[] = {2, 3, 5, 6, 7, 11};
    return std::find(std::begin(editions), std::end(editions), edition) != std::end(editions);
}

}

ObjectsProductSpec::ObjectsProductSpec(QWidget* window) : QObject(window), m_window(window)
{
    if (!has_red_button(get_product_info().edition))
        return;
    m_action = new QAction(QIcon(QStringLiteral(":/images/red_button.png")), {}, this);
    connect(m_action, &QAction::triggered, this, &ObjectsProductSpec::slotRedButtonActivate);
    retranslateUi();
}

void ObjectsProductSpec::retranslateUi()
{
    if (!m_action)
        return;
    m_action->setText(tr("Activate red button"));
    m_action->setToolTip(m_action->text());
}

void ObjectsProductSpec::setSwitchedOn(bool on)
{
    m_switched_on = on;
    updateAction();
}

void ObjectsProductSpec::setLocked(bool locked)
{
    m_locked = locked;
    updateAction();
}

void ObjectsProductSpec::updateAction()
{
    if (m_action)
        m_action->setEnabled(m_switched_on && !m_locked);
}

void ObjectsProductSpec::activateRedButton(bool skipConfirmation)
{
    if (!m_connection || m_busy)
        return;
    const QScopedValueRollback busy(m_busy, true);
    if (!skipConfirmation
        && showWarningBox(m_window, messageBoxTitle(tr("Warning!")), tr("Activate red button?"),
                          QMessageBox::Yes | QMessageBox::No, QMessageBox::No) != QMessageBox::Yes)
        return;
    QString error;
    if (ServiceRequests(m_connection).activateRedButton(error) != Error::Success)
        showCriticalBox(m_window, tr("Error"), error, QMessageBox::Ok);
}
