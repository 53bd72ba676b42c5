#include "plugins/disk/wizards/CreateDiskWizardInfo.h"

#include "plugins/disk/requests/DiskPluginManager.h"

#include <QGridLayout>
#include <QLabel>
#include <QLineEdit>
#include <QTextEdit>

CreateDiskWizardInfo::CreateDiskWizardInfo(QWidget* parent)
    : StepPage(ReturnGoesOn, parent), m_heading(new QLabel), m_description_caption(new QLabel), m_description(new QTextEdit)
{
    auto* grid = new QGridLayout(this);
    grid->setContentsMargins(4, 10, 4, 2);
    grid->setSpacing(2);
    grid->setColumnStretch(1, 2);
    grid->addWidget(m_heading, 0, 0, 1, 2);
    for (int field = 0; field < FieldCount; ++field) {
        m_captions[field] = new QLabel;
        m_fields[field] = new QLineEdit;
        m_fields[field]->setReadOnly(true);
        grid->addWidget(m_captions[field], field + 1, 0);
        grid->addWidget(m_fields[field], field + 1, 1);
    }
    m_description->setReadOnly(true);
    m_description->setMaximumHeight(50);
    m_description->setTabChangesFocus(true);
    m_description->setProperty("class", QStringLiteral("read-only QTextEdit")); // for the style sheet
    grid->addWidget(m_description_caption, FieldCount + 1, 0, Qt::AlignTop);
    grid->addWidget(m_description, FieldCount + 1, 1);
    grid->setRowStretch(FieldCount + 2, 1);
    retranslate();
}

void CreateDiskWizardInfo::retranslate()
{
    m_heading->setText(tr("<b>New cryptodisk's information</b>"));
    const QString captions[] = {tr("Device:"),          tr("Size:"),
                                tr("Disk letter:"),     tr("Protection type:"),
                                tr("Protection algorithm:"), tr("Disk label:")};
    for (int field = 0; field < FieldCount; ++field)
        m_captions[field]->setText(captions[field]);
    m_description_caption->setText(tr("Description:"));
}

QString CreateDiskWizardInfo::protectionText(bool password, bool certificate)
{
    if (password && certificate)
        return tr("Password + Certificate");
    return password ? tr("Password") : tr("Certificate");
}

void CreateDiskWizardInfo::showInfo(const DiskCreateInfo& info)
{
    const QString texts[] = {info.volumeText,
                             info.sizeText,
                             QString(QLatin1Char(info.letter)),
                             protectionText(!info.password.isEmpty(), !info.certificates.empty()),
                             info.algorithmName,
                             info.label};
    for (int field = 0; field < FieldCount; ++field) {
        m_fields[field]->setText(texts[field]);
        m_fields[field]->setCursorPosition(0);
    }
    m_description->setPlainText(info.description);
}
