// DiskMountTexts.h
// What users are told and asked when a disk is opened or closed.
#pragma once

#include "objectwindows/mounting/MountManager.h"

extern const MountTexts disk_mount_texts;
