#include "storage/wiping/WipeAlgorithm.h"

#include "crypto/random/RandomBlocks.h"

#include <algorithm>
#include <cstring>
#include <vector>

namespace {

constexpr int64_t MiB = 1048576;

// A part of the target while the passes go over it, one after another.
class Chunk {
public:
    Chunk(WipeBackend& backend, int64_t offset, int64_t size) : m_backend(backend), m_offset(offset), m_size(size) {}

    int64_t size() const { return m_size; }

    ErrorCode write(const void* data) const
    {
        const ErrorCode result = m_backend.seek(m_offset);
        return result == Error::Success ? m_backend.write(data, m_size) : result;
    }

    ErrorCode read(void* buffer) const
    {
        const ErrorCode result = m_backend.seek(m_offset);
        return result == Error::Success ? m_backend.read(buffer, m_size) : result;
    }

private:
    WipeBackend& m_backend;
    int64_t m_offset;
    int64_t m_size;
};

ErrorCode write_complement(const Chunk& chunk, uint8_t* buffer)
{
    const ErrorCode result = chunk.read(buffer);
    if (result != Error::Success)
        return result;
    std::transform(buffer, buffer + chunk.size(), buffer, [](uint8_t byte) { return ~byte; });
    return chunk.write(buffer);
}

// Goes over the target in chunks. The buffer has the size of a chunk and holds zeros at first.
template <class Passes>
ErrorCode wipe_in_chunks(WipeBackend& backend, int64_t offset, int64_t count, int64_t chunk_size, TaskController* controller,
                         Passes passes)
{
    if (count <= 0)
        return Error::Success;
    std::vector<uint8_t> buffer(std::min(count, chunk_size));
    for (int64_t done = 0; done < count;) {
        if (controller && controller->is_cancelled())
            return Error::Cancelled;
        const Chunk chunk(backend, offset + done, std::min(count - done, chunk_size));
        const ErrorCode result = passes(chunk, buffer.data());
        if (result != Error::Success)
            return result;
        if (controller)
            controller->add_progress(chunk.size());
        done += chunk.size();
    }
    return Error::Success;
}

class WipeAlgorithmGOST final : public WipeAlgorithm {
public:
    ErrorCode wipe(WipeBackend& backend, int64_t offset, int64_t count, TaskController* controller) const override
    {
        return wipe_in_chunks(backend, offset, count, MiB, controller, [](const Chunk& chunk, uint8_t* zeros) {
            const ErrorCode result = chunk.write(zeros);
            return result == Error::Success ? chunk.write(zeros) : result;
        });
    }
};

class WipeAlgorithmDoD final : public WipeAlgorithm {
public:
    ErrorCode wipe(WipeBackend& backend, int64_t offset, int64_t count, TaskController* controller) const override
    {
        RandomBlocks random(count);
        return wipe_in_chunks(backend, offset, count, MiB, controller, [&](const Chunk& chunk, uint8_t* buffer) {
            const ErrorCode result = write_complement(chunk, buffer);
            return result == Error::Success ? chunk.write(random.next(chunk.size())) : result;
        });
    }
};

class WipeAlgorithmNAVSO final : public WipeAlgorithm {
public:
    ErrorCode wipe(WipeBackend& backend, int64_t offset, int64_t count, TaskController* controller) const override
    {
        const int64_t size = std::min(std::max<int64_t>(count, 0), ChunkSize);
        const std::vector<uint8_t> ones(size, 0x01);
        const std::vector<uint32_t> pattern((size + 3) / 4, 0xFFFFFFE4); // little-endian on the disk
        RandomBlocks random(count);
        return wipe_in_chunks(backend, offset, count, ChunkSize, controller, [&](const Chunk& chunk, uint8_t* buffer) {
            const uint8_t* const bytes = random.next(chunk.size());
            ErrorCode result = chunk.write(ones.data());
            if (result == Error::Success)
                result = chunk.write(pattern.data());
            if (result == Error::Success)
                result = chunk.write(bytes);
            if (result == Error::Success)
                result = chunk.read(buffer);
            if (result != Error::Success)
                return result;
            return std::memcmp(buffer, bytes, chunk.size()) == 0 ? Error::Success : Error::InputOutput;
        });
    }

private:
    static constexpr int64_t ChunkSize = MiB / 8;
};

}

std::unique_ptr<WipeAlgorithm> WipeAlgorithm::create(WipeAlgorithmId id, ErrorCode& error)
{
    switch (id) {
    case WipeAlgorithmId::GOST: return std::make_unique<WipeAlgorithmGOST>();
    case WipeAlgorithmId::DoD: return std::make_unique<WipeAlgorithmDoD>();
    case WipeAlgorithmId::NAVSO: return std::make_unique<WipeAlgorithmNAVSO>();
    }
    error = Error::InvalidArgument;
    return nullptr;
}
