// ContainerMountTexts.h
// What users are told and asked when a container is opened or closed.
#pragma once

#include "objectwindows/mounting/MountManager.h"

extern const MountTexts container_mount_texts;
