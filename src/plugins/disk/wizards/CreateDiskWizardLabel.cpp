#include "plugins/disk/wizards/CreateDiskWizardLabel.h"

#include "gui/text/Help.h"
#include "objectwindows/wizards/VolumeFields.h"

#include <QCheckBox>
#include <QComboBox>
#include <QGridLayout>
#include <QLabel>
#include <QLineEdit>
#include <QTextEdit>

CreateDiskWizardLabel::CreateDiskWizardLabel(ObjectManager& manager, QWidget* parent)
    : StepPage(ReturnGoesOn, parent),
      m_manager(manager),
      m_label_caption(new QLabel),
      m_label(new QLineEdit),
      m_description_caption(new QLabel),
      m_description(new QTextEdit),
      m_letter_caption(new QLabel),
      m_letter_hint(new QLabel),
      m_letter(new QComboBox),
      m_keep_data(new QCheckBox)
{
    m_label->setMaxLength(max_label_length);
    m_description->setMaximumHeight(80);
    m_description->setTabChangesFocus(true);
    m_letter->setProperty("class", QStringLiteral("letter-list QComboBox")); // for the style sheet
    connect(m_description, &QTextEdit::textChanged, this, &CreateDiskWizardLabel::slotCheckMaxLenght);

    auto* grid = new QGridLayout(this);
    grid->setContentsMargins(4, 10, 4, 2);
    grid->setSpacing(6);
    grid->addWidget(m_label_caption, 0, 0);
    grid->addWidget(m_label, 0, 1);
    grid->addWidget(m_description_caption, 1, 0, Qt::AlignTop);
    grid->addWidget(m_description, 1, 1);
    grid->addWidget(m_letter_caption, 2, 0);
    grid->addWidget(m_letter, 2, 1, Qt::AlignLeft);
    grid->addWidget(m_letter_hint, 3, 0, 1, 2);
    grid->addWidget(m_keep_data, 4, 0, 1, 2);
    grid->setRowStretch(5, 1);
    showKeepData(false);
    retranslate();
}

void CreateDiskWizardLabel::retranslate()
{
    m_label_caption->setText(tr("Disk label:"));
    setHelp(*m_label, tr("Enter disk label"));
    m_description_caption->setText(tr("Description:"));
    setHelp(*m_description, tr("Enter disk description"));
    m_letter_caption->setText(tr("Disk letter:"));
    setHelp(*m_letter, tr("Choose system disk letter"));
    m_letter_hint->setText(tr("Cryptodisk will be shown under this letter in system"));
    m_keep_data->setText(tr("Keep existing data"));
}

void CreateDiskWizardLabel::clear()
{
    m_label->clear();
    m_description->clear();
    m_letter->clear();
    showKeepData(false);
}

bool CreateDiskWizardLabel::fillLetters(char letter)
{
    if (!fillDriveLetters(*this, m_manager, *m_letter))
        return false;
    if (letter != 0)
        selectLetter(letter);
    return true;
}

void CreateDiskWizardLabel::selectLetter(char letter)
{
    selectDriveLetter(*m_letter, letter);
}

bool CreateDiskWizardLabel::checkLabel()
{
    return checkDiskLabel(*this, *m_label);
}

QString CreateDiskWizardLabel::getLabel() const
{
    return m_label->text();
}

QString CreateDiskWizardLabel::getKeptLabel() const
{
    return getLabel() == toDiskLabel(m_present_label).left(max_label_length) ? m_present_label : getLabel();
}

QString CreateDiskWizardLabel::getDescription() const
{
    return m_description->toPlainText();
}

int CreateDiskWizardLabel::getLetter(char& letter) const
{
    letter = selectedDriveLetter(*m_letter);
    return letter == 0 ? -1 : 0;
}

void CreateDiskWizardLabel::hideLetter()
{
    for (QWidget* widget : std::initializer_list<QWidget*>{m_letter_caption, m_letter, m_letter_hint})
        widget->hide();
}

void CreateDiskWizardLabel::setLabel(const QString& present)
{
    m_present_label = present;
    m_label->setText(toDiskLabel(present));
}

void CreateDiskWizardLabel::clearDescription()
{
    m_description->clear();
}

void CreateDiskWizardLabel::showKeepData(bool possible)
{
    m_keep_data->setChecked(possible);
    m_keep_data->setVisible(possible);
}

bool CreateDiskWizardLabel::isKeepData() const
{
    return m_keep_data->isChecked();
}

void CreateDiskWizardLabel::slotCheckMaxLenght()
{
    if (getDescription().size() > max_description_length)
        cutDescription(*m_description);
}
