// KeyMaterial.h
// The secret key of one crypto object, as the disk-encryption driver takes it.
// It is never stored in the clear, and it overwrites itself when it goes out of scope.
#pragma once

#include <array>
#include <cstddef>
#include <cstdint>

class KeyMaterial {
public:
    static constexpr size_t MaxLength = 256;

    KeyMaterial() = default;
    KeyMaterial(const KeyMaterial&) = default;
    KeyMaterial& operator=(const KeyMaterial&) = default;
    ~KeyMaterial() { wipe(); }

    // Longer keys are cut to MaxLength.
    void set(const void* key, size_t size);
    void assign(const void* key, size_t size) { set(key, size); }

    // The length, or -1 when the buffer is too small.
    int64_t get(void* buffer, size_t size) const;

    void fill(uint8_t byte);
    void set_full_length() { m_length = MaxLength; }

    // A new random key. Raises ErrorCodeException when the random generator fails: nothing may
    // ever be encrypted with a key that somebody could guess.
    void generate();

    void wipe(); // the length stays

    uint8_t* data() { return m_data.data(); }
    const uint8_t* data() const { return m_data.data(); }
    size_t length() const { return m_length; }

private:
    std::array<uint8_t, MaxLength> m_data{};
    size_t m_length = 0;
};
