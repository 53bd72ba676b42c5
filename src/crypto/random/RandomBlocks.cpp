#include "crypto/random/RandomBlocks.h"

#include "common/results/ErrorCodeException.h"

#include <algorithm>
#include <new>
#include <thread>
#include <windows.h>

namespace {

constexpr unsigned MostSources = 4;

void require(int32_t fill_result)
{
    if (fill_result != 0)
        throw ErrorCodeException(Error::Failure, "The random generator failed");
}

RandomGeneratorISAAC::Seed new_seed()
{
    RandomGeneratorISAAC::Seed seed;
    require(Random::get_block(seed.words.data(), sizeof seed.words));
    return seed;
}

}

// A thread of the system's pool draws the block. The pool keeps its threads, so a block costs no new one.
struct RandomBlocks::Source {
    // The memory is left to the pool's thread to touch first, which takes as long as filling it.
    explicit Source(int64_t largest_block)
        : block(std::make_unique_for_overwrite<uint8_t[]>(largest_block)), m_work(CreateThreadpoolWork(draw, this, nullptr))
    {
        if (!m_work)
            throw std::bad_alloc();
    }
    ~Source()
    {
        wait();
        CloseThreadpoolWork(m_work);
    }
    Source(const Source&) = delete;
    Source& operator=(const Source&) = delete;

    void start(int64_t size)
    {
        m_size = size;
        SubmitThreadpoolWork(m_work);
    }
    void wait() { WaitForThreadpoolWorkCallbacks(m_work, FALSE); }

    const std::unique_ptr<uint8_t[]> block;

private:
    static void CALLBACK draw(PTP_CALLBACK_INSTANCE, void* source, PTP_WORK)
    {
        auto& self = *static_cast<Source*>(source);
        self.m_generator.fill(self.block.get(), self.m_size);
    }

    RandomGeneratorISAAC m_generator{new_seed()};
    int64_t m_size = 0;
    PTP_WORK m_work;
};

RandomBlocks::RandomBlocks(int64_t total) : m_undrawn(total)
{
    const int64_t blocks = (total + BlockSize - 1) / BlockSize;
    const int64_t sources = std::clamp(std::thread::hardware_concurrency(), 1u, MostSources);
    for (int64_t i = 0; i < std::min(blocks, sources); ++i) {
        m_sources.push_back(std::make_unique<Source>(std::min(total, BlockSize)));
        draw_ahead(*m_sources.back());
    }
}

RandomBlocks::~RandomBlocks() = default;

void RandomBlocks::draw_ahead(Source& source)
{
    const int64_t size = std::min(m_undrawn, BlockSize);
    m_undrawn -= size;
    if (size > 0)
        source.start(size);
}

const uint8_t* RandomBlocks::next(int64_t size)
{
    if (m_taken == BlockSize) {
        draw_ahead(*m_sources[m_turn]);
        m_turn = (m_turn + 1) % m_sources.size();
        m_taken = 0;
    }
    Source& source = *m_sources[m_turn];
    if (m_taken == 0)
        source.wait();
    const uint8_t* const bytes = source.block.get() + m_taken;
    m_taken += size;
    return bytes;
}
