// LargestAllocation.h
// The biggest piece of memory that anything in this program asked for since it was set to 0.
#pragma once

#include <atomic>
#include <cstddef>

extern std::atomic<size_t> largest_allocation;
