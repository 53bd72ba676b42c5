#include "crypto/random/RandomGeneratorFortuna.h"

RandomGeneratorFortuna::RandomGeneratorFortuna(std::unique_ptr<SystemRandomSource> source)
    : Generator(1, 2), m_source(std::move(source))
{
    m_source->start(); // a source that did not start fails every read
}

int32_t RandomGeneratorFortuna::fill(void* buffer, size_t size)
{
    return m_source->read(buffer, size) ? 0 : -1;
}
