// UpdatePackage.h
// A file that the update server offers.
#pragma once

#include <QUrl>

struct UpdatePackage {
    QUrl address;
    QString file_name;
    qint64 size = 0; // bytes; 0 when the server does not tell

    // The server names the file: it must not lead out of its folder nor mean anything else than a name.
    bool hasSafeName() const;
};
