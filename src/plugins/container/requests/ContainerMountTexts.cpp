#include "plugins/container/requests/ContainerMountTexts.h"

const MountTexts container_mount_texts = {
    .context = "MountCsContainerManager",
    .help_topic = "work_cont",
    .picture = ":/wizard_logo/cont_logo.png",
    .title = QT_TRANSLATE_NOOP("MountCsContainerManager", "Open cryptocontainer"),
    .ask_for_password =
        QT_TRANSLATE_NOOP("MountCsContainerManager", "Enter password and choose disk`s letter to open cryptocontainer."),
    .ask_for_letter = QT_TRANSLATE_NOOP("MountCsContainerManager", "Choose disk`s letter to open cryptocontainer."),
    .location = QT_TRANSLATE_NOOP("MountCsContainerManager", "Path:"),
    .certificate_not_found =
        QT_TRANSLATE_NOOP("MountCsContainerManager",
                          "Certificate for open cryptocontainer not found. Enter password for open cryptocontainer."),
    .letter_in_use =
        QT_TRANSLATE_NOOP("MountCsContainerManager",
                          "Disk letter ' %1 ' is busy, will choose other letter for open cryptocontainer."),
    .opening = QT_TRANSLATE_NOOP("MountCsContainerManager", "Open cryptocontainer:"),
    .closing = QT_TRANSLATE_NOOP("MountCsContainerManager", "Close cryptocontainer:"),
};
