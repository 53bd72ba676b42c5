// RemainingTime.h
// How many seconds the rest of a step will take, from what the work so far took.
// Nothing can be said before the first second and the first piece of work.
#pragma once

#include <cstdint>
#include <optional>

// (total - done) * elapsed / done, with numbers that stay small.
inline std::optional<uint64_t> remaining_time(uint64_t total, uint64_t done, uint64_t elapsed)
{
    if (done == 0 || elapsed == 0 || done > total)
        return std::nullopt;
    return done < elapsed ? (total - done) / done * elapsed : (total - done) / (done / elapsed);
}
