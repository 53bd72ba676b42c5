#include "service/objects/lists/Recovery.h"

#include "common/paths/Paths.h"
#include "storage/driver/DiskDriverControl.h"
#include "storage/volumes/DriveLetters.h"

#include <algorithm>
#include <cwctype>
#include <windows.h>

namespace {

using Entries = std::vector<UnfinishedWork>;

std::optional<uint16_t> find_unclaimed_volume(const Entries& entries)
{
    DriverVolumeStatus status;
    for (uint32_t volume = 0; volume <= UINT16_MAX; ++volume)
        if (std::ranges::find(entries, volume, &UnfinishedWork::volume) == entries.end()
            && DiskDriverControl::query_volume(volume, status) == Error::Success)
            return volume;
    return {};
}

// Asks the driver for the numbers that the killed service never heard.
void find_lost_volumes(Entries& entries)
{
    const auto is_lost = [](const UnfinishedWork& work) { return work.letter && !work.volume; };
    // Which of several is which nobody can tell. None was open long enough for files to be on it.
    const bool is_one = std::ranges::count_if(entries, is_lost) == 1;
    for (UnfinishedWork& work : entries) {
        if (!is_lost(work))
            continue;
        const bool is_in_use = GetLogicalDrives() & 1u << (work.letter - 'A');
        if (is_in_use)
            work.volume = find_unclaimed_volume(entries);
        if (work.volume && !is_one)
            DiskDriverControl::remove_volume(*std::exchange(work.volume, std::nullopt), true);
        if (!work.volume)
            work.letter = 0;
    }
}

// The driver gives numbers again: that of unfinished work may long be the one of an object in use.
void let_go_of_reused_volumes(Entries& entries)
{
    const auto is_mounted = [&](const UnfinishedWork& work) {
        return std::ranges::any_of(entries, [&](const UnfinishedWork& other) {
            return other.kind == UnfinishedWork::Mounted && other.volume == work.volume;
        });
    };
    for (UnfinishedWork& work : entries)
        if (work.kind != UnfinishedWork::Mounted && work.volume && is_mounted(work))
            work.letter = 0;
}

// How many drives of other entries its storage lies on, one in another.
int depth_of(const UnfinishedWork& work, const Entries& entries)
{
    int depth = 0;
    for (const UnfinishedWork* outer = &work; depth < 'Z' - 'A'; ++depth) {
        const std::wstring drive = drive_of_path(outer->path);
        const auto found = std::ranges::find_if(entries, [&](const UnfinishedWork& other) {
            return other.letter && !drive.empty() && std::towupper(drive[0]) == static_cast<wchar_t>(other.letter);
        });
        if (found == entries.end())
            break;
        outer = &*found;
    }
    return depth;
}

}

void CryptoObject::Recovery::take_up_unfinished_work() const
{
    Entries entries = WorkJournal::read();
    find_lost_volumes(entries);
    let_go_of_reused_volumes(entries);
    Entries outermost_first = entries; // as they were opened
    std::ranges::stable_sort(outermost_first, {}, [&](const UnfinishedWork& work) { return depth_of(work, entries); });
    for (const UnfinishedWork& work : outermost_first)
        take_up(work);
}

void CryptoObject::Recovery::take_up(const UnfinishedWork& work) const
{
    const auto storage = m_list.make(work.object_kind);
    if (!storage)
        return;
    const auto listed = m_list.find(work.guid);
    if (!listed)
        return discard(*storage, work);
    const bool is_unfinished = work.kind == UnfinishedWork::Creating;
    const bool is_removed = work.kind == UnfinishedWork::Removing && listed->state() == CryptoObjectState_NoAccess;
    // As long as the stored list has it, whoever comes next must know that it is not to be.
    if ((is_unfinished || is_removed) && m_list.forget(listed) != Error::Success)
        return;
    if (is_unfinished)
        return discard(*storage, work);
    CryptoHeaderInfo other; // Windows gives names anew at each start, and offers to format what is encrypted
    if (is_removed && work.object_kind == CryptoObjectKind::Disk && storage->m_backend->read_header(work.path, other) != Error::Success)
        show_again(work.path);
    resume(*listed, work);
}

void CryptoObject::Recovery::resume(CryptoObject& listed, const UnfinishedWork& work)
{
    const MutexLock lock(listed.m_lock);
    DriverVolumeStatus status;
    const ErrorCode result = work.volume ? DiskDriverControl::query_volume(*work.volume, status) : Error::NoDevice;
    const bool attached = result != Error::NoDevice && result != Error::DriverNotFound;
    if (work.kind != UnfinishedWork::Mounted || !attached)
        return WorkJournal::end(work.guid, work.kind);
    listed.note_work(work.kind, work.letter, work.volume);
    listed.m_volume = work.volume;
    listed.m_letter = work.letter;
    listed.count_opening();
    listed.m_people.forget_opener();
    listed.set_state(CryptoObjectState_Opened);
}

void CryptoObject::Recovery::discard(CryptoObject& unlisted, const UnfinishedWork& work)
{
    if (work.letter && work.volume)
        DiskDriverControl::remove_volume(*work.volume, true);
    CryptoHeaderInfo wanted;
    wanted.guid = work.guid;
    if (work.kind == UnfinishedWork::Creating
        && unlisted.m_backend->delete_own_storage(work.path, wanted) == Error::Success
        && work.object_kind == CryptoObjectKind::Disk)
        show_again(work.path);
    WorkJournal::end(work.guid, work.kind);
}
