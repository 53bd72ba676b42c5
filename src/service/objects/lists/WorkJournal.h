// WorkJournal.h
// What the service has under way with its objects, kept until Windows ends, as the disk-encryption driver
// keeps its volumes. A service that follows one that was killed finds here what is still attached and what
// was left half made. Only the system and administrators may read it.
#pragma once

#include "service/objects/CryptoObjectTypes.h"

#include <optional>

struct UnfinishedWork {
    enum Kind : uint32_t { Creating = 1, Mounted = 2, Removing = 3 };

    Guid guid;
    CryptoObjectKind object_kind = CryptoObjectKind::Container;
    Kind kind = Creating;
    char letter = 0; // 0: nothing is attached
    std::optional<uint16_t> volume; // the driver's number; none while the driver attaches at the letter
    std::wstring path;
};

// An object has one entry. Nothing here fails: without the journal all that is lost is the care for a killed
// service's objects.
namespace WorkJournal {

void keep(const UnfinishedWork& work);
void end(const Guid& object, UnfinishedWork::Kind kind); // leaves work of another kind alone
std::vector<UnfinishedWork> read();

// A system partition's new boot code, through which this Windows has not started. False when that cannot be kept.
bool await_start(const Guid& object);
bool awaits_start(const Guid& object);

}
