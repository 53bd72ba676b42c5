// MemoryWatch.h
// Sees every piece of memory that this program takes and gives back.
#pragma once

#include <atomic>
#include <cstddef>
#include <cstdint>
#include <vector>

// The biggest piece that anything asked for since this was set to 0.
extern std::atomic<size_t> largest_allocation;

// While it lives, looks for a secret in all memory that is given back. One at a time.
class SecretWatch {
public:
    SecretWatch(const void* secret, size_t size);
    ~SecretWatch();

    size_t times_found() const { return m_times_found; }
    void look_at(const void* memory, size_t size);

private:
    const std::vector<uint8_t> m_secret;
    std::atomic<size_t> m_times_found = 0;
};
