#include "objectwindows/wizards/CreateDiskWizardProtect.h"

#include <QAbstractButton>
#include <QWizard>

CreateDiskWizardProtect::CreateDiskWizardProtect(ObjectManager& manager, QWidget* parent) : ProtectionPage(manager, parent)
{
    connect(this, &ProtectionPage::returnPressed, this, &CreateDiskWizardProtect::slotNextPage);
    retranslate();
}

void CreateDiskWizardProtect::retranslate()
{
    setTexts({.algorithm = tr("Protection algorithm:"),
              .certificates_help = tr("Select certificates protection"),
              .certificate_list_help = tr("Chosen certificates to protect cryptoobject"),
              .certificate_count = tr("Chosen certificates number: "),
              .no_algorithm = tr("Error get encrypt algorithm")});
}

void CreateDiskWizardProtect::setNextEnabled(bool enabled)
{
    if (!wizard())
        return;
    wizard()->button(QWizard::NextButton)->setEnabled(enabled);
    wizard()->button(QWizard::CustomButton1)->setEnabled(enabled);
}

// Where this is the last page before the work, its Create button asks before data are lost.
void CreateDiskWizardProtect::slotNextPage()
{
    QAbstractButton* create = wizard()->button(QWizard::CustomButton1);
    if (create->isVisible() && create->isEnabled())
        create->click();
    else if (isProtectionComplete())
        wizard()->next();
}
