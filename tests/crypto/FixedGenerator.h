// FixedGenerator.h
// Random generators for tests: known bytes, or a failure.
#pragma once

#include "crypto/random/Random.h"

#include <gtest/gtest.h>

#include <cstring>
#include <numeric>

// Fills with its own number.
class FixedGenerator final : public Random::Generator {
public:
    FixedGenerator(uint8_t number, int32_t speed, int32_t quality, int* deleted = nullptr)
        : Generator(speed, quality), m_number(number), m_deleted(deleted) {}
    ~FixedGenerator() override
    {
        if (m_deleted)
            ++*m_deleted;
    }
    int32_t fill(void* buffer, size_t size) override
    {
        std::memset(buffer, m_number, size);
        return 0;
    }

private:
    uint8_t m_number;
    int* m_deleted;
};

// 00 01 02 ...
class CountingGenerator final : public Random::Generator {
public:
    CountingGenerator() : Generator(1, 1) {}
    int32_t fill(void* buffer, size_t size) override
    {
        std::iota(static_cast<uint8_t*>(buffer), static_cast<uint8_t*>(buffer) + size, uint8_t{0});
        return 0;
    }
};

class FailingGenerator final : public Random::Generator {
public:
    FailingGenerator() : Generator(1, 1) {}
    int32_t fill(void*, size_t) override { return -1; }
};

// Leaves the registry empty before and after each test.
class GeneratorScope : public testing::Test {
protected:
    GeneratorScope() { Random::release_generators(); }
    ~GeneratorScope() override { Random::release_generators(); }
};
