// DiskErrorTexts.h
// What the service's result codes mean to a user, for each request about encrypted disks and for the tasks that
// such requests start.
#pragma once

#include "client/requests/CodeTexts.h"

namespace DiskErrors {

extern const CodeTexts creating, creating_flash, adding, mounting_by_key, mounting_by_service, unmounting, forgetting,
    removing, destroying, looking_for_volumes, getting_volumes, info, listing, certificates_of_object,
    certificates_of_device, setting_scripts, changing_protection, setting_key_containers, getting_key_containers;

extern const CodeTexts create_task, open_task, close_task, remove_task;

}
