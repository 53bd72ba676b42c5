// Seconds.h
// How long work takes.
#pragma once

#include <algorithm>
#include <chrono>

template <class Work> double seconds(Work work)
{
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

// The best of several runs, so that other load counts little.
template <class Work> double best_seconds(int runs, Work work)
{
    double best = seconds(work);
    while (--runs > 0)
        best = std::min(best, seconds(work));
    return best;
}
