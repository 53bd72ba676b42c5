#include "service/objects/ObjectsUpdater.h"

#include <algorithm>
#include <process.h>
#include <stdexcept>
#include <windows.h>

namespace {

constexpr DWORD Pause = 30000; // ms between the end of a round and the next one

}

ObjectsUpdater::ObjectsUpdater() : m_stop(CreateEventW(nullptr, TRUE, FALSE, nullptr))
{
    if (!m_stop)
        throw std::runtime_error("ObjectsUpdater: CreateEvent() failed");
}

ObjectsUpdater::~ObjectsUpdater()
{
    {
        const MutexLock control(m_control_lock);
        m_watchers = 0;
        begin_or_end_work();
    }
    for (const auto& task : m_tasks)
        task->cancel();
}

void ObjectsUpdater::add_source(UpdatedObjectInterface& source)
{
    const MutexLock control(m_control_lock);
    {
        const MutexLock lock(m_lock);
        if (std::find(m_sources.begin(), m_sources.end(), &source) != m_sources.end())
            return;
        m_sources.push_back(&source);
    }
    begin_or_end_work();
}

void ObjectsUpdater::remove_source(UpdatedObjectInterface& source)
{
    const MutexLock control(m_control_lock);
    {
        const MutexLock lock(m_lock);
        std::erase(m_sources, &source);
    }
    begin_or_end_work();
}

void ObjectsUpdater::acquire()
{
    const MutexLock control(m_control_lock);
    ++m_watchers;
    begin_or_end_work();
}

void ObjectsUpdater::release()
{
    const MutexLock control(m_control_lock);
    if (m_watchers > 0)
        --m_watchers;
    begin_or_end_work();
}

void ObjectsUpdater::begin_or_end_work()
{
    const bool wanted = m_watchers > 0 && !m_sources.empty();
    if (wanted && !m_thread) {
        ResetEvent(m_stop.get());
        m_thread = ScopedHandle(reinterpret_cast<HANDLE>(
            _beginthreadex(nullptr, 0, &ObjectsUpdater::worker, this, 0, nullptr)));
    } else if (!wanted && m_thread) {
        SetEvent(m_stop.get());
        WaitForSingleObject(m_thread.get(), INFINITE);
        m_thread.close();
    }
}

void ObjectsUpdater::start_tasks(std::list<std::shared_ptr<Task>> tasks)
{
    const MutexLock lock(m_lock);
    std::erase_if(m_tasks, [](const auto& task) { return task->stages().state() != TaskProgressState::Running; });
    for (auto& task : tasks)
        keep(std::move(task));
}

void ObjectsUpdater::keep(std::shared_ptr<Task> task)
{
    try {
        task->start();
        m_tasks.push_back(std::move(task));
    } catch (const std::runtime_error&) {
        // The object is as it was before; the next round asks it again.
    }
}

unsigned __stdcall ObjectsUpdater::worker(void* updater)
{
    static_cast<ObjectsUpdater*>(updater)->work();
    return 0;
}

void ObjectsUpdater::work()
{
    do {
        try {
            run_round();
        } catch (const std::exception&) {
            // Short of memory, say. The next round asks every object again.
        }
    } while (WaitForSingleObject(m_stop.get(), Pause) == WAIT_TIMEOUT);
}

void ObjectsUpdater::run_round()
{
    const MutexLock lock(m_lock);
    std::list<std::shared_ptr<Task>> tasks;
    for (UpdatedObjectInterface* source : m_sources)
        source->collect_update_tasks(tasks);
    start_tasks(std::move(tasks));
}
