#include "mainwindow/settings/LanguagePage.h"

#include "common/settings/ProductInfo.h"
#include "common/settings/TranslationFiles.h"
#include "gui/messages/MessageBox.h"
#include "gui/windows/SharpScreens.h"

#include <QComboBox>
#include <QCoreApplication>
#include <QFile>
#include <QGridLayout>
#include <QLabel>
#include <QListWidgetItem>

LanguagePage::LanguagePage(const QString& translation_name)
    : SettingsPage(1000),
      m_translation_name(translation_name),
      m_language(English),
      m_widget(new QWidget),
      m_item(makeListItem()),
      m_header(new QLabel),
      m_caption(new QLabel),
      m_languages(new QComboBox)
{
    m_config.open(); // a failure shows when it is used
    m_widget->hide();
    m_widget->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Expanding);
    m_languages->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Minimum);
    auto* grid = new QGridLayout(m_widget);
    grid->setContentsMargins(0, 0, 0, 0);
    grid->setAlignment(Qt::AlignTop);
    grid->addWidget(m_header, 0, 0, 1, 2);
    grid->addItem(new QSpacerItem(20, 14, QSizePolicy::Fixed, QSizePolicy::Fixed), 1, 0);
    grid->addWidget(m_caption, 2, 0);
    grid->addWidget(m_languages, 2, 1);
    setIcon();
    retranslate();
}

LanguagePage::~LanguagePage()
{
    // A dialog that took them deletes them itself.
    if (!m_widget->parent())
        delete m_widget;
    if (!m_item->listWidget())
        delete m_item;
}

void LanguagePage::retranslate()
{
    m_header->setText(tr("<p><b>Interface language</b></p>"));
    m_caption->setText(tr("Language:"));
    m_item->setText(tr("Language"));
    m_item->setToolTip(tr("Language"));
    m_languages->setToolTip(tr("Choose language"));
    fillLanguages();
}

void LanguagePage::setIcon()
{
    setItemPicture(*m_item, "langs");
}

void LanguagePage::setHoveredIcon()
{
    setItemPicture(*m_item, "langs_hovered");
}

void LanguagePage::setSelectedIcon()
{
    setItemPicture(*m_item, "langs_selected");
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
    showCriticalBox(m_widget, messageBoxTitle(tr("Error")), tr("The language could not be saved."), QMessageBox::Ok);
    return -1;
}

void LanguagePage::fillLanguages()
{
    m_languages->clear();
    m_languages->addItem(sharpPicture(QStringLiteral(":/images/lang_en.png")), tr("English"), uint32_t{English});
    if (QFile::exists(translation_file_path(QCoreApplication::applicationDirPath(), m_translation_name, Russian)))
        m_languages->addItem(sharpPicture(QStringLiteral(":/images/lang_ru.png")), tr("Russian"), uint32_t{Russian});
}
