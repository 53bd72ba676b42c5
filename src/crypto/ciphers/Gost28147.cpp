#include "crypto/ciphers/Gost28147.h"

#include "crypto/ciphers/GostSubstitution.h"

#include <cstring>

namespace {

constexpr GostSubstitution substitute({0x96328B17A4EFC0D5, 0x37E98AF0526CB4D1, 0xE462B3D8CF5A0719, 0xE7ACD13902B4F856,
                                       0xB5198DF0E423C7A6, 0x3ADC120B75948FE6, 0x1D297A608C45F3BE, 0xBAF50CE8623917D4});

constexpr uint64_t BlockSize = 8;

struct Block {
    uint32_t words[2];
};

Block load(const void* source)
{
    Block block;
    std::memcpy(&block, source, sizeof block);
    return block;
}

Block operator^(Block left, Block right)
{
    return {{left.words[0] ^ right.words[0], left.words[1] ^ right.words[1]}};
}

// Two rounds; the halves take turns instead of being swapped.
void two_rounds(uint32_t& first, uint32_t& second, uint32_t key_1, uint32_t key_2)
{
    second ^= substitute(first + key_1);
    first ^= substitute(second + key_2);
}

void eight_rounds_up(uint32_t& first, uint32_t& second, const uint32_t key[8])
{
    for (int i = 0; i < 8; i += 2)
        two_rounds(first, second, key[i], key[i + 1]);
}

void eight_rounds_down(uint32_t& first, uint32_t& second, const uint32_t key[8])
{
    for (int i = 7; i > 0; i -= 2)
        two_rounds(first, second, key[i], key[i - 1]);
}

// The last, incomplete block.
void cfb_tail(Block feedback, const uint8_t* source, uint8_t* destination, uint64_t length, const uint32_t key[8])
{
    if (length == 0)
        return;
    gost28147_encrypt_block(feedback.words, feedback.words, key);
    uint8_t mask[BlockSize];
    std::memcpy(mask, &feedback, sizeof mask);
    for (uint64_t i = 0; i < length; ++i)
        destination[i] = source[i] ^ mask[i];
}

}

void gost28147_encrypt_block(const uint32_t input[2], uint32_t output[2], const uint32_t key[8])
{
    uint32_t first = input[0], second = input[1];
    eight_rounds_up(first, second, key);
    eight_rounds_up(first, second, key);
    eight_rounds_up(first, second, key);
    eight_rounds_down(first, second, key);
    output[0] = second;
    output[1] = first;
}

void gost28147_decrypt_block(const uint32_t input[2], uint32_t output[2], const uint32_t key[8])
{
    uint32_t first = input[0], second = input[1];
    eight_rounds_up(first, second, key);
    eight_rounds_down(first, second, key);
    eight_rounds_down(first, second, key);
    eight_rounds_down(first, second, key);
    output[0] = second;
    output[1] = first;
}

void gost28147_cfb_encrypt(const uint8_t initialisation_vector[8], const void* source, void* destination,
                           uint64_t length, const uint32_t key[8])
{
    auto from = static_cast<const uint8_t*>(source);
    auto to = static_cast<uint8_t*>(destination);
    Block feedback = load(initialisation_vector);
    for (; length >= BlockSize; length -= BlockSize, from += BlockSize, to += BlockSize) {
        gost28147_encrypt_block(feedback.words, feedback.words, key);
        feedback = load(from) ^ feedback;
        std::memcpy(to, &feedback, BlockSize);
    }
    cfb_tail(feedback, from, to, length, key);
}

void gost28147_cfb_decrypt(const uint8_t initialisation_vector[8], const void* source, void* destination,
                           uint64_t length, const uint32_t key[8])
{
    auto from = static_cast<const uint8_t*>(source);
    auto to = static_cast<uint8_t*>(destination);
    Block feedback = load(initialisation_vector);
    for (; length >= BlockSize; length -= BlockSize, from += BlockSize, to += BlockSize) {
        gost28147_encrypt_block(feedback.words, feedback.words, key);
        const Block enciphered = load(from); // before it is overwritten, when both are the same memory
        const Block plain = enciphered ^ feedback;
        std::memcpy(to, &plain, BlockSize);
        feedback = enciphered;
    }
    cfb_tail(feedback, from, to, length, key);
}
