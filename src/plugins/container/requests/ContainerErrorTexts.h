// ContainerErrorTexts.h
// What the service's result codes mean to a user, for each request about containers and for the tasks that
// such requests start.
#pragma once

#include "client/requests/CodeTexts.h"

namespace ContainerErrors {

extern const CodeTexts info_of_file, info_of_object, adding, editing, forgetting, removing, unmounting, setting_auto_mount,
    setting_scripts, mounting_by_service, mounting_by_key, creating, changing_protection, listing, certificates_of_file,
    certificates_of_object, setting_key_containers, getting_key_containers;

extern const CodeTexts create_task, open_task, close_task, remove_task;

}
