// Device.h
// A removable USB disk that the filter driver has announced.
#pragma once

#include "common/threads/ScopedHandle.h"

#include <cstdint>
#include <map>
#include <string>
#include <windows.h>

// Names that differ only in case are one file.
struct FileNameOrder {
    bool operator()(const std::wstring& a, const std::wstring& b) const
    {
        return CompareStringOrdinal(a.c_str(), -1, b.c_str(), -1, TRUE) == CSTR_LESS_THAN;
    }
};

struct Device {
    std::wstring vendor;
    std::wstring product;
    std::wstring revision;
    std::wstring instance_id; // names the device for as long as it exists, whatever it is plugged into
    std::wstring interface_path;
    std::wstring shadow_folder; // of this connection; empty when it has none
    uint32_t number = 0; // the system's number of the disk, in all messages of the driver
    bool encrypted = false; // it carries the header of an encrypted object
    std::map<std::wstring, ScopedHandle, FileNameOrder> open_copies; // by the files' paths on the device
};
