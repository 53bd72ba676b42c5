#include "service/devices/ShadowCopyManager.h"

#include "common/files/SystemOwnership.h"
#include "common/paths/DirectoryWalker.h"
#include "common/paths/Folders.h"
#include "common/paths/Paths.h"
#include "common/results/ErrorCodeException.h"

#include <process.h>

namespace {

constexpr DWORD patience_ms = 5000;

DWORD CALLBACK go_on_unless_cancelled(LARGE_INTEGER, LARGE_INTEGER, LARGE_INTEGER, LARGE_INTEGER, DWORD, DWORD, HANDLE,
                                      HANDLE, void* cancelled)
{
    return *static_cast<const std::atomic<bool>*>(cancelled) ? PROGRESS_CANCEL : PROGRESS_CONTINUE;
}

class MoveDirectoryProc final : public DirectoryWalker::ItemProc {
public:
    MoveDirectoryProc(const std::wstring& source, const std::wstring& destination, std::atomic<bool>& cancelled)
        : m_source_length(source.size()), m_destination(destination), m_cancelled(cancelled)
    {
    }

    ErrorCode visit(const std::wstring& path, const WIN32_FIND_DATAW& entry) override
    {
        if (m_cancelled)
            return Error::Cancelled;
        if (entry.dwFileAttributes & FILE_ATTRIBUTE_DIRECTORY)
            return Error::Success;
        const std::wstring target = m_destination + path.substr(m_source_length);
        create_directories(parent_path(target));
        if (MoveFileWithProgressW(path.c_str(), target.c_str(), go_on_unless_cancelled, &m_cancelled, MOVEFILE_COPY_ALLOWED))
            take_rights_of_folder(target);
        return Error::Success;
    }

private:
    const size_t m_source_length;
    const std::wstring& m_destination;
    std::atomic<bool>& m_cancelled;
};

// Folders that still hold something stay.
class RemoveDirectoryProc final : public DirectoryWalker::ItemProc {
public:
    ErrorCode visit(const std::wstring& path, const WIN32_FIND_DATAW& entry) override
    {
        if (entry.dwFileAttributes & FILE_ATTRIBUTE_DIRECTORY)
            RemoveDirectoryW(path.c_str());
        return Error::Success;
    }
};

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
    MoveDirectoryProc move_file(roots.source, roots.destination, m_cancelled);
    RemoveDirectoryProc remove_folder;
    if (DirectoryWalker(&move_file, &remove_folder).walk(folder) != Error::Success)
        return;
    const std::wstring identity = parent_path(folder) + L"\\device.txt";
    CopyFileW(identity.c_str(), (roots.destination + identity.substr(roots.source.size())).c_str(), FALSE);
}
