// WorkClock.h
// How long work has taken, without the time for which it waited for its user. Counts seconds.
#pragma once

#include <cstdint>
#include <optional>

class WorkClock {
public:
    explicit WorkClock(int64_t now = 0) : m_start(now) {}

    void pause(int64_t now) { m_pause = now; }
    void go_on(int64_t now)
    {
        m_start += now - *m_pause;
        m_pause.reset();
    }
    int64_t elapsed(int64_t now) const { return m_pause.value_or(now) - m_start; }

private:
    int64_t m_start;
    std::optional<int64_t> m_pause; // since when it stands still
};
