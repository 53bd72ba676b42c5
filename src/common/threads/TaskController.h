// TaskController.h
// Between a long operation and whoever watches it: the operation announces its stages and its
// progress, polls for cancellation and may ask; the watcher reads, cancels and answers.
// Stages have weights, so an operation made of unequal parts reports one growing total.
#pragma once

#include "common/results/ErrorCode.h"
#include "common/threads/Mutex.h"

#include <cstdint>
#include <string>

// Stays the asker's, who keeps it while it waits for the answer.
struct TaskQuestion {
    enum Kind : uint32_t { ReadOnlyFile = 0 }; // `text` is the path: may the file be deleted?
    enum Answer : int { Delete = 0, Skip = 2, Cancel = 4, NoDecision = 5 };

    uint32_t kind = ReadOnlyFile;
    std::wstring text;
};

class TaskController {
public:
    static constexpr size_t LongestName = 260;

    TaskController() = default;
    virtual ~TaskController() = default;
    TaskController(const TaskController&) = delete;
    TaskController& operator=(const TaskController&) = delete;

    // For the operation. A name of more than LongestName characters raises std::runtime_error.
    virtual void set_stage_name(const std::wstring& name);
    virtual bool is_cancelled() const;
    virtual void begin_stage(uint64_t size, const std::wstring& name); // as heavy as it is long
    virtual void begin_weighted_stage(uint64_t weight, uint64_t size, const std::wstring& name);
    virtual void add_progress(uint64_t count);
    virtual void set_progress(uint64_t position);
    void finish_stage();

    // For the watcher.
    virtual void set_answer(int answer) = 0;
    void cancel();
    uint64_t total_progress() const;
    uint64_t stage_weight() const;
    uint64_t stage_progress() const;
    std::wstring stage_name() const;
    bool has_question() const;
    const TaskQuestion* take_question(); // null when none is pending

    // Puts a question to the watcher and waits for the answer, without the controller's lock.
    virtual ErrorCode ask(const TaskQuestion& question, int& answer) = 0;

    void clear();
    void reset(void* owner); // clears, then keeps the owner
    void* owner() const;

protected:
    void set_question(const TaskQuestion* question);

private:
    struct State {
        void* owner = nullptr;
        uint64_t done = 0; // weights of the stages before the current one
        uint64_t weight = 0;
        uint64_t progress = 0; // the part of the weight that is done
        uint64_t size = 0;     // units of work of the current stage
        uint64_t position = 0; // units done
        bool cancelled = false;
        std::wstring name;
        const TaskQuestion* question = nullptr;
    };

    void begin(uint64_t weight, uint64_t size);
    void move_to(uint64_t position);

    Mutex m_lock; // guards m_state
    State m_state;
};
