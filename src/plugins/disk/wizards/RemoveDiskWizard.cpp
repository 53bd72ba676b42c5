#include "plugins/disk/wizards/RemoveDiskWizard.h"

#include "gui/system/OwnRights.h"
#include "plugins/disk/requests/DiskPluginManager.h"

RemoveDiskWizard::RemoveDiskWizard(QWidget* parent)
    : RemoveObjectWizard(*DiskPluginManager::instance(), QStringLiteral("remove_disk_wizard"),
                         QStringLiteral(":/wizard_logo/disk_logo.png"), parent)
{
    setTexts({.title = tr("Remove cryptodisk wizard"),
              .method_page_title = tr("Welcome to cryptodisk remove wizard. Step 1."),
              .progress_page_title = tr("Welcome to cryptodisk remove wizard. Step 2."),
              .caption = tr("<b>Cryptodisk</b>"),
              .remove_from_list = tr("<b>Remove cryptodisk from list.</b><br>"
                                     "You can add cryptodisk again or use on another computer."),
              .remove = tr("<b>Remove cryptodisk.</b><br>Cryptodisk's key information will be removed."),
              .destroy = tr("<b>Destroy cryptodisk.</b><br>"
                            "Total destroy all cryptodisk's information without repair ability."),
              .removing = tr("Removing cryptodisk."),
              .success = tr("<b>Cryptodisk removed successfully</b>"),
              .note = isAdministrator() ? QString()
                                        : tr("Only administrators can remove or destroy a cryptodisk on a fixed disk. "
                                             "Log on to Windows as an administrator to do so.")});
}
