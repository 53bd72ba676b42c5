#include "plugins/settings/wiping/ShredPlugin.h"

#include "common/settings/ConfigIni.h"
#include "common/settings/WipeAlgorithmNames.h"
#include "gui/system/ApplicationProperties.h"

#include <QComboBox>
#include <QHBoxLayout>
#include <QLabel>

void ShredPlugin::createPage(QVBoxLayout* layout)
{
    m_caption = new QLabel;
    m_algorithms = new QComboBox;
    m_algorithms->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Minimum);
    auto* row = new QHBoxLayout;
    row->addWidget(m_caption);
    row->addWidget(m_algorithms);
    layout->addLayout(row);
}

void ShredPlugin::showTexts()
{
    setTexts(tr("Wiper"), tr("Secure data deletion"), tr("<p><b>Secure data deletion</b></p>"));
    m_caption->setText(tr("Default destroy algorithm:"));
    m_algorithms->setToolTip(tr("Choose default destroy algorithm"));
}

int ShredPlugin::loadSettings()
{
    m_algorithms->clear();
    for (const WipeAlgorithmEntry& algorithm : wipe_algorithm_list(interfaceLanguage()))
        m_algorithms->addItem(QString::fromStdWString(algorithm.name), algorithm.id);

    uint32_t chosen = 0;
    ConfigIni config;
    config.open();
    config.wipe_algorithm(chosen);
    m_algorithms->setCurrentIndex(m_algorithms->findData(chosen ? chosen : 1)); // none for one that a newer version stored
    return 0;
}

int ShredPlugin::applySettings()
{
    if (m_algorithms->currentIndex() == -1)
        return 0;
    ConfigIni config;
    config.open(); // a failure shows when it is used
    return config.set_wipe_algorithm(m_algorithms->currentData().toUInt()) == Error::Success ? 0 : failToSave();
}
