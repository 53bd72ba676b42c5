#include "plugins/disk/wizards/CreateDiskWizardProtect.h"

CreateDiskWizardProtect::CreateDiskWizardProtect(ObjectManager& manager, QWidget* parent) : ProtectionPage(manager, parent)
{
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
