// ObjectFullInfo.h
// What the windows know about one encrypted disk or container, and about a certificate that protects it.
#pragma once

#include "common/values/Guid.h"
#include "crypto/certificates/CertID.h"

#include <QMetaType>
#include <QString>

struct ObjectFullInfo {
    enum Type { Container = 2, Disk = 3, SystemPartition = 4 };
    enum State {
        New = 0,
        Creating = 1,
        Closed = 2,
        Opening = 3,
        Open = 4,
        Closing = 5,
        Removing = 6,
        Updating = 7,
        Unavailable = 8, // the storage is absent or cannot be read
    };
    enum Protection : uint16_t { ByCertificates = 1, ByPassword = 2 };
    enum Transformation { Encrypting = 1, Decrypting = 3 }; // of the data where it lies

    struct UserScripts {
        QString afterOpen;
        QString beforeClose;

        bool operator==(const UserScripts&) const = default;
    };

    uint32_t id = 0; // disks and containers are numbered separately
    Guid guid;
    int type = 0;
    int state = 0;
    QString location; // path of a container, device name of a disk
    QString version;  // "0.4"; empty when unknown
    QString creationDate; // local time; empty when unknown
    QString description;
    int cipherMode = 0;
    int cipherId = 0;
    QString algorithm;
    uint16_t protection = 0;
    int transformType = 0;
    uint64_t size = 0;        // bytes
    uint64_t transformed = 0; // bytes
    char letter = 0;          // 0 for none
    QString label;
    bool autoMount = false;
    UserScripts scripts;

    bool operator==(const ObjectFullInfo&) const = default;
};

struct ObjectCertInfo {
    CertID certId;
    bool access = false; // the user can open the object with it
    QString issuedTo;
    QString issuerName; // the whole name
    QString issuedBy;
    QString validFrom; // local time
    QString validTo;
};

Q_DECLARE_METATYPE(ObjectFullInfo)
Q_DECLARE_METATYPE(ObjectCertInfo)
