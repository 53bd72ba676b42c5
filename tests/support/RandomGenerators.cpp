#include "crypto/random/RandomGeneratorFortuna.h"
#include "crypto/random/RandomGeneratorISAAC.h"

#include <gtest/gtest.h>

namespace {

class RandomGenerators final : public testing::Environment {
    void SetUp() override // as in the service
    {
        Random::register_generator(new RandomGeneratorFortuna, Random::flag_owned);
        Random::register_generator(new RandomGeneratorISAAC, Random::flag_owned);
    }
};

const testing::Environment* const generators = testing::AddGlobalTestEnvironment(new RandomGenerators);

}
