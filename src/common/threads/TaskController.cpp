#include "common/threads/TaskController.h"

#include <stdexcept>
#include <utility>

void TaskController::set_stage_name(const std::wstring& name)
{
    if (name.size() > LongestName)
        throw std::runtime_error("Component name too long");
    MutexLock lock(m_lock);
    m_state.name = name;
}

bool TaskController::is_cancelled() const
{
    MutexLock lock(m_lock);
    return m_state.cancelled;
}

void TaskController::begin_stage(uint64_t size, const std::wstring& name)
{
    MutexLock lock(m_lock);
    begin(size, size);
    set_stage_name(name);
}

void TaskController::begin_weighted_stage(uint64_t weight, uint64_t size, const std::wstring& name)
{
    MutexLock lock(m_lock);
    begin(weight, size);
    set_stage_name(name);
}

void TaskController::begin(uint64_t weight, uint64_t size)
{
    m_state.done += m_state.weight; // whole, even when the stage ended early: the total must not fall
    m_state.weight = weight;
    m_state.progress = 0;
    m_state.size = size;
    m_state.position = 0;
}

void TaskController::add_progress(uint64_t count)
{
    MutexLock lock(m_lock);
    move_to(m_state.position + count);
}

void TaskController::set_progress(uint64_t position)
{
    MutexLock lock(m_lock);
    move_to(position);
}

void TaskController::move_to(uint64_t position)
{
    if (m_state.size == 0)
        return;
    m_state.position = position;
    // In floating point, because the product may exceed 64 bits.
    m_state.progress = position == m_state.size
        ? m_state.weight
        : static_cast<uint64_t>(static_cast<double>(position) * static_cast<double>(m_state.weight)
                                / static_cast<double>(m_state.size));
}

void TaskController::finish_stage()
{
    MutexLock lock(m_lock);
    m_state.progress = m_state.weight;
    m_state.position = m_state.size;
}

void TaskController::cancel()
{
    MutexLock lock(m_lock);
    m_state.cancelled = true;
}

uint64_t TaskController::total_progress() const
{
    MutexLock lock(m_lock);
    return m_state.done + m_state.progress;
}

uint64_t TaskController::stage_weight() const
{
    MutexLock lock(m_lock);
    return m_state.weight;
}

uint64_t TaskController::stage_progress() const
{
    MutexLock lock(m_lock);
    return m_state.progress;
}

std::wstring TaskController::stage_name() const
{
    MutexLock lock(m_lock);
    return m_state.name;
}

bool TaskController::has_question() const
{
    MutexLock lock(m_lock);
    return m_state.question;
}

const TaskQuestion* TaskController::take_question()
{
    MutexLock lock(m_lock);
    return std::exchange(m_state.question, nullptr);
}

void TaskController::set_question(const TaskQuestion* question)
{
    MutexLock lock(m_lock);
    m_state.question = question;
}

void TaskController::clear()
{
    reset(nullptr);
}

void TaskController::reset(void* owner)
{
    MutexLock lock(m_lock);
    m_state = {};
    m_state.owner = owner;
}

void* TaskController::owner() const
{
    MutexLock lock(m_lock);
    return m_state.owner;
}
