#include "plugins/disk/wizards/CreateDiskWizardWarning.h"

#include <QCheckBox>
#include <QLabel>
#include <QVBoxLayout>

CreateDiskWizardWarning::CreateDiskWizardWarning(QWidget* parent)
    : StepPage(ReturnDoesNothing, parent), m_random_fill(new QCheckBox), m_notice(new QLabel), m_deletion_warning(new QLabel)
{
    m_notice->setWordWrap(true);
    m_deletion_warning->setWordWrap(true);
    auto* rows = new QVBoxLayout(this);
    rows->setContentsMargins(4, 10, 4, 2);
    rows->setSpacing(2);
    rows->addWidget(m_random_fill);
    rows->addWidget(m_notice);
    rows->addWidget(m_deletion_warning);
    rows->addStretch();
    setRandomFillMode(true);
}

void CreateDiskWizardWarning::retranslate()
{
    m_random_fill->setText(tr("Fill cryptodisk by random data"));
    m_notice->setText(
        m_random_fill->isHidden()
            ? tr("<b>Warning!</b><p>You've chosen crypto disk creation mode with keeping existing data on a disk. "
                 "During disk transformation phase don't unplug disk or flash drive before you'll close cryptodisk in "
                 "Navigator. In other cases some data on a disk may be lost.</p><p>Transformation's period depends only "
                 "on a disk size and its speed, it may take from several minutes to several hours. In Navigator panel "
                 "percentage of disk transformation will be shown during transformation phase. When it will reach 100%, "
                 "all data on a disk will be encrypted.</p>")
            : tr("<p>During cryptodisk creation it will be filled up by random data, which helps against different "
                 "cryptanalysis and attacks. But it's a time consuming operation and it may take from several minutes to "
                 "several hours, depending on disk size and speed.</p>"));
    m_deletion_warning->setText(tr("<br><b>Warning! All data on selected partition will be deleted!</b>"));
}

void CreateDiskWizardWarning::reset()
{
    m_random_fill->setChecked(false);
}

void CreateDiskWizardWarning::setRandomFillMode(bool possible)
{
    m_random_fill->setVisible(possible);
    m_deletion_warning->setVisible(possible);
    retranslate();
}

bool CreateDiskWizardWarning::isRandomFill() const
{
    return !m_random_fill->isHidden() && m_random_fill->isChecked();
}
