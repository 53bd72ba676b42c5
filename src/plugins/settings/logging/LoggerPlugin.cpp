#include "plugins/settings/logging/LoggerPlugin.h"

#include "client/service/CSSettingsLoggerManager.h"
#include "plugins/settings/logging/LoggerWidget.h"

#include <QVBoxLayout>

void LoggerPlugin::createPage(QVBoxLayout* layout)
{
    m_page = new LoggerWidget(m_connection);
    layout->addWidget(m_page);
}

void LoggerPlugin::showTexts()
{
    setTexts(tr("Logging"), tr("Logging"), tr("<p><b>System log</b></p>"));
    m_page->retranslateUi();
}

int LoggerPlugin::loadSettings()
{
    m_page->resetControls();
    if (ask([&](QString& error) { return CSSettingsLoggerManager(m_connection).getLoggerParams(m_loaded, error); }) != 0)
        return -1;
    m_page->setSettings(m_loaded);
    return 0;
}

int LoggerPlugin::applySettings()
{
    LoggerSettings chosen = m_page->getSettings();
    if (!chosen.mode_local_db)
        chosen.local_db_path = m_loaded.local_db_path; // what stands in the greyed-out field counts for nothing
    if (chosen == m_loaded)
        return 0;
    if (chosen.local_db_path.empty() && chosen.mode_local_db)
        return fail(tr("Choose a file for the log database."));

    const CSSettingsLoggerManager service(m_connection);
    LoggerSettings current;
    if (ask([&](QString& error) { return service.getLoggerParams(current, error); }) != 0)
        return -1;
    if (current != m_loaded)
        return loadSettings() == 0 ? failAsOutdated() : -1;
    if (ask([&](QString& error) { return service.setLoggerParams(chosen, error); }) != 0)
        return -1;
    return loadSettings(); // another page may keep the window open
}
