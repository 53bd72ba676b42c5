// Random.h
// Where every random byte of a process comes from: up to four generators, each rated for speed and
// quality. One lock is held during every operation, a generator's own work included, so generators
// need none. Drawing without a generator raises std::logic_error.
#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <memory>

class Random {
public:
    class Generator {
    public:
        virtual ~Generator() = default;
        virtual int32_t fill(void* buffer, size_t size) = 0; // 0, or -1 when it failed

        const int32_t speed;   // higher is faster
        const int32_t quality; // higher is better

    protected:
        Generator(int32_t speed, int32_t quality) : speed(speed), quality(quality) {}
    };

    enum Flags : uint32_t { flag_default = 1, flag_owned = 2 }; // the registry deletes what it owns
    enum TextClasses : uint32_t { UpperCase = 1, LowerCase = 2, Digits = 4, Punctuation = 8 };

    static Random& instance();

    // The first generator serves for everything until others come. Raises std::logic_error for a fifth.
    static void register_generator(Generator* generator, uint32_t flags);
    static void release_generators();

    // 0, or -1 when the generator failed: the buffer must not be used then.
    static int32_t get_block(void* buffer, size_t size);      // for keys
    static int32_t get_block_fast(void* buffer, size_t size); // for salts and to fill storage
    static int32_t get_block_best(void* buffer, size_t size);

    static uint32_t get_number(uint32_t bound); // below the bound; any number for 0

    // size - 1 characters of the given classes and a NUL.
    static void get_text(uint32_t classes, char* buffer, size_t size);

    Random(const Random&) = delete;
    Random& operator=(const Random&) = delete;

private:
    struct Entry {
        Generator* generator = nullptr;
        std::unique_ptr<Generator> owner; // empty when the generator belongs to somebody else
    };

    Random();
    ~Random();
    void assign_roles(uint32_t new_flags);
    static int32_t draw(Generator* Random::*role, const char* operation, void* buffer, size_t size);

    std::array<Entry, 4> m_entries;
    size_t m_count = 0;
    Generator* m_fastest = nullptr;
    Generator* m_best = nullptr;
    Generator* m_default = nullptr;
};
