/* Stand-in for the system's format engine. It reports like the real one but only sets the volume's label:
   nothing is ever deleted, whatever drive it is given. Nor does its check of a volume look at it. */
#include "FormatStandIn.h"

#include <wchar.h>

enum { Progress = 0, Done = 11 };

typedef BOOLEAN(WINAPI* FormatCallback)(int command, DWORD sub_action, void* argument);

static struct FormatStandIn state;

__declspec(dllexport) struct FormatStandIn* format_stand_in(void)
{
    return &state;
}

__declspec(dllexport) void WINAPI FormatEx(WCHAR* root, DWORD media, WCHAR* file_system, WCHAR* label, BOOL quick,
                                           DWORD cluster_size, FormatCallback callback)
{
    ++state.formats;
    wcsncpy(state.root, root, ARRAYSIZE(state.root) - 1);
    wcsncpy(state.file_system, file_system, ARRAYSIZE(state.file_system) - 1);
    wcsncpy(state.label, label, ARRAYSIZE(state.label) - 1);
    state.media = media;
    state.quick = quick;
    state.cluster_size = cluster_size;

    for (DWORD percent = 0; percent <= 100;) {
        if (!callback(Progress, 0, &percent))
            return;
        if (state.outcome == FormatGoesOn && percent == 50)
            Sleep(10);
        else
            percent += 10;
    }
    if (state.outcome == FormatEndsSilently)
        return;
    BOOLEAN success = state.outcome == FormatSucceeds && SetVolumeLabelW(root, label);
    callback(Done, 0, &success);
}

__declspec(dllexport) void WINAPI Chkdsk(WCHAR* volume, WCHAR* file_system, BOOL fix, BOOL verbose, BOOL only_if_dirty,
                                         BOOL scan_surface, void* unused, void* unused_too, FormatCallback callback)
{
    (void)file_system, (void)fix, (void)verbose, (void)only_if_dirty, (void)scan_surface, (void)unused, (void)unused_too;
    ++state.checks;
    wcsncpy(state.checked, volume, ARRAYSIZE(state.checked) - 1);
    BOOLEAN success = state.outcome == FormatSucceeds;
    if (state.outcome != FormatEndsSilently)
        callback(Done, 0, &success);
}
