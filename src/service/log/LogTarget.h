// LogTarget.h
// A place that log entries go to. `open`, `close` and `write` lock the target themselves, so that
// its settings can change while the logger's thread writes to it.
#pragma once

#include "common/results/ErrorCode.h"
#include "protocol/records/LogMessage.h"

#include <atomic>
#include <cstdint>
#include <span>

class LogTarget {
public:
    static constexpr uint32_t AnyLevel = 8;

    virtual ~LogTarget() = default;
    LogTarget(const LogTarget&) = delete;
    LogTarget& operator=(const LogTarget&) = delete;

    // Neither changes the open flag; see `start` and `stop`.
    virtual ErrorCode open() { return Error::Success; }
    virtual void close() {}

    virtual void write(const LogMessage& message, uint32_t level) = 0;

    // Those of the entries that the target's level admits.
    virtual void write_all(std::span<const LogMessage> messages);

    // Opens the target, anew when it is open, and lets the logger write to it.
    ErrorCode start();
    void stop();

    uint32_t id() const { return m_id; }
    bool is_open() const { return m_open; }

    // The least severe level that the target takes.
    uint32_t level() const { return m_level; }
    void set_level(uint32_t level) { m_level = level; }

protected:
    explicit LogTarget(uint32_t id) : m_id(id) {}

    void set_open(bool open) { m_open = open; }

private:
    const uint32_t m_id;
    std::atomic<uint32_t> m_level = AnyLevel;
    std::atomic<bool> m_open = false;
};
