// LanguagePage.h
// The choice of the interface language: English, and those whose translations are installed.
#pragma once

#include "common/settings/ConfigIni.h"
#include "gui/plugins/SettingsPage.h"

class QComboBox;
class QLabel;

class LanguagePage final : public SettingsPage {
    Q_OBJECT

public:
    explicit LanguagePage(const QString& translation_name); // of the program's translation files
    ~LanguagePage() override;

    void retranslate() override;
    int loadSettings() override;
    int applySettings() override;

private:
    void fillLanguages();

    const QString m_translation_name;
    ConfigIni m_config;
    uint32_t m_language; // as it was stored when the page was shown
    QLabel* m_caption;
    QComboBox* m_languages;
};
