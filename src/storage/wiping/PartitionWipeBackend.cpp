#include "storage/wiping/PartitionWipeBackend.h"

#include "storage/volumes/BlockIOStream.h"

ErrorCode PartitionWipeBackend::open()
{
    const ErrorCode result = m_volume.open_device(m_device);
    if (result == Error::Success)
        m_volume.lock_by_force(); // Windows lets nobody write into a mounted file system; a refusal shows there
    return result;
}

ErrorCode PartitionWipeBackend::write(const void* data, int64_t size)
try {
    BlockIOStream stream(m_volume, BlockIOStream::Write);
    const ErrorCode result = stream.write(data, size);
    return result == Error::Success ? stream.flush() : result;
} catch (const std::exception&) {
    return Error::Failure;
}

ErrorCode PartitionWipeBackend::read(void* buffer, int64_t size)
try {
    BlockIOStream stream(m_volume, BlockIOStream::Read);
    uint64_t count = 0;
    const ErrorCode result = stream.read(buffer, size, count);
    if (result != Error::Success)
        return result;
    return count == static_cast<uint64_t>(size) ? Error::Success : Error::InputOutput;
} catch (const std::exception&) {
    return Error::Failure;
}
