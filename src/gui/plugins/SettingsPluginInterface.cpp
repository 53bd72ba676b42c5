#include "gui/plugins/SettingsPluginInterface.h"

#include "common/settings/TranslationFiles.h"
#include "gui/system/ApplicationProperties.h"

SettingsPluginInterface::SettingsPluginInterface(const char* name, unsigned order)
    : SettingsPage(order), m_name(QString::fromLatin1(name))
{
    QCoreApplication::installTranslator(&m_translator);
}

void SettingsPluginInterface::retranslate()
{
    // English has no file: the sources' own texts show.
    (void)m_translator.load(translation_file_path(QCoreApplication::applicationDirPath(), m_name, interfaceLanguage()));
}

void SettingsPluginInterface::unloadTranslation()
{
    (void)m_translator.load(QString());
}
