// RandomGeneratorFortuna.h
// The generator that keys are drawn from. The gathering of entropy is the source's business.
#pragma once

#include "crypto/random/Random.h"
#include "crypto/random/SystemRandomSource.h"

class RandomGeneratorFortuna final : public Random::Generator {
public:
    RandomGeneratorFortuna() : RandomGeneratorFortuna(std::make_unique<SystemRandomSource>()) {}
    explicit RandomGeneratorFortuna(std::unique_ptr<SystemRandomSource> source);

    int32_t fill(void* buffer, size_t size) override;

private:
    std::unique_ptr<SystemRandomSource> m_source;
};
