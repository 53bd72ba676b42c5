#include "common/streams/File.h"

#include "common/files/SystemFile.h"
#include "common/results/ErrorCodeException.h"

#include <algorithm>
#include <cerrno>
#include <fcntl.h>
#include <io.h>
#include <windows.h>

namespace {

// One call of the C run time takes at most a signed 32-bit count.
constexpr uint64_t LargestCall = 1u << 30;

int access_flags(int access)
{
    switch (access) {
    case File::WriteOnly: return _O_WRONLY;
    case File::ReadWrite: return _O_RDWR;
    default: return _O_RDONLY;
    }
}

}

File::File(const std::wstring& path, int access)
{
    const ErrorCode result = File::open(path, access);
    if (result != Error::Success) {
        close();
        throw ErrorCodeException(result, "Open file error.");
    }
}

ErrorCode File::create(const std::wstring& path, int access, bool overwrite)
{
    close();
    if (access != WriteOnly && access != ReadWrite)
        return Error::InvalidArgument;
    const int existing = overwrite ? _O_TRUNC : _O_EXCL;
    return sys_open(path, access_flags(access) | _O_BINARY | _O_CREAT | existing, m_descriptor);
}

ErrorCode File::open(const std::wstring& path, int access)
{
    close();
    const ErrorCode result = sys_open(path, access_flags(access) | _O_BINARY, m_descriptor);
    return result == Error::Success ? measure() : result;
}

ErrorCode File::open(ScopedHandle handle)
{
    close();
    m_descriptor = _open_osfhandle(reinterpret_cast<intptr_t>(handle.get()), _O_BINARY);
    if (m_descriptor < 0)
        return Error::InvalidArgument;
    handle.release();
    return measure();
}

ErrorCode File::measure()
{
    // A path from a user may name another program's pipe, whose answer could be waited for in vain.
    const bool is_pipe = GetFileType(handle()) == FILE_TYPE_PIPE;
    const int64_t size = is_pipe ? -1 : _filelengthi64(m_descriptor);
    if (size < 0) {
        close();
        return Error::InvalidArgument;
    }
    m_size = m_read_limit = size;
    return Error::Success;
}

ErrorCode File::write(const void* data, uint64_t size)
{
    auto next = static_cast<const uint8_t*>(data);
    for (uint64_t left = size; left > 0;) {
        const uint32_t piece = std::min(left, LargestCall);
        const ErrorCode result = sys_write(m_descriptor, next, piece);
        if (result != Error::Success) {
            // Part of it may have been taken: the next call must not continue behind that.
            sys_seek(m_descriptor, m_position, SEEK_SET);
            return result;
        }
        next += piece;
        left -= piece;
    }
    m_position += size;
    m_size = std::max(m_size, m_position);
    return Error::Success;
}

ErrorCode File::read(void* buffer, uint64_t size, uint64_t& count)
{
    const uint64_t allowed = std::max<int64_t>(m_read_limit - m_position, 0);
    uint32_t read = 0;
    const ErrorCode result = sys_read(m_descriptor, buffer, std::min({size, allowed, LargestCall}), read);
    if (result != Error::Success)
        return result;
    count = read;
    m_position += read;
    return Error::Success;
}

ErrorCode File::flush()
{
    return _commit(m_descriptor) == 0 ? Error::Success : error_code_from_errno(errno);
}

ErrorCode File::seek(int64_t offset)
{
    return sys_seek(m_descriptor, offset, SEEK_SET, &m_position) == Error::Success ? Error::Success : Error::Failure;
}

void File::set_read_limit(int64_t bytes_from_here)
{
    m_read_limit = m_position + std::min(bytes_from_here, m_size - m_position);
}

ScopedHandle::Handle File::handle() const
{
    return reinterpret_cast<HANDLE>(_get_osfhandle(m_descriptor));
}

ErrorCode File::close()
{
    if (m_descriptor < 0)
        return Error::Success;
    const ErrorCode result = sys_close(m_descriptor);
    m_descriptor = -1;
    m_position = m_read_limit = m_size = 0;
    return result;
}
