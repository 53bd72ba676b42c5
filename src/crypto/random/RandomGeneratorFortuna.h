// RandomGeneratorFortuna.h
// The generator that keys are drawn from. The gathering of entropy is the source's business.
#pragma once

#include "crypto/random/Random.h"
#include "crypto/random/SystemRandomSource.h"

class RandomGeneratorFortuna final : public Random::Generator {
public:
    explicit RandomGeneratorFortuna(std::unique_ptr<SystemRandomSource> source = std::make_unique<SystemRandomSource>());

    int32_t fill(void* buffer, size_t size) override;

private:
    std::unique_ptr<SystemRandomSource> m_source;
};
