// InterfaceLanguage.h
// The language of a program's windows: its own texts and Qt's. Plug-ins read the application's property "Lang"
// and bring their texts themselves.
#pragma once

#include "common/settings/ConfigIni.h"

#include <QTranslator>

class InterfaceLanguage {
public:
    // Starts with the one that the user has chosen. The name is that of the program's translation files.
    explicit InterfaceLanguage(const QString& translation_name);

    int id() const { return m_id; } // of QLocale
    void change(int id); // English when there are no texts in it

    int chosen() const; // which the settings may have changed since
    void save() { m_config.set_language(m_id); }

private:
    const QString m_translation_name;
    ConfigIni m_config;
    QTranslator m_own_texts, m_qt_texts;
    int m_id = 0;
};
