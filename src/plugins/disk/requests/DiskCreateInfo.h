// DiskCreateInfo.h
// What the user decided about a new encrypted disk, or about a new drive that carries its own opener.
#pragma once

#include "client/objects/ObjectFullInfo.h"
#include "objectwindows/wizards/NewObjectInfo.h"
#include "protocol/messages/DiskMessages.h"

struct DiskAtWork { // while the service has not told the end
    QString name; // as its user knows it
    QString device; // empty where its header tells nothing
    QString state_if_not_encrypted; // in words
};

struct FlashCreateInfo : NewObjectInfo { // label and description are not sent
    QString volumeName; // the device
};

struct DiskCreateInfo : NewObjectInfo {
    int objectType = ObjectFullInfo::Disk; // or the system partition
    QString volumeName; // the device
    QString volumeText; // and as its user knows it
    QString sizeText;
    DiskCreation::CreateMode mode = DiskCreation::HeaderOnly;
};
