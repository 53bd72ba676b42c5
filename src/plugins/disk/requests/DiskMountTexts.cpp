#include "plugins/disk/requests/DiskMountTexts.h"

const MountTexts disk_mount_texts = {
    .context = "MountCsDiskManager",
    .help_topic = "work_disk",
    .picture = ":/wizard_logo/disk_logo.png",
    .title = QT_TRANSLATE_NOOP("MountCsDiskManager", "Open cryptodisk"),
    .ask_for_password =
        QT_TRANSLATE_NOOP("MountCsDiskManager", "Enter password and choose disk's letter to open cryptodisk."),
    .ask_for_letter = QT_TRANSLATE_NOOP("MountCsDiskManager", "Choose disk's letter to open cryptodisk."),
    .location = QT_TRANSLATE_NOOP("MountCsDiskManager", "Device:"),
    .certificate_not_found =
        QT_TRANSLATE_NOOP("MountCsDiskManager",
                          "Certificate for open cryptodisk not found. Enter password to open cryptodisk."),
    .letter_in_use = QT_TRANSLATE_NOOP("MountCsDiskManager",
                                       "Disk letter ' %1 ' is used, choose another letter to open cryptodisk."),
    .opening = QT_TRANSLATE_NOOP("MountCsDiskManager", "Open cryptodisk:"),
    .closing = QT_TRANSLATE_NOOP("MountCsDiskManager", "Close cryptodisk:"),
};
