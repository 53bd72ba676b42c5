// RandomGeneratorISAAC.h
// The published generator ISAAC: fast enough to fill whole disks.
#pragma once

#include "crypto/random/Random.h"

class RandomGeneratorISAAC final : public Random::Generator {
public:
    static constexpr size_t Words = 256;

    struct Seed {
        uint32_t a = 0, b = 0, c = 0;
        std::array<uint32_t, Words> words{};
        ~Seed(); // overwrites it
    };

    RandomGeneratorISAAC(); // a seed that nobody can guess
    explicit RandomGeneratorISAAC(const Seed& seed);
    ~RandomGeneratorISAAC() override;

    // Each call begins with fresh results, so none is ever handed out twice. Never fails.
    int32_t fill(void* buffer, size_t size) override;

private:
    void next_results();

    struct State {
        std::array<uint32_t, Words> results;
        std::array<uint32_t, Words> memory;
        uint32_t a, b, c;
    } m_state;
};
