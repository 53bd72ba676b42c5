// ServiceOfDisks.h
// The program's disk requests, with a service that answers by a script.
#pragma once

#include "plugins/disk/requests/DiskPluginManager.h"
#include "tests/objectwindows/wizards/AnyObjectManager.h"

class ServiceOfDisks : public AnyObjectManager {
public:
    ServiceOfDisks() { DiskPluginManager::instance()->setConnection(&service); }
    ~ServiceOfDisks() { DiskPluginManager::instance()->setConnection(nullptr); }

    // What the program has asked last.
    template <class Request> Request last() const { return service.last<Request>(); }

    // A partition D: with files on it, as the service describes it.
    static VolumeInfo partition(const wchar_t* label = L"PHOTOS")
    {
        VolumeInfo volume;
        volume.volume_name = std::wstring(L"\\Device\\") + label;
        volume.mount_path = L"D:\\";
        volume.volume_label = label;
        volume.volume_size = 5ull << 30;
        volume.fs_type = 3;
        volume.extents = {{0, 2}};
        return volume;
    }

    void answer_volumes(const std::vector<VolumeInfo>& volumes)
    {
        answer_progress(TaskProgressInfo::Done);
        CPMVolumesReply reply;
        reply.volumes = volumes;
        service.answer(reply);
    }
};
