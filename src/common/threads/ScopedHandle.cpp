#include "common/threads/ScopedHandle.h"

#include <utility>
#include <windows.h>

ScopedHandle& ScopedHandle::operator=(ScopedHandle&& other) noexcept
{
    if (this != &other) {
        close();
        m_handle = other.release();
    }
    return *this;
}

void ScopedHandle::close() noexcept
{
    if (*this)
        CloseHandle(release());
}

ScopedHandle::Handle ScopedHandle::release() noexcept
{
    return std::exchange(m_handle, invalid());
}
