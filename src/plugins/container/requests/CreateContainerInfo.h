// CreateContainerInfo.h
// What the user decided about a new container.
#pragma once

#include "objectwindows/wizards/NewObjectInfo.h"

struct CreateContainerInfo : NewObjectInfo {
    QString path; // with its suffix
    uint64_t size = 0; // bytes
    bool autoMount = false; // open it again after every start of Windows
};
