#include "plugins/container/wizards/ProtectContPage.h"

#include "plugins/container/requests/ContainerPluginManager.h"

ProtectContPage::ProtectContPage(QWidget* parent) : ProtectionPage(*ContainerPluginManager::instance(), parent)
{
    retranslate();
}

void ProtectContPage::retranslate()
{
    setTexts({.algorithm = tr("Protection algorithm::"),
              .certificates_help = tr("Choose certificates to protect cryptocontainer"),
              .certificate_list_help = tr("Cryptocontainer protection certificates list"),
              .certificate_count = tr("Number of chosen certificates: "),
              .no_algorithm = tr("Error get algorithm")});
}
