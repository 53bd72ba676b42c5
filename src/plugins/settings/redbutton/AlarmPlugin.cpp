#include "plugins/settings/redbutton/AlarmPlugin.h"

#include "client/service/CSSettingsRedButtonManager.h"
#include "plugins/settings/redbutton/RedButtonWidget.h"

#include <QVBoxLayout>

void AlarmPlugin::createPage(QVBoxLayout* layout)
{
    m_page = new RedButtonWidget;
    layout->addWidget(m_page);
}

void AlarmPlugin::showTexts()
{
    setTexts(tr("Red button"), tr("Red button"), tr("<b>Red button</b>"));
    m_page->retranslateUi();
}

int AlarmPlugin::loadSettings()
{
    m_page->resetControls();
    if (ask([&](QString& error) { return CSSettingsRedButtonManager(m_connection).getRBSettings(m_loaded, m_from_central, error); }) != 0)
        return -1;
    m_page->setSettings(m_loaded);
    m_page->setEnabled(!m_from_central);
    return 0;
}

int AlarmPlugin::applySettings()
{
    if (m_from_central)
        return 0;
    RedButtonSettings chosen;
    if (const QString fault = m_page->getSettings(chosen); !fault.isEmpty())
        return fail(fault);
    if (chosen == m_loaded)
        return 0;

    const CSSettingsRedButtonManager service(m_connection);
    RedButtonSettings current;
    bool from_central = false;
    if (ask([&](QString& error) { return service.getRBSettings(current, from_central, error); }) != 0)
        return -1;
    if (from_central || current != m_loaded) { // an older page must not arm or disarm it again
        if (loadSettings() != 0)
            return -1;
        return m_from_central ? fail(tr("The red button is set by the control center now, and can only be changed there."))
                              : failAsOutdated();
    }
    if (ask([&](QString& error) { return service.setRBSettings(chosen, error); }) != 0)
        return -1;
    return loadSettings(); // another page may keep the window open
}
