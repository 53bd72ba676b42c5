#include "service/devices/ShadowCopyManager.h"

#include "common/files/SystemFile.h"
#include "common/files/SystemOwnership.h"
#include "common/paths/Folders.h"
#include "common/paths/Paths.h"
#include "common/results/ErrorCodeException.h"

#include <memory>
#include <process.h>
#include <ranges>
#include <vector>

namespace {

constexpr DWORD patience_ms = 5000;

DWORD CALLBACK go_on_unless_cancelled(LARGE_INTEGER, LARGE_INTEGER, LARGE_INTEGER, LARGE_INTEGER, DWORD, DWORD, HANDLE,
                                      HANDLE, void* cancelled)
{
    return *static_cast<const std::atomic<bool>*>(cancelled) ? PROGRESS_CANCEL : PROGRESS_CONTINUE;
}

struct CloseListing {
    using pointer = HANDLE;
    void operator()(HANDLE listing) const { FindClose(listing); }
};

bool is_dots(const std::wstring& name)
{
    return name == L"." || name == L"..";
}

}

ShadowCopyManager::ShadowCopyManager() : m_wake(CreateEventW(nullptr, FALSE, FALSE, nullptr))
{
    if (!m_wake)
        throw ErrorCodeException(Error::Failure, "Logger::Logger: CreateEvent error");
    m_thread = ScopedHandle(reinterpret_cast<HANDLE>(_beginthreadex(nullptr, 0, thread_proc, this, 0, nullptr)));
    if (!m_thread)
        throw ErrorCodeException(Error::Failure, "ShadowCopyManager::ShadowCopyManager: m_thread->start() error");
}

ShadowCopyManager::~ShadowCopyManager()
{
    m_running = false;
    SetEvent(m_wake.get());
    if (WaitForSingleObject(m_thread.get(), patience_ms) == WAIT_OBJECT_0)
        return;
    m_cancelled = true;
    WaitForSingleObject(m_thread.get(), INFINITE);
}

void ShadowCopyManager::set_source_root(const std::wstring& folder)
{
    const MutexLock lock(m_lock);
    m_roots.source = folder;
}

void ShadowCopyManager::set_destination_root(const std::wstring& folder)
{
    const MutexLock lock(m_lock);
    m_roots.destination = folder;
}

void ShadowCopyManager::queue(const std::wstring& folder)
{
    const MutexLock lock(m_lock);
    m_queue.push_back(folder);
    SetEvent(m_wake.get());
}

unsigned ShadowCopyManager::thread_proc(void* self)
{
    auto& manager = *static_cast<ShadowCopyManager*>(self);
    do {
        WaitForSingleObject(manager.m_wake.get(), INFINITE);
        manager.move_waiting();
    } while (manager.m_running);
    return 0;
}

void ShadowCopyManager::move_waiting()
{
    std::wstring folder;
    for (Roots roots; !m_cancelled && take_next(folder, roots);) {
        try {
            if (!roots.destination.empty())
                move(folder, roots);
        } catch (const std::exception&) { // there is no memory for it, and the service has other work
        }
    }
}

bool ShadowCopyManager::take_next(std::wstring& folder, Roots& roots)
{
    const MutexLock lock(m_lock);
    if (m_queue.empty())
        return false;
    folder = std::move(m_queue.front());
    m_queue.pop_front();
    roots = m_roots;
    return true;
}

void ShadowCopyManager::move(const std::wstring& folder, const Roots& roots)
{
    const auto target_of = [&roots](const std::wstring& path) { return roots.destination + path.substr(roots.source.size()); };
    if (!path_exists(folder))
        return;
    move_folder(folder, target_of(folder));
    if (m_cancelled)
        return;
    const std::wstring identity = parent_path(folder) + L"\\device.txt";
    create_directories(parent_path(target_of(identity))); // also for a drive on which nothing was written
    CopyFileW(identity.c_str(), target_of(identity).c_str(), FALSE);
}

// Folders that still hold something stay. A path has room for more of them, one in another, than the stack has for calls.
void ShadowCopyManager::move_folder(const std::wstring& folder, const std::wstring& target)
{
    std::vector<std::wstring> folders{L""}; // below both, each behind the one that it lies in
    for (size_t next = 0; next < folders.size() && !m_cancelled; ++next) {
        const std::wstring below = folders[next] + L'\\', new_folder = target + folders[next];
        WIN32_FIND_DATAW entry;
        const std::unique_ptr<HANDLE, CloseListing> listing(FindFirstFileW((folder + below + L'*').c_str(), &entry));
        for (bool found = listing.get() != INVALID_HANDLE_VALUE; found && !m_cancelled; found = FindNextFileW(listing.get(), &entry)) {
            const std::wstring name = below + entry.cFileName, new_path = target + name;
            if (is_dots(entry.cFileName))
                continue;
            if (entry.dwFileAttributes & FILE_ATTRIBUTE_DIRECTORY) {
                folders.push_back(name);
                continue;
            }
            create_directories(new_folder);
            if (MoveFileWithProgressW((folder + name).c_str(), new_path.c_str(), go_on_unless_cancelled, &m_cancelled, MOVEFILE_COPY_ALLOWED))
                take_rights_of_folder(new_path);
        }
    }
    for (const std::wstring& below : folders | std::views::reverse)
        RemoveDirectoryW((folder + below).c_str());
}
