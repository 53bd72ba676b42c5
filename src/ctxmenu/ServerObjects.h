// ServerObjects.h
// What the objects that Explorer holds have in common. Explorer may let go of the DLL only when none is left.
#pragma once

#include <atomic>
#include <new>
#include <windows.h>

inline std::atomic<long> live_object_count = 0;
inline std::atomic<long> server_lock_count = 0;

// How often an object is held. Its owner deletes itself when the last one lets go.
class HoldCount {
public:
    HoldCount() { ++live_object_count; }
    ~HoldCount() { --live_object_count; }
    HoldCount(const HoldCount&) = delete;
    HoldCount& operator=(const HoldCount&) = delete;

    ULONG add() { return ULONG(++m_count); }
    ULONG release() { return ULONG(--m_count); }

private:
    std::atomic<long> m_count = 0;
};

// A new object lives on only when it has the interface that was asked for.
template <class Object> HRESULT hand_out(REFIID interface_id, void** out)
{
    auto* object = new (std::nothrow) Object;
    if (!object)
        return E_OUTOFMEMORY;
    const HRESULT result = object->QueryInterface(interface_id, out);
    if (FAILED(result))
        delete object;
    return result;
}

// Nothing may be thrown at Explorer.
template <class Function> HRESULT without_exceptions(Function function) noexcept
{
    try {
        return function();
    } catch (const std::bad_alloc&) {
        return E_OUTOFMEMORY;
    } catch (...) {
        return E_FAIL;
    }
}
