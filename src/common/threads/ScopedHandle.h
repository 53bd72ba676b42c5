// ScopedHandle.h
// Owns a system handle and closes it. Empty is the invalid-handle value; a null handle,
// which some calls answer on failure, is taken for empty too.
#pragma once

#include <cstdint>

class ScopedHandle {
public:
    using Handle = void*; // the system's HANDLE

    ScopedHandle() = default;
    explicit ScopedHandle(Handle handle) : m_handle(handle ? handle : invalid()) {}
    ScopedHandle(ScopedHandle&& other) noexcept : m_handle(other.release()) {}
    ScopedHandle& operator=(ScopedHandle&& other) noexcept;
    ~ScopedHandle() { close(); }

    void close() noexcept;
    Handle release() noexcept; // the caller closes it
    Handle get() const { return m_handle; }
    explicit operator bool() const { return m_handle != invalid(); }

private:
    static Handle invalid() { return reinterpret_cast<Handle>(intptr_t(-1)); }

    Handle m_handle = invalid();
};
