#include "plugins/container/wizards/RemoveContainerWizard.h"

#include "plugins/container/requests/ContainerPluginManager.h"

RemoveContainerWizard::RemoveContainerWizard(QWidget* parent)
    : RemoveObjectWizard(*ContainerPluginManager::instance(), QStringLiteral("remove_cont_wizard"),
                         QStringLiteral(":/wizard_logo/cont_logo.png"), parent)
{
    setTexts({.title = tr("Remove cryptocontainer wizard"),
              .method_page_title = tr("Welcome to cryptocontainer remove wizard. Step 1."),
              .progress_page_title = tr("Welcome to cryptocontainer remove wizard. Step 2."),
              .caption = tr("<b>Cryptocontainer</b>"),
              .remove_from_list = tr("<b>Remove cryptocontainer from list.</b><br>"
                                     "You can add cryptocontainer again or use on another computer."),
              .remove = tr("<b>Remove cryptocontainer.</b><br>Cryptocontainer's key information will be removed."),
              .destroy = tr("<b>Destroy cryptocontainer.</b><br>"
                            "Total destroy all cryptocontainer's information without repair ability."),
              .removing = tr("Removing cryptocontainer."),
              .success = tr("<b>Cryptocontainer removed successfully</b>")});
}
