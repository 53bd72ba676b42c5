// ObjectsUpdater.h
// Keeps the objects' states fresh while a client watches them: one round of update tasks every thirty
// seconds. Also keeps the tasks that nobody else owns until they have ended.
#pragma once

#include "common/threads/Mutex.h"
#include "common/threads/ScopedHandle.h"
#include "service/tasks/Task.h"

#include <list>
#include <vector>

class UpdatedObjectInterface {
public:
    virtual ~UpdatedObjectInterface() = default;
    // Appends tasks that are not started yet.
    virtual void collect_update_tasks(std::list<std::shared_ptr<Task>>& tasks) = 0;
};

class ObjectsUpdater {
public:
    ObjectsUpdater();
    ~ObjectsUpdater();
    ObjectsUpdater(const ObjectsUpdater&) = delete;
    ObjectsUpdater& operator=(const ObjectsUpdater&) = delete;

    // Sources stay their owner's. Each is kept once.
    void add_source(UpdatedObjectInterface& source);
    void remove_source(UpdatedObjectInterface& source);

    // A client begins or ends to watch. Updates run while there are both a source and a watcher.
    void acquire();
    void release();

    void start_tasks(std::list<std::shared_ptr<Task>> tasks);

private:
    static unsigned __stdcall worker(void* updater);
    void work();
    void run_round();
    void begin_or_end_work();
    void keep(std::shared_ptr<Task> task); // with the lock held

    Mutex m_control_lock; // held over a whole start or stop of the worker, never taken by the worker
    Mutex m_lock;         // guards sources and tasks
    std::vector<UpdatedObjectInterface*> m_sources;
    std::list<std::shared_ptr<Task>> m_tasks;
    uint64_t m_watchers = 0; // with the control lock
    ScopedHandle m_thread;
    ScopedHandle m_stop; // event
};
