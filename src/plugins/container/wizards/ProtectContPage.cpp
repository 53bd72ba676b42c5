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

// Only news: the wizard shows its page anew each time, and the page reports again whenever it is shown.
void ProtectContPage::allowToGoOn(bool allowed)
{
    if (std::exchange(m_may_go_on, allowed) != allowed)
        emit completeChanged();
}
