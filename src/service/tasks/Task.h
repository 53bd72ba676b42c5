// Task.h
// A long operation on a thread of its own, which acts as whoever the starting thread impersonates.
// Clients follow it through its progress. Tasks are made with make_task and shared by whoever may
// want to cancel them; a task never outlives its owner's interest: the last one to let go ends it.
#pragma once

#include "common/threads/Mutex.h"
#include "common/users/UserThread.h"
#include "protocol/messages/SessionMessages.h"
#include "service/tasks/TaskProgress.h"

#include <memory>

class Session;

class Task {
public:
    // For a task that answers requests about its result.
    class CpInterface {
    public:
        virtual ~CpInterface() = default;
        // Sends the reply to the request that is wrapped in `request`.
        virtual void make_reply(const CPMTaskReq& request, Session& session) = 0;
    };

    virtual ~Task() = default;
    Task(const Task&) = delete;
    Task& operator=(const Task&) = delete;

    // Once. Raises std::runtime_error when the work could not begin; it is abandoned then.
    void start();
    void join();
    void cancel(); // asks the work to stop and waits for it

    virtual CpInterface* cp_interface() { return nullptr; }
    TaskStageProgress& stages() { return m_stages; }
    const TaskStageProgress& stages() const { return m_stages; }

protected:
    explicit Task(uint16_t stage_count) : m_stages(stage_count) {}

    virtual void run() = 0;

    // Puts right what waits for the task's end: the work never began, or an exception left it.
    virtual void abandon(ErrorCode) {}

    TaskProgress& progress() { return m_stages.progress(); }

private:
    template <class T, class... Arguments> friend std::shared_ptr<T> make_task(Arguments&&... arguments);

    void work();
    void wait_for_thread(bool cancel);
    void end(); // before the destructor, while the whole object still stands

    TaskStageProgress m_stages;
    Mutex m_lock; // guards m_thread
    UserThread m_thread;
    bool m_begun = false;
};

template <class T, class... Arguments> std::shared_ptr<T> make_task(Arguments&&... arguments)
{
    return std::shared_ptr<T>(new T(std::forward<Arguments>(arguments)...), [](T* task) {
        static_cast<Task*>(task)->end();
        delete task;
    });
}
