#include "plugins/container/requests/ContainerErrorTexts.h"

#include "client/objects/ObjectErrorTexts.h"

#include <QObject>

namespace ContainerErrors {

namespace {

constexpr CodeText no_control_center = {
    Error::NotConnected,
    QT_TRANSLATE_NOOP("QObject", "Unable to create cryptocontainer, because there is no connetion with control centre")};

}

const CodeTexts info_of_file = {
    {Error::MalformedData, QT_TRANSLATE_NOOP("QObject", "Wrong cryptocontainer format.")},
    {Error::PathNotFound, QT_TRANSLATE_NOOP("QObject", "Cryptocontainer file not found.")},
    {Error::UnsupportedFormat, QT_TRANSLATE_NOOP("QObject", "Unsupported cryptocontainer format.")},
    {Error::UnsupportedVersion, QT_TRANSLATE_NOOP("QObject", "Unsupported cryptocontainer version.")},
    {Error::DigestMismatch, QT_TRANSLATE_NOOP("QObject", "Cryptocontainer file corrupted.")},
    ObjectErrors::no_information,
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Error get cryptocontainer information.\nError code: %1.")},
};

const CodeTexts info_of_object = {
    {Error::NotFound, QT_TRANSLATE_NOOP("QObject", "Cryptocontainer not found.\nIt will be remove from list.")},
    ObjectErrors::no_information,
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Error get cryptocontainer information.\nError code: %1.")},
};

const CodeTexts adding = {
    {Error::MalformedData, QT_TRANSLATE_NOOP("QObject", "Error add cryptocontainer: wrong format.")},
    {Error::PathNotFound, QT_TRANSLATE_NOOP("QObject", "Error add cryptocontainer: file not found.")},
    {Error::AccessDenied, QT_TRANSLATE_NOOP("QObject", "Error add cryptocontainer: access denied.")},
    {Error::AlreadyExists, QT_TRANSLATE_NOOP("QObject", "Error add cryptocontainer: file already exists in the list.")},
    {Error::TooMany, QT_TRANSLATE_NOOP("QObject", "Your list of cryptocontainers is full. Please remove some from it first.")},
    {Error::UnsupportedFormat, QT_TRANSLATE_NOOP("QObject", "Error add cryptocontainer: unsupported format.")},
    {Error::UnsupportedVersion, QT_TRANSLATE_NOOP("QObject", "Error add cryptocontainer: unsupported version.")},
    {Error::DigestMismatch, QT_TRANSLATE_NOOP("QObject", "Error add cryptocontainer: file corrupted.")},
    ObjectErrors::no_information,
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Error add cryptocontainer.\nError code: %1.")},
};

const CodeTexts editing = {
    {Error::MalformedData, QT_TRANSLATE_NOOP("QObject", "Wrong cryptocontainer format.")},
    {Error::PathNotFound, QT_TRANSLATE_NOOP("QObject", "Cryptocontainer file not found.")},
    {Error::AlreadyExists, QT_TRANSLATE_NOOP("QObject", "Cryptocontainer already exists in the list.")},
    {Error::UnsupportedFormat, QT_TRANSLATE_NOOP("QObject", "Unsupported cryptocontainer format.")},
    {Error::UnsupportedVersion, QT_TRANSLATE_NOOP("QObject", "Unsupported cryptocontainer version.")},
    {Error::DigestMismatch, QT_TRANSLATE_NOOP("QObject", "Cryptocontainer file corrupted.")},
    {Error::NotFound, QT_TRANSLATE_NOOP("QObject", "Cryptocontainer not found.\nIt will be remove from list.")},
    {Error::OtherObject, QT_TRANSLATE_NOOP("QObject", "Unable choose cryptocontainer with other identifier.")},
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Error edit cryptocontainer.\nError code: %1.")},
};

const CodeTexts forgetting = {
    {Error::NotFound, QT_TRANSLATE_NOOP("QObject", "Cryptocontainer not found.")},
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Remove cryptocontainer error.\nError code: %1.")},
};

const CodeTexts removing = {
    {Error::Busy, QT_TRANSLATE_NOOP("QObject", "Cryptocontainer is use now.\n")},
    {Error::NotFound, QT_TRANSLATE_NOOP("QObject", "Cryptocontainer not found.\n")},
    {Error::NotReady, QT_TRANSLATE_NOOP("QObject", "Cryptocontainer not found.\n")},
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Remove cryptocontainer error.\nError code: %1.")},
};

const CodeTexts unmounting = {
    {Error::Busy, QT_TRANSLATE_NOOP("QObject", "Error unmount cryptocontainer: cryptocontainer is use now.")},
    {Error::NotFound, QT_TRANSLATE_NOOP("QObject", "Cryptocontainer not found.\nIt will be remove from list.")},
    {Error::NotReady, QT_TRANSLATE_NOOP("QObject", "Error unmount cryptocontainer: no access.")},
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Error unmount cryptocontainer.\nError code: %1.")},
};

const CodeTexts setting_auto_mount = {
    {Error::NotFound,
     QT_TRANSLATE_NOOP("QObject", "Error set automatic opening after reboot: cryptocontainer not found.\nIt will be removed from list.")},
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Error set automatic opening after reboot.\nError code: %1.")},
};

const CodeTexts setting_scripts = {
    ObjectErrors::scripts_not_set,
};

const CodeTexts mounting_by_service = {
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Open cryptocontainer error.\nError code: %1.")},
};

const CodeTexts mounting_by_key = {
    {Error::Busy, QT_TRANSLATE_NOOP("QObject", "Error open cryptocontainer: cryptocontainer is use now.")},
    {Error::PathNotFound, QT_TRANSLATE_NOOP("QObject", "Error open cryptocontainer: file not found.")},
    {Error::NotFound, QT_TRANSLATE_NOOP("QObject", "Cryptocontainer not found.\nIt will be remove from list.")},
    {Error::NotReady, QT_TRANSLATE_NOOP("QObject", "Error open cryptocontainer: no access.")},
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Error open cryptocontainer.\nError code: %1.")},
};

const CodeTexts creating = {
    {Error::Busy, QT_TRANSLATE_NOOP("QObject", "Create cryptocontainer error: cryptocontainer is in use now.")},
    {Error::TooMany, QT_TRANSLATE_NOOP("QObject", "Your list of cryptocontainers is full. Please remove some from it first.")},
    no_control_center,
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Error create cryptocontainer.\nError code: %1.")},
};

const CodeTexts changing_protection = {
    {Error::PathNotFound, QT_TRANSLATE_NOOP("QObject", "Error change cryptoobject protection.\nFile not found.")},
    {Error::AccessDenied,
     QT_TRANSLATE_NOOP("QObject", "Error change cryptoobject protection.\nDevice already in use.")},
    {Error::NothingAvailable,
     QT_TRANSLATE_NOOP("QObject", "Error change cryptoobject protection.\nCertificate not found.")},
    ObjectErrors::protection_not_changed,
};

const CodeTexts listing = {
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Error get cryptocontainer list.\nError code: %1.")},
};

const CodeTexts certificates_of_file = {
    {Error::MalformedData, QT_TRANSLATE_NOOP("QObject", "Wrong cryptocontainer format.")},
    {Error::PathNotFound, QT_TRANSLATE_NOOP("QObject", "File not found.")},
    {Error::AccessDenied, QT_TRANSLATE_NOOP("QObject", "Access to cryptocontainer file denied.")},
    {Error::UnsupportedFormat, QT_TRANSLATE_NOOP("QObject", "Unsupported cryptocontainer format.")},
    {Error::UnsupportedVersion, QT_TRANSLATE_NOOP("QObject", "Unsupported cryptocontainer version.")},
    {Error::DigestMismatch, QT_TRANSLATE_NOOP("QObject", "Cryptocontainer file corrupted.")},
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Error get certificate list.\nError code: %1.")},
};

const CodeTexts certificates_of_object = {
    {Error::PathNotFound, QT_TRANSLATE_NOOP("QObject", "File not found.")},
    {Error::NotFound, QT_TRANSLATE_NOOP("QObject", "Cryptocontainer not found.\nIt will be remove from list.")},
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Error get certificate list.\nError code: %1.")},
};

const CodeTexts setting_key_containers = {
    {Error::PathNotFound, QT_TRANSLATE_NOOP("QObject", "Error open cryptocontainer: file not found.")},
    {Error::NotFound, QT_TRANSLATE_NOOP("QObject", "Cryptocontainer not found.\nIt will be removed from list.")},
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Error set container protection scheme.\nError code: %1.")},
};

const CodeTexts getting_key_containers = {
    {Error::PathNotFound, QT_TRANSLATE_NOOP("QObject", "Error open cryptocontainer: file not found.")},
    {Error::NotFound, QT_TRANSLATE_NOOP("QObject", "Cryptocontainer not found.\nIt will be removed from list.")},
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Mount cryptocontainer error.\nError code: %1.")},
};

const CodeTexts create_task = {
    {Error::InvalidArgument,
     QT_TRANSLATE_NOOP("QObject", "Create cryptocontainer file error: path contains wrong symbols.")},
    {Error::MalformedData, QT_TRANSLATE_NOOP("QObject", "Create cryptocontainer error: wrong format.")},
    {Error::PathNotFound, QT_TRANSLATE_NOOP("QObject", "Create cryptocontainer file error: path not exists.")},
    {Error::AccessDenied, QT_TRANSLATE_NOOP("QObject", "Create cryptocontainer file error: write access denied.")},
    {Error::AlreadyExists,
     QT_TRANSLATE_NOOP("QObject", "Create cryptocontainer file error: file with same name already exists.")},
    {Error::NothingAvailable, QT_TRANSLATE_NOOP("QObject", "Create cryptocontainer error: certificate not found.")},
    {Error::UnsupportedFormat, QT_TRANSLATE_NOOP("QObject", "Create cryptocontainer error: unsupported format.")},
    {Error::UnsupportedVersion, QT_TRANSLATE_NOOP("QObject", "Create cryptocontainer error: unsupported version.")},
    {Error::DigestMismatch,
     QT_TRANSLATE_NOOP("QObject", "Create cryptocontainer error: cryptocontainer file corrupted.")},
    {Error::DriverNotFound, QT_TRANSLATE_NOOP("QObject", "Create cryptocontainer error: driver not found.")},
    {Error::OutOfMemory, QT_TRANSLATE_NOOP("QObject", "Create cryptocontainer file error: not enough memory.")},
    {Error::NoSpace, QT_TRANSLATE_NOOP("QObject", "Create cryptocontainer error: not enough space on disk.\n")},
    no_control_center,
    {Error::Network,
     QT_TRANSLATE_NOOP("QObject", "Create cryptocontainer error: unable to setup connection to control center.\n")},
    {Error::DriveLetterInUse, QT_TRANSLATE_NOOP("QObject", "Create cryptocontainer error: drive letter is busy.")},
    {Error::NameTooLong, QT_TRANSLATE_NOOP("QObject", "Create cryptocontainer error: file name too long.")},
    {Error::IsDirectory,
     QT_TRANSLATE_NOOP("QObject", "Create cryptocontainer error: already exists directory with same name.")},
    {Error::WriteProtected, QT_TRANSLATE_NOOP("QObject", "Create cryptocontainer error: disk is read only.")},
    {Error::UnsupportedCertificate,
     QT_TRANSLATE_NOOP("QObject", "Create cryptocontainer error: certificate not supported.\n")},
    {Error::CipherNotSupported,
     QT_TRANSLATE_NOOP("QObject", "Create cryptocontainer error: encryption algorithm not found.\n")},
    {Error::NoDevice, QT_TRANSLATE_NOOP("QObject", "Create cryptocontainer error: path not found.")},
    {Error::WrongKeyLength, QT_TRANSLATE_NOOP("QObject", "Create cryptocontainer error: invalid certificate.")},
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Create cryptocontainer error.\nError code: %1.")},
};

const CodeTexts open_task = {
    {Error::MalformedData, QT_TRANSLATE_NOOP("QObject", "Open cryptocontainer error: wrong format.")},
    {Error::Busy, QT_TRANSLATE_NOOP("QObject", "Open cryptocontainer error: file is open by other application.")},
    {Error::PathNotFound, QT_TRANSLATE_NOOP("QObject", "Open cryptocontainer error: file not found.")},
    {Error::AccessDenied, QT_TRANSLATE_NOOP("QObject", "Open cryptocontainer error: no access.")},
    {Error::NothingAvailable, QT_TRANSLATE_NOOP("QObject", "Open cryptocontainer error: certificate not found.")},
    {Error::UnsupportedFormat, QT_TRANSLATE_NOOP("QObject", "Open cryptocontainer error: unsupported format.")},
    {Error::UnsupportedVersion, QT_TRANSLATE_NOOP("QObject", "Open cryptocontainer error: unsupported version.")},
    {Error::WrongKey,
     QT_TRANSLATE_NOOP("QObject", "Open cryptocontainer error: wrong password.\nCheck CAPS LOCK button state and input language.")},
    {Error::NotFound,
     QT_TRANSLATE_NOOP("QObject", "Open cryptocontainer error: cryptocontainer not found.\nIt will be removed from list.")},
    {Error::DriverNotFound, QT_TRANSLATE_NOOP("QObject", "Open cryptocontainer error: driver not found.")},
    {Error::DriveLetterInUse, QT_TRANSLATE_NOOP("QObject", "Open cryptocontainer error: drive letter is busy.")},
    {Error::CipherNotSupported,
     QT_TRANSLATE_NOOP("QObject", "Open cryptocontainer error: encryption algorithm not found.\n")},
    {Error::NotReady, QT_TRANSLATE_NOOP("QObject", "Open cryptocontainer error: cryptocontainer not found.")},
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Open cryptocontainer error.\nError code: %1.")},
};

const CodeTexts close_task = {
    {Error::Busy, QT_TRANSLATE_NOOP("QObject", "Close cryptocontainer error: disk is open by other application.")},
    {Error::AccessDenied, QT_TRANSLATE_NOOP("QObject", "Close cryptocontainer error: no access.")},
    {Error::NotFound,
     QT_TRANSLATE_NOOP("QObject", "Close cryptocontainer error: cryptocontainer not found.\nIt will be remove from list.")},
    {Error::DriverNotFound, QT_TRANSLATE_NOOP("QObject", "Close cryptocontainer error: driver not found.")},
    {Error::NotReady, QT_TRANSLATE_NOOP("QObject", "Close cryptocontainer error: cryptocontainer not found.")},
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Close cryptocontainer error.\nError code: %1.")},
};

const CodeTexts remove_task = {
    {Error::Busy,
     QT_TRANSLATE_NOOP("QObject", "Remove cryptocontainer error: it's already in use by another application.")},
    {Error::PathNotFound, QT_TRANSLATE_NOOP("QObject", "Remove cryptocontainer error: cryptocontainer not found.")},
    {Error::NotFound, QT_TRANSLATE_NOOP("QObject", "Remove cryptocontainer error: cryptocontainer not found.")},
    {Error::NotReady, QT_TRANSLATE_NOOP("QObject", "Remove cryptocontainer error: cryptocontainer not found.")},
    {Error::AccessDenied,
     QT_TRANSLATE_NOOP("QObject", "Remove cryptocontainer error: you do not have enough rights to delete this cryptocontainer.")},
    {Error::InputOutput, QT_TRANSLATE_NOOP("QObject", "Remove cryptocontainer error: input/output error.")},
    {Error::WriteProtected, QT_TRANSLATE_NOOP("QObject", "Remove cryptocontainer error: media is write protected.")},
    {Error::ReadOnlyFile, QT_TRANSLATE_NOOP("QObject", "Remove cryptocontainer error: file is read only.")},
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Remove cryptocontainer error.\nError code: %1.")},
};

}
