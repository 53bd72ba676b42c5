#include "gui/system/InterfaceLanguage.h"

#include "common/settings/ProductInfo.h"
#include "common/settings/TranslationFiles.h"

#include <QCoreApplication>

InterfaceLanguage::InterfaceLanguage(const QString& translation_name) : m_translation_name(translation_name)
{
    m_config.open();
    change(chosen());
    QCoreApplication::installTranslator(&m_own_texts);
    QCoreApplication::installTranslator(&m_qt_texts);
}

int InterfaceLanguage::chosen() const
{
    uint32_t language = English;
    m_config.language(language);
    return int(language);
}

void InterfaceLanguage::change(int id)
{
    const auto load_texts = [id](QTranslator& translator, const QString& name) {
        return translator.load(translation_file_path(QCoreApplication::applicationDirPath(), name, id));
    };
    const bool loaded = load_texts(m_own_texts, m_translation_name);
    if (!loaded || !load_texts(m_qt_texts, QStringLiteral("qt")))
        (void)m_qt_texts.load(QString()); // no mixture of two languages
    m_id = loaded ? id : int{English};
    get_product_info().set_language(m_id);
    qApp->setProperty("Lang", m_id);
}
