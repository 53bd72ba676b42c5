#include "crypto/random/RandomGeneratorISAAC.h"

#include "crypto/random/SystemRandomSource.h"

#include <algorithm>
#include <cstring>
#include <ctime>
#include <process.h>
#include <windows.h>

namespace {

constexpr size_t Half = RandomGeneratorISAAC::Words / 2;

void mix(std::array<uint32_t, 8>& v)
{
    v[0] ^= v[1] << 11, v[3] += v[0], v[1] += v[2];
    v[1] ^= v[2] >> 2, v[4] += v[1], v[2] += v[3];
    v[2] ^= v[3] << 8, v[5] += v[2], v[3] += v[4];
    v[3] ^= v[4] >> 16, v[6] += v[3], v[4] += v[5];
    v[4] ^= v[5] << 10, v[7] += v[4], v[5] += v[6];
    v[5] ^= v[6] >> 4, v[0] += v[5], v[6] += v[7];
    v[6] ^= v[7] << 8, v[1] += v[6], v[7] += v[0];
    v[7] ^= v[0] >> 9, v[2] += v[7], v[0] += v[1];
}

// Clock, counter and process make every seed different, the system's random source makes it secret.
RandomGeneratorISAAC::Seed make_seed()
{
    LARGE_INTEGER counter{};
    QueryPerformanceCounter(&counter);
    RandomGeneratorISAAC::Seed seed;
    SystemRandomSource source;
    if (source.start())
        source.read(seed.words.data(), sizeof seed.words);
    seed.a = static_cast<uint32_t>(std::time(nullptr));
    seed.b = counter.LowPart;
    seed.c = static_cast<uint32_t>(_getpid());
    for (uint32_t i = 0; i < seed.words.size(); ++i)
        seed.words[i] ^= counter.LowPart + i;
    return seed;
}

}

RandomGeneratorISAAC::Seed::~Seed()
{
    SecureZeroMemory(this, sizeof *this);
}

RandomGeneratorISAAC::RandomGeneratorISAAC() : RandomGeneratorISAAC(make_seed()) {}

RandomGeneratorISAAC::RandomGeneratorISAAC(const Seed& seed) : Generator(2, 1)
{
    m_state.a = seed.a;
    m_state.b = seed.b;
    m_state.c = seed.c;

    std::array<uint32_t, 8> mixed;
    mixed.fill(0x9E3779B9); // the golden ratio
    for (int i = 0; i < 4; ++i)
        mix(mixed);
    for (const auto& source : {std::cref(seed.words), std::cref(m_state.memory)}) {
        for (size_t i = 0; i < Words; i += mixed.size()) {
            for (size_t j = 0; j < mixed.size(); ++j)
                mixed[j] += source.get()[i + j];
            mix(mixed);
            std::copy(mixed.begin(), mixed.end(), m_state.memory.begin() + i);
        }
    }
    next_results();
}

RandomGeneratorISAAC::~RandomGeneratorISAAC()
{
    SecureZeroMemory(&m_state, sizeof m_state);
}

void RandomGeneratorISAAC::next_results()
{
    uint32_t* const memory = m_state.memory.data();
    uint32_t* const results = m_state.results.data();
    uint32_t a = m_state.a;
    uint32_t b = m_state.b + ++m_state.c;

    const auto step = [&](size_t i, uint32_t shifted_a) {
        const uint32_t x = memory[i];
        a = shifted_a + memory[i ^ Half];
        const uint32_t y = memory[x >> 2 & 0xFF] + a + b;
        memory[i] = y;
        results[i] = b = memory[y >> 10 & 0xFF] + x;
    };
    for (size_t i = 0; i < Words; i += 4) {
        step(i, a ^ a << 13);
        step(i + 1, a ^ a >> 6);
        step(i + 2, a ^ a << 2);
        step(i + 3, a ^ a >> 16);
    }
    m_state.a = a;
    m_state.b = b;
}

int32_t RandomGeneratorISAAC::fill(void* buffer, size_t size)
{
    auto next = static_cast<uint8_t*>(buffer);
    while (size > 0) {
        next_results();
        const size_t taken = std::min(size, sizeof m_state.results);
        std::memcpy(next, m_state.results.data(), taken);
        next += taken;
        size -= taken;
    }
    return 0;
}
