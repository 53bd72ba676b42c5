// ObjectKinds.h
// The kinds of encrypted objects that the program opens.
#pragma once

#ifndef Q_MOC_RUN // it cannot read it
#include "objectwindows/mounting/MountManager.h"
#include "objshell/opening/AutoMountDialog.h"
#endif

struct ObjectKind {
    AutoMountDialog::ObjectType type;
    const char* plugin; // of the main window; without it the product has no such objects
    ObjectManager& requests;
    const MountTexts& texts;

    bool isInstalled() const;
};

// In the order in which they open: containers may lie on encrypted disks.
const std::vector<ObjectKind>& objectKinds();
