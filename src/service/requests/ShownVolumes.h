// ShownVolumes.h
// The volumes among which a client lets its user choose, as they were when the service listed them. A drive's name
// stays when another memory card or stick takes its place: whoever chose the one must not lose what is on the other.
#pragma once

#include "common/values/Guid.h"
#include "storage/volumes/VolumeRecord.h"

#include <map>
#include <string>

class ShownVolumes {
public:
    // `header` is that of the encrypted disk on the volume, if there is one.
    void add(const VolumeRecord& volume, const Guid& header);

    // Also when it was never shown, and when nobody can tell.
    bool may_be_the_same(const std::wstring& device) const;

private:
    struct Content {
        uint64_t size = 0; // bytes
        uint32_t serial = 0; // of the file system
        Guid header;
        bool operator==(const Content&) const = default;
    };

    std::map<std::wstring, Content> m_volumes; // by device name
};
