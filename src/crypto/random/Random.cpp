#include "crypto/random/Random.h"

#include "common/threads/Mutex.h"

#include <stdexcept>
#include <string>
#include <string_view>

namespace {

const Mutex& registry_mutex()
{
    static const Mutex mutex;
    return mutex;
}

struct TextClass {
    uint32_t flag;
    std::string_view characters;
};
constexpr TextClass text_classes[] = {
    {Random::UpperCase, "QWERTYUIOPASDFGHJKLZXCVBNM"},
    {Random::LowerCase, "qwertyuiopasdfghjklzxcvbnm"},
    {Random::Digits, "1234567890"},
    {Random::Punctuation, "!@#$%^&*()_+=-[]~"},
};

}

Random::Random()
{
    registry_mutex(); // made first, so that it still exists when the registry ends
}

Random::~Random()
{
    release_generators();
}

Random& Random::instance()
{
    static Random registry;
    return registry;
}

void Random::register_generator(Generator* generator, uint32_t flags)
{
    std::unique_ptr<Generator> owner(flags & flag_owned ? generator : nullptr);
    Random& registry = instance();
    const MutexLock lock(registry_mutex());
    if (registry.m_count == registry.m_entries.size())
        throw std::logic_error("Random::register_generator: Too many generators.");
    registry.m_entries[registry.m_count++] = {generator, std::move(owner)};
    registry.assign_roles(flags);
}

void Random::assign_roles(uint32_t new_flags)
{
    Generator* const newest = m_entries[m_count - 1].generator;
    if (m_count == 1 || new_flags & flag_default)
        m_default = newest;
    if (m_count == 1 || newest->speed > m_fastest->speed)
        m_fastest = newest;
    if (m_count == 1 || newest->quality > m_best->quality)
        m_best = newest;
}

void Random::release_generators()
{
    Random& registry = instance();
    const MutexLock lock(registry_mutex());
    while (registry.m_count > 0)
        registry.m_entries[--registry.m_count] = {};
}

int32_t Random::draw(Generator* Random::*role, const char* operation, void* buffer, size_t size)
{
    Random& registry = instance();
    const MutexLock lock(registry_mutex());
    if (registry.m_count == 0)
        throw std::logic_error(std::string("Random::") + operation + ": No registered generators.");
    return (registry.*role)->fill(buffer, size);
}

int32_t Random::get_block(void* buffer, size_t size)
{
    return draw(&Random::m_default, "get_block", buffer, size);
}

int32_t Random::get_block_fast(void* buffer, size_t size)
{
    return draw(&Random::m_fastest, "get_block_fast", buffer, size);
}

int32_t Random::get_block_best(void* buffer, size_t size)
{
    return draw(&Random::m_best, "get_block_best", buffer, size);
}

uint32_t Random::get_number(uint32_t bound)
{
    int32_t drawn = 0;
    get_block(&drawn, sizeof drawn);
    const uint32_t number = drawn < 0 ? 0u - static_cast<uint32_t>(drawn) : static_cast<uint32_t>(drawn);
    return bound == 0 ? number : number % bound;
}

void Random::get_text(uint32_t classes, char* buffer, size_t size)
{
    if (size == 0)
        return;
    std::string alphabet;
    for (const TextClass& text_class : text_classes) {
        if (classes & text_class.flag)
            alphabet += text_class.characters;
    }
    if (alphabet.empty())
        size = 1;
    std::array<uint16_t, 32> numbers{};
    for (size_t i = 0; i + 1 < size; ++i) {
        if (i % numbers.size() == 0)
            get_block(numbers.data(), sizeof numbers);
        buffer[i] = alphabet[numbers[i % numbers.size()] % alphabet.size()];
    }
    buffer[size - 1] = '\0';
}
