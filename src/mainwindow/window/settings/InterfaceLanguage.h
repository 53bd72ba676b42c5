// InterfaceLanguage.h
// The language of the windows: the main program's own texts and Qt's. Plug-ins read the application's
// property "Lang" and bring their texts themselves.
#pragma once

#include "common/settings/ConfigIni.h"

#include <QTranslator>

class InterfaceLanguage {
public:
    static const QString TranslationName; // of the program's own files

    InterfaceLanguage(); // the one that the user has chosen

    int id() const { return m_id; } // of QLocale
    void change(int id); // English when there are no texts in it

    int chosen() const; // which the settings may have changed since
    void save() { m_config.set_language(m_id); }

private:
    ConfigIni m_config;
    QTranslator m_own_texts, m_qt_texts;
    int m_id = 0;
};
