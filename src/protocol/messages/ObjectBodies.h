// ObjectBodies.h
// Bodies that the messages about disks and the ones about containers share. Languages are the
// numbers of QLocale; letters are character codes.
#pragma once

#include "protocol/messages/BaseMessages.h"

// Names a container by its file, whether the service lists it or not.
struct CPMFileContainerReq {
    std::wstring path;
    uint16_t language = 0;

    static constexpr auto fields = std::tuple(&CPMFileContainerReq::path, &CPMFileContainerReq::language);
};

struct ObjectAtLetter {
    uint32_t object_id = 0;
    uint8_t letter = 0;

    static constexpr auto fields = std::tuple(&ObjectAtLetter::object_id, &ObjectAtLetter::letter);
};

struct ObjectUnmount {
    uint32_t object_id = 0;
    bool force = false;

    static constexpr auto fields = std::tuple(&ObjectUnmount::object_id, &ObjectUnmount::force);
};

struct ObjectDestruction {
    uint32_t object_id = 0;
    uint16_t wipe_algorithm = 0;

    static constexpr auto fields = std::tuple(&ObjectDestruction::object_id, &ObjectDestruction::wipe_algorithm);
};

struct ObjectScripts {
    uint32_t object_id = 0;
    std::wstring mount_script;
    std::wstring unmount_script;

    static constexpr auto fields =
        std::tuple(&ObjectScripts::object_id, &ObjectScripts::mount_script, &ObjectScripts::unmount_script);
};
