#include "gui/plugins/SettingsPluginInterface.h"

#include "common/settings/TranslationFiles.h"
#include "gui/system/ApplicationProperties.h"

SettingsPluginInterface::SettingsPluginInterface(const char* name, unsigned order, const char* picture)
    : SettingsPage(order, picture), m_name(QString::fromLatin1(name))
{
    QCoreApplication::installTranslator(&m_translator);
}

int SettingsPluginInterface::init(ConnectionInterface* connection, QWidget* dialog)
{
    if (!connection)
        return -1;
    m_connection = connection;
    if (!widget()) {
        createPage(makeWidget(dialog));
        retranslate();
    }
    return 0;
}

int SettingsPluginInterface::ask(const std::function<ErrorCode(QString&)>& request) const
{
    const bool was_connected = m_connection->isConnected();
    QString error;
    if (request(error) == Error::Success)
        return 0;
    // The main window tells of a service that leaves, and may have closed the settings.
    const bool is_told = was_connected && !m_connection->isConnected();
    return is_told ? -1 : fail(error);
}

void SettingsPluginInterface::retranslate()
{
    // English has no file: the sources' own texts show.
    (void)m_translator.load(translation_file_path(QCoreApplication::applicationDirPath(), m_name, interfaceLanguage()));
    showTexts();
}

void SettingsPluginInterface::unloadTranslation()
{
    (void)m_translator.load(QString());
}
