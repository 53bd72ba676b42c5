// ObjectTask.h
// One opening or closing that the main window hands to an object plug-in. It belongs to the window, which
// keeps it until the plug-in has written its outcome.
#pragma once

#include "common/results/ErrorCode.h"

#include <QString>

struct ObjectTask {
    enum State : int32_t { Running = 0, Finished = 2 };

    uint32_t object_id = 0;
    uint32_t object_type = 0;
    QString location;
    bool open = false; // or close

    ErrorCode result = 0;
    QString error_text;
    State state = Running;
};
