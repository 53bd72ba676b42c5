// TaskProgress.h
// How far a task's current stage is, in the stage's own unit. Written by the task's thread, read and
// cancelled by others.
#pragma once

#include "common/results/ErrorCode.h"

#include <atomic>
#include <cstdint>
#include <mutex>

// Clients see the numbers.
enum class TaskProgressState : uint32_t { NotStarted = 0, Running = 1, Done = 2, Cancelled = 3, Failed = 4 };

class TaskProgress {
public:
    // Told of every end, with the progress's lock held: it must not take a lock of its own.
    class Observer {
    public:
        virtual ~Observer() = default;
        virtual void on_progress_changed(TaskProgressState state) = 0;
    };

    struct Values {
        TaskProgressState state = TaskProgressState::Running;
        int64_t total = 0;
        int64_t position = 0;
        ErrorCode error = Error::Success;
    };

    explicit TaskProgress(Observer* observer = nullptr) : m_observer(observer) {}

    void start(int64_t total);
    void set_position(int64_t position);
    void complete();
    void cancel();
    void overrule_cancel();
    void fail(ErrorCode error);

    Values values() const;
    bool is_running() const { return values().state == TaskProgressState::Running; }
    ErrorCode error() const { return values().error; }

private:
    void end(TaskProgressState state, ErrorCode error);

    mutable std::mutex m_lock; // guards m_values; asked for every piece of work, so not the system's
    Values m_values;
    Observer* m_observer;
};

// The stages of a task. Its own state is what clients see as the task's.
class TaskStageProgress final : public TaskProgress::Observer {
public:
    explicit TaskStageProgress(uint16_t stage_count) : m_stage_count(stage_count), m_progress(this) {}

    void start();
    void finish();
    // Does nothing once the work has refused it.
    void cancel();
    void fail(ErrorCode error);

    // At the point from which the work can no longer be undone: from now on it tells how it really ends.
    // False when it has been cancelled already.
    bool refuse_cancel();
    // The same, also when a cancel came too late to change anything.
    void overrule_cancel();

    TaskProgressState state() const { return m_state; }
    uint16_t stage_count() const { return m_stage_count; }
    uint16_t current_stage() const { return m_current_stage; } // from 1
    TaskProgress& progress() { return m_progress; }
    const TaskProgress& progress() const { return m_progress; }

    void on_progress_changed(TaskProgressState state) override;

private:
    std::mutex m_cancel_lock; // a cancel comes wholly before a refusal or not at all
    bool m_refuses_cancel = false;
    std::atomic<TaskProgressState> m_state = TaskProgressState::NotStarted;
    const uint16_t m_stage_count;
    std::atomic<uint16_t> m_current_stage = 1;
    TaskProgress m_progress;
};
