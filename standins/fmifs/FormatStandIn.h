/* FormatStandIn.h
   How a test tells the format engine's stand-in what to do, and what it was last asked. */
#pragma once

#include <windows.h>

enum FormatOutcome {
    FormatSucceeds,
    FormatFails,
    FormatEndsSilently, /* returns without telling how it ended */
    FormatGoesOn, /* until its caller stops it */
};

struct FormatStandIn {
    enum FormatOutcome outcome;

    DWORD formats; /* so far */
    WCHAR root[8];
    DWORD media;
    WCHAR file_system[16];
    WCHAR label[64];
    BOOL quick;
    DWORD cluster_size;

    DWORD checks;
    WCHAR checked[64]; /* volume */
};

/* The DLL's export "format_stand_in". */
typedef struct FormatStandIn* (*FormatStandInFunction)(void);
