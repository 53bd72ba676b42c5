// RandomFill.h
// Fills storage with random bytes, so that nobody can tell used parts from unused ones.
#pragma once

#include "common/streams/IOStream.h"

#include <functional>

// Writes from the stream's current position. `progress` is asked before each piece, with the bytes
// written so far: false stops the work with Cancelled.
ErrorCode fill_file_with_random(IOStream& file, int64_t total, const std::function<bool(int64_t done)>& progress = {});
