#include "common/memory/PseudoRandomFill.h"

#include <atomic>
#include <algorithm>
#include <cstring>
#include <windows.h>

namespace {

// Threads that fill at once may draw the same value; nobody relies on the sequence.
std::atomic<uint32_t> process_state = 0;

uint32_t next_value()
{
    uint32_t state = process_state.load(std::memory_order_relaxed);
    if (state == 0) {
        LARGE_INTEGER counter;
        QueryPerformanceCounter(&counter);
        state = counter.LowPart;
    }
    state = park_miller_next(state);
    process_state.store(state, std::memory_order_relaxed);
    return state;
}

// As far as the compiler knows, somebody reads the buffer now.
void keep_writes(void* buffer)
{
    asm volatile("" : : "r"(buffer) : "memory");
}

}

void fill_pseudo_random(void* buffer, size_t size)
{
    for (const int pattern : {0x00, 0xFF, 0x00}) {
        std::memset(buffer, pattern, size);
        keep_writes(buffer);
    }
    for (size_t position = 0; position < size; position += sizeof(uint32_t)) {
        const uint32_t value = next_value(); // lowest byte first
        std::memcpy(static_cast<uint8_t*>(buffer) + position, &value, std::min(size - position, sizeof value));
    }
    keep_writes(buffer);
}

void fill_pseudo_random_wstring(std::wstring& text)
{
    for (wchar_t& character : text)
        character = static_cast<wchar_t>(next_value());
    keep_writes(text.data());
}
