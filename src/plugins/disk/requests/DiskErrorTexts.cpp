#include "plugins/disk/requests/DiskErrorTexts.h"

#include "client/objects/ObjectErrorTexts.h"

namespace DiskErrors {

namespace {

constexpr CodeText chosen_disk_changed = {
    Error::NotFound, QT_TRANSLATE_NOOP("QObject", "The disk that you have chosen has changed, or another one has taken its place. "
                                                  "It was left alone.\nPlease choose again.")};
constexpr CodeText volume_too_large = {
    Error::PastEnd,
    QT_TRANSLATE_NOOP("QObject", "Volume size exceed the limit. Removable media larger than 32Gb are not supported yet.")};
constexpr CodeText no_control_center = {
    Error::NotConnected,
    QT_TRANSLATE_NOOP("QObject", "Unable to create cryptodisk, because there is no connection with control center.")};
constexpr CodeText never_opened_by_user = {
    Error::AccessDenied, QT_TRANSLATE_NOOP("QObject", "Error change cryptoobject protection.\nOpen the disk first and close it "
                                                      "again, or log on to Windows as an administrator.")};

}

const CodeTexts creating = {
    {Error::AccessDenied, QT_TRANSLATE_NOOP("QObject", "Create cryptodisk error: access denied.")},
    {Error::AlreadyExists, QT_TRANSLATE_NOOP("QObject", "Cryptodisk already exists.")},
    chosen_disk_changed,
    no_control_center,
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Error happend during cryptodisk creation.\nError code: %1.")},
};

const CodeTexts creating_flash = {
    {Error::AccessDenied, QT_TRANSLATE_NOOP("QObject", "Create Crytpoflash error: access denied.")},
    {Error::AlreadyExists, QT_TRANSLATE_NOOP("QObject", "Crytpoflash already exists.")},
    chosen_disk_changed,
    volume_too_large,
    {Error::NotConnected, QT_TRANSLATE_NOOP("QObject", "Device not initialized.")},
    {Error::NoStickLauncher,
     QT_TRANSLATE_NOOP("QObject", "Such a drive carries the program stick_launcher.exe and its translation tr\\stick_launcher_ru.qm, which are "
                                  "missing.\nThey belong in the same folder as tovex.exe.")},
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Error happend during Crytpoflash creation.\nError code: %1.")},
};

const CodeTexts adding = {
    {Error::MalformedData, QT_TRANSLATE_NOOP("QObject", "Add cryptodisk error: wrong format.")},
    {Error::PathNotFound, QT_TRANSLATE_NOOP("QObject", "Add cryptodisk error: device not found.")},
    {Error::AccessDenied, QT_TRANSLATE_NOOP("QObject", "Add cryptodisk error: access denied.")},
    {Error::UnsupportedFormat, QT_TRANSLATE_NOOP("QObject", "Add cryptodisk error: unsupported format.")},
    {Error::UnsupportedVersion, QT_TRANSLATE_NOOP("QObject", "Add cryptodisk error: unsupported version.")},
    {Error::DigestMismatch, QT_TRANSLATE_NOOP("QObject", "Add cryptodisk error: disk corrupted.")},
    {Error::NoDevice, QT_TRANSLATE_NOOP("QObject", "Add cryptodisk error: device path not found.")},
    {Error::AlreadyExists, QT_TRANSLATE_NOOP("QObject", "Cryptodisk already exists.")},
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Add cryptodisk error.\nError code: %1.")},
};

const CodeTexts mounting_by_key = {
    {Error::Busy, QT_TRANSLATE_NOOP("QObject", "Error open cryptodisk: cryptodisk is use now.")},
    {Error::AccessDenied,
     QT_TRANSLATE_NOOP("QObject", "The encryption of this disk is not complete, and the service does not know its key yet.\n"
                                  "Please ask an administrator to open it once.")},
    {Error::NotFound, QT_TRANSLATE_NOOP("QObject", "Cryptodisk not found.\nIt will be removed from list.")},
    {Error::NotReady, QT_TRANSLATE_NOOP("QObject", "Error open cryptodisk: no access.")},
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Error open cryptodisk.\nError code: %1.")},
};

const CodeTexts mounting_by_service = {
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Open cryptodisk error.\nError code: %1.")},
};

const CodeTexts unmounting = {
    {Error::Busy, QT_TRANSLATE_NOOP("QObject", "Error unmount cryptodisk: cryptodisk is use now.")},
    {Error::NotFound, QT_TRANSLATE_NOOP("QObject", "Cryptodisk not found.\nIt will be removed from list.")},
    {Error::NotReady, QT_TRANSLATE_NOOP("QObject", "Error unmount cryptodisk: no access.")},
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Error unmount cryptodisk.\nError code: %1.")},
};

const CodeTexts forgetting = {
    {Error::NotFound, QT_TRANSLATE_NOOP("QObject", "Cryptodisk not found.")},
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Remove cryptodisk error.\nError code: %1.")},
};

const CodeTexts removing = {
    {Error::Busy, QT_TRANSLATE_NOOP("QObject", "Cryptodisk is use now.\n")},
    {Error::AccessDenied, QT_TRANSLATE_NOOP("QObject", "Access denied.")},
    {Error::NotFound, QT_TRANSLATE_NOOP("QObject", "Cryptodisk not found.")},
    {Error::NotReady, QT_TRANSLATE_NOOP("QObject", "Cryptodisk is use now.\n")},
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Remove cryptodisk error.\nError code: %1.")},
};

const CodeTexts destroying = {
    {Error::Busy, QT_TRANSLATE_NOOP("QObject", "Cryptodisk is use now.\n")},
    {Error::AccessDenied, QT_TRANSLATE_NOOP("QObject", "Access denied.")},
    {Error::NotFound, QT_TRANSLATE_NOOP("QObject", "Cryptodisk not found.")},
    {Error::NotReady, QT_TRANSLATE_NOOP("QObject", "Cryptodisk not found.")},
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Remove cryptodisk error.\nError code: %1.")},
};

const CodeTexts looking_for_volumes = {
    {Error::Busy, QT_TRANSLATE_NOOP("QObject", "Device is used.")},
    {Error::NotFound, QT_TRANSLATE_NOOP("QObject", "Volumes for cryptodisk creation not found.")},
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Error recieving data.\nError code: %1.")},
};

const CodeTexts getting_volumes = {
    {Error::Busy, QT_TRANSLATE_NOOP("QObject", "Device is used.")},
    {Error::NotFound, QT_TRANSLATE_NOOP("QObject", "Volumes for cryptodisk creation not found.")},
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Can't get volume list.\nError code: %1.")},
};

const CodeTexts info = {
    {Error::Busy, QT_TRANSLATE_NOOP("QObject", "Can't get cryptodisk information, because it used.")},
    {Error::AccessDenied, QT_TRANSLATE_NOOP("QObject", "Access denied.")},
    {Error::UnsupportedFormat, QT_TRANSLATE_NOOP("QObject", "Unsupported format.")},
    {Error::NotFound, QT_TRANSLATE_NOOP("QObject", "Cryptodisk not found.\nIt will be removed from list.")},
    ObjectErrors::no_information,
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Can't get cryptodisk information.\nError code: %1.")},
};

const CodeTexts listing = {
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Error get cryptodisk list.\nError code: %1.")},
};

const CodeTexts certificates_of_object = {
    {Error::NotFound, QT_TRANSLATE_NOOP("QObject", "Cryptodisk not found.\nIt will be removed from list.")},
    {Error::NoDevice, QT_TRANSLATE_NOOP("QObject", "The drive of this cryptodisk is not connected.")},
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Can't get certificate list.\nError code: %1.")},
};

const CodeTexts certificates_of_device = {
    {Error::NotFound, QT_TRANSLATE_NOOP("QObject", "Cryptodisk not found.")},
    {Error::NoDevice, QT_TRANSLATE_NOOP("QObject", "Cryptodisk not found.")},
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Can't get certificate list.\nError code: %1.")},
};

const CodeTexts setting_scripts = {
    ObjectErrors::scripts_not_set,
};

const CodeTexts changing_protection = {
    never_opened_by_user,
    {Error::UnsupportedFormat, QT_TRANSLATE_NOOP("QObject", "The drive has been formatted. There is no cryptodisk on it any more.")},
    {Error::NoDevice, QT_TRANSLATE_NOOP("QObject", "The drive of this cryptodisk is not connected.")},
    ObjectErrors::protection_not_changed,
};

const CodeTexts setting_key_containers = {
    never_opened_by_user,
    {Error::UnsupportedFormat, QT_TRANSLATE_NOOP("QObject", "The drive has been formatted. There is no cryptodisk on it any more.")},
    {Error::NotFound, QT_TRANSLATE_NOOP("QObject", "Cryptodisk not found.\nIt will be removed from list.")},
    {Error::NoDevice, QT_TRANSLATE_NOOP("QObject", "The drive of this cryptodisk is not connected.")},
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Error change cryptodisk protection.\nError code: %1.")},
};

const CodeTexts getting_key_containers = {
    {Error::NotFound, QT_TRANSLATE_NOOP("QObject", "Cryptodisk not found.\nIt will be removed from list.")},
    {Error::NoDevice, QT_TRANSLATE_NOOP("QObject", "The drive of this cryptodisk is not connected.")},
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Mount cryptodisk error.\nError code: %1.")},
};

const CodeTexts create_task = {
    {Error::MalformedData, QT_TRANSLATE_NOOP("QObject", "Create cryptodisk error: wrong format.")},
    {Error::Busy,
     QT_TRANSLATE_NOOP("QObject", "Create cryptodisk error: cryptodisk can not be create, because disk %1 is using now.\n"
                                  "Close all applications, using this disk.")},
    {Error::PathNotFound, QT_TRANSLATE_NOOP("QObject", "Create cryptodisk error: path doesn't exist.")},
    {Error::AccessDenied, QT_TRANSLATE_NOOP("QObject", "Create cryptodisk error: no access.")},
    {Error::NothingAvailable, QT_TRANSLATE_NOOP("QObject", "Create cryptodisk error: certificate not found.")},
    {Error::UnsupportedFormat, QT_TRANSLATE_NOOP("QObject", "Create cryptodisk error: unsupported format.")},
    {Error::UnsupportedVersion, QT_TRANSLATE_NOOP("QObject", "Create cryptodisk error: unsupported version.")},
    {Error::DigestMismatch, QT_TRANSLATE_NOOP("QObject", "Create cryptodisk error: partition corrupted.")},
    {Error::DriverNotFound, QT_TRANSLATE_NOOP("QObject", "Create cryptodisk error: driver not found.")},
    {Error::OutOfMemory, QT_TRANSLATE_NOOP("QObject", "Create cryptodisk error: not enough memory.")},
    {Error::NoSpace,
     QT_TRANSLATE_NOOP("QObject",
                       "Create cryptodisk error: not enough free space on the disk for conversion into cryptodisk.\n"
                       "At least 5 megabytes of free space should be on disk for it's conversion.")},
    {Error::OutOfRange, QT_TRANSLATE_NOOP("QObject", "Create cryptodisk error: bad cluster number.")},
    volume_too_large,
    no_control_center,
    {Error::Network,
     QT_TRANSLATE_NOOP("QObject", "Create cryptodisk error: unable to setup connection to control center.\n")},
    {Error::DriveLetterInUse, QT_TRANSLATE_NOOP("QObject", "Create cryptodisk error: drive letter is busy.")},
    {Error::WriteProtected, QT_TRANSLATE_NOOP("QObject", "Create cryptodisk error: disk is read only.")},
    {Error::UnsupportedCertificate, QT_TRANSLATE_NOOP("QObject", "Create cryptodisk error: certificate not supported.\n")},
    {Error::CipherNotSupported, QT_TRANSLATE_NOOP("QObject", "Create cryptodisk error: encryption algorithm not found.\n")},
    {Error::NoDevice, QT_TRANSLATE_NOOP("QObject", "Create cryptodisk error: device not found.")},
    {Error::WrongKeyLength, QT_TRANSLATE_NOOP("QObject", "Create cryptodisk error: invalid certificate.")},
    {Error::AlreadyExists,
     QT_TRANSLATE_NOOP("QObject", "This disk is already encrypted in part. Add it to the list and open it: the encryption goes on then.")},
    {Error::NoNtfsResize,
     QT_TRANSLATE_NOOP("QObject", "To encrypt an NTFS partition and keep its data, the service needs the program ntfsresize.exe, which is "
                                  "missing.\nIt belongs in the same folder as tovex.exe.")},
    {Error::GuidPartitionTable,
     QT_TRANSLATE_NOOP("QObject", "The system partition cannot be encrypted, because its drive has a GUID partition table (GPT).\n"
                                  "Only drives with a master boot record (MBR) are supported.")},
    {Error::OtherBootManager,
     QT_TRANSLATE_NOOP("QObject", "The system partition cannot be encrypted, because the boot manager of its drive also starts "
                                  "another system, which could not start any more.")},
    {Error::EncryptedByWindows,
     QT_TRANSLATE_NOOP("QObject", "The system partition cannot be encrypted, because it is encrypted with BitLocker.\n"
                                  "Turn BitLocker off first, and wait until Windows has decrypted the partition.")},
    {Error::OtherStartDrive,
     QT_TRANSLATE_NOOP("QObject", "The system partition cannot be encrypted, because the computer starts from another drive than "
                                  "the one that Windows is on.")},
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Create cryptodisk error.\nError code: %1.")},
};

const CodeTexts open_task = {
    {Error::MalformedData, QT_TRANSLATE_NOOP("QObject", "Open cryptodisk error: wrong format.")},
    {Error::Busy, QT_TRANSLATE_NOOP("QObject", "Open cryptodisk error: cryptodisk can not be opened, because it used.")},
    {Error::AccessDenied, QT_TRANSLATE_NOOP("QObject", "Open cryptodisk error: no access.")},
    {Error::NothingAvailable, QT_TRANSLATE_NOOP("QObject", "Open cryptodisk error: certificate not found.")},
    {Error::UnsupportedFormat, QT_TRANSLATE_NOOP("QObject", "Open cryptodisk error: unsupported format.")},
    {Error::UnsupportedVersion, QT_TRANSLATE_NOOP("QObject", "Open cryptodisk error: unsupported version.")},
    {Error::WrongKey,
     QT_TRANSLATE_NOOP("QObject", "Open cryptodisk error: wrong password.\n"
                       "Check CAPS LOCK button state and input language.")},
    {Error::NotFound, QT_TRANSLATE_NOOP("QObject", "The drive of this cryptodisk is not connected.")},
    {Error::NoDevice, QT_TRANSLATE_NOOP("QObject", "The drive of this cryptodisk is not connected.")},
    {Error::DriverNotFound, QT_TRANSLATE_NOOP("QObject", "Open cryptodisk error: driver not found.")},
    {Error::DriveLetterInUse, QT_TRANSLATE_NOOP("QObject", "Open cryptodisk error: drive letter is busy.")},
    {Error::CipherNotSupported, QT_TRANSLATE_NOOP("QObject", "Open cryptodisk error: encryption algorithm not found.\n")},
    {Error::NotReady, QT_TRANSLATE_NOOP("QObject", "Open cryptodisk error: cryptodisk not found.")},
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Open cryptodisk error.\nError code: %1.")},
};

const CodeTexts close_task = {
    {Error::Busy, QT_TRANSLATE_NOOP("QObject", "Close cryptodisk error: disk is open by other application.")},
    {Error::AccessDenied, QT_TRANSLATE_NOOP("QObject", "Close cryptodisk error: no access.")},
    {Error::NotFound,
     QT_TRANSLATE_NOOP("QObject", "Close cryptodisk error: cryptodisk not found.\nIt will be removed from list.")},
    {Error::DriverNotFound, QT_TRANSLATE_NOOP("QObject", "Close cryptodisk error: driver not found.")},
    {Error::NotReady, QT_TRANSLATE_NOOP("QObject", "Close cryptodisk error: cryptodisk not found.")},
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Close cryptodisk error.\nError code: %1.")},
};

const CodeTexts remove_task = {
    {Error::Busy, QT_TRANSLATE_NOOP("QObject", "Remove cryptodisk error: it's already in use by another application.")},
    {Error::PathNotFound, QT_TRANSLATE_NOOP("QObject", "Remove cryptodisk error: cryptodisk not found.")},
    {Error::AccessDenied,
     QT_TRANSLATE_NOOP("QObject", "Remove cryptodisk error: you do not have enough rights to delete this cryptodisk.")},
    {Error::InputOutput, QT_TRANSLATE_NOOP("QObject", "Remove cryptodisk error: input/output error.")},
    {Error::WriteProtected, QT_TRANSLATE_NOOP("QObject", "Remove cryptodisk error: media is write protected.")},
    {Error::NotReady, QT_TRANSLATE_NOOP("QObject", "Remove cryptodisk error: cryptodisk not found.")},
    {Error::NotFound, QT_TRANSLATE_NOOP("QObject", "The drive of this cryptodisk is not connected.")},
    {Error::NoDevice, QT_TRANSLATE_NOOP("QObject", "The drive of this cryptodisk is not connected.")},
    {Error::VolumeShrunk,
     QT_TRANSLATE_NOOP("QObject", "The system partition has become smaller since it was encrypted. Decrypting it would destroy what "
                                  "lies behind it now.\nGive it its old size back first.")},
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Remove cryptodisk error.\nError code: %1.")},
};
}
