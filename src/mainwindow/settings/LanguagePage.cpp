#include "mainwindow/settings/LanguagePage.h"

#include "common/settings/ProductInfo.h"
#include "common/settings/TranslationFiles.h"
#include "gui/windows/SharpScreens.h"

#include <QComboBox>
#include <QCoreApplication>
#include <QFile>
#include <QHBoxLayout>
#include <QLabel>
#include <QListWidgetItem>

LanguagePage::LanguagePage(const QString& translation_name)
    : SettingsPage(1000, "langs"),
      m_translation_name(translation_name),
      m_language(English),
      m_caption(new QLabel),
      m_languages(new QComboBox)
{
    m_config.open(); // a failure shows when it is used
    m_languages->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Minimum);
    auto* row = new QHBoxLayout;
    row->addWidget(m_caption);
    row->addWidget(m_languages);
    makeWidget(nullptr)->addLayout(row);
    retranslate();
}

LanguagePage::~LanguagePage()
{
    // A dialog that took them deletes them itself.
    if (!widget()->parent())
        delete widget();
    if (!listItem()->listWidget())
        delete listItem();
}

void LanguagePage::retranslate()
{
    setTexts(tr("Language"), tr("Language"), tr("<p><b>Interface language</b></p>"));
    m_caption->setText(tr("Language:"));
    m_languages->setToolTip(tr("Choose language"));
    fillLanguages();
}

int LanguagePage::loadSettings()
{
    fillLanguages();
    if (m_config.language(m_language) != Error::Success)
        m_language = English;
    if (const int row = m_languages->findData(m_language); row != -1)
        m_languages->setCurrentIndex(row);
    return 0;
}

int LanguagePage::applySettings()
{
    if (m_languages->currentIndex() == -1)
        return -1;
    const uint32_t chosen = m_languages->currentData().toUInt();
    if (chosen == m_language || m_config.set_language(chosen) == Error::Success)
        return 0;
    return failToSave();
}

void LanguagePage::fillLanguages()
{
    m_languages->clear();
    const std::pair<uint32_t, QString> names[] = {{English, tr("English")}, {Russian, tr("Russian")}, {German, tr("German")}};
    for (const auto& [language, name] : names) {
        if (language != English // which the sources speak
            && !QFile::exists(translation_file_path(QCoreApplication::applicationDirPath(), m_translation_name, language)))
            continue;
        const QString picture = QStringLiteral(":/images/lang_%1.png").arg(QLatin1String(language_suffix(language)));
        m_languages->addItem(sharpPicture(picture), name, language);
    }
}
