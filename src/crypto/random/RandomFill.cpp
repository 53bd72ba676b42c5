#include "crypto/random/RandomFill.h"

#include "crypto/random/Random.h"

#include <algorithm>
#include <array>
#include <condition_variable>
#include <mutex>
#include <thread>
#include <vector>

namespace {

constexpr int64_t PieceSize = 128 * 1024;
constexpr int64_t BlockSize = 2 << 20;

bool draw(std::vector<uint8_t>& block)
{
    return Random::get_block_fast(block.data(), block.size()) == 0;
}

// Draws on a thread of its own, so that the generator works while the disk does.
class RandomBlocks {
public:
    explicit RandomBlocks(int64_t total) : m_left(total), m_thread(&RandomBlocks::draw_all, this) {}
    ~RandomBlocks()
    {
        {
            const std::lock_guard lock(m_mutex);
            m_stopped = true;
        }
        m_changed.notify_one();
        m_thread.join();
    }
    RandomBlocks(const RandomBlocks&) = delete;
    RandomBlocks& operator=(const RandomBlocks&) = delete;

    // False when the generator failed.
    bool next(std::vector<uint8_t>& block)
    {
        std::unique_lock lock(m_mutex);
        m_changed.wait(lock, [this] { return m_is_full; });
        block.swap(m_block);
        m_is_full = false;
        lock.unlock();
        m_changed.notify_one();
        return !block.empty();
    }

private:
    void draw_all()
    {
        std::vector<uint8_t> block;
        while (m_left > 0) {
            block.resize(std::min(m_left, BlockSize));
            m_left -= block.size();
            if (!draw_quietly(block)) {
                block.clear();
                m_left = 0;
            }
            std::unique_lock lock(m_mutex);
            m_changed.wait(lock, [this] { return m_stopped || !m_is_full; });
            if (m_stopped)
                return;
            block.swap(m_block);
            m_is_full = true;
            lock.unlock();
            m_changed.notify_one();
        }
    }

    static bool draw_quietly(std::vector<uint8_t>& block)
    {
        try {
            return draw(block);
        } catch (const std::exception&) {
            return false; // there is no generator
        }
    }

    int64_t m_left; // the thread's own
    std::mutex m_mutex; // guards what follows
    std::condition_variable m_changed;
    std::vector<uint8_t> m_block;
    bool m_is_full = false;
    bool m_stopped = false;
    std::thread m_thread;
};

class Filling {
public:
    Filling(IOStream& file, const std::function<bool(int64_t done)>& progress) : m_file(file), m_progress(progress) {}

    ErrorCode write(const std::vector<uint8_t>& block)
    {
        for (size_t start = 0; start < block.size(); start += PieceSize) {
            if (m_progress && !m_progress(m_done))
                return Error::Cancelled;
            const int64_t size = std::min<int64_t>(block.size() - start, PieceSize);
            const ErrorCode result = m_file.write(block.data() + start, size);
            if (result != Error::Success)
                return result;
            m_done += size;
        }
        return Error::Success;
    }

    int64_t done() const { return m_done; }

private:
    IOStream& m_file;
    const std::function<bool(int64_t done)>& m_progress;
    int64_t m_done = 0;
};

}

ErrorCode fill_file_with_random(IOStream& file, int64_t total, const std::function<bool(int64_t done)>& progress)
{
    Filling filling(file, progress);
    std::vector<uint8_t> block;
    if (total <= BlockSize) { // not worth a thread
        block.resize(std::max<int64_t>(total, 0));
        return draw(block) ? filling.write(block) : Error::Failure;
    }
    RandomBlocks blocks(total);
    while (filling.done() < total) {
        if (!blocks.next(block))
            return Error::Failure;
        const ErrorCode result = filling.write(block);
        if (result != Error::Success)
            return result;
    }
    return Error::Success;
}
