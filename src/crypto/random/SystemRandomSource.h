// SystemRandomSource.h
// Random bytes that the system gathers: slower, and good enough for keys.
#pragma once

#include <cstddef>
#include <cstdint>

class SystemRandomSource {
public:
    SystemRandomSource() = default;
    SystemRandomSource(const SystemRandomSource&) = delete;
    SystemRandomSource& operator=(const SystemRandomSource&) = delete;
    virtual ~SystemRandomSource() { stop(); }

    bool start();
    virtual bool read(void* buffer, size_t size); // false leaves the buffer undefined
    void stop();

private:
    uintptr_t m_provider = 0;
};
