// Throughput on one core: the best of many runs so short that other programs seldom interrupt one.
#include "crypto/ciphers/Gost28147.h"
#include "crypto/ciphers/Gost3411.h"
#include "crypto/random/RandomGeneratorFortuna.h"
#include "crypto/random/RandomGeneratorISAAC.h"

#include <algorithm>
#include <cstdio>
#include <gcrypt.h>
#include <vector>
#include <windows.h>

namespace {

constexpr size_t Size = 256 * 1024;
constexpr int Runs = 300;

double seconds()
{
    LARGE_INTEGER count, frequency;
    QueryPerformanceCounter(&count);
    QueryPerformanceFrequency(&frequency);
    return static_cast<double>(count.QuadPart) / static_cast<double>(frequency.QuadPart);
}

template <typename Work> double megabytes_per_second(Work work)
{
    double best = 1e9;
    for (int run = 0; run < Runs; ++run) {
        const double start = seconds();
        work();
        best = std::min(best, seconds() - start);
    }
    return Size / best / 1e6;
}

void report(const char* name, double ours, double theirs)
{
    std::printf("%-24s %8.1f MB/s   libgcrypt %8.1f MB/s   %5.2f times as fast\n", name, ours, theirs, ours / theirs);
}

}

int main()
{
    gcry_check_version(nullptr);
    gcry_control(GCRYCTL_DISABLE_SECMEM, 0);
    gcry_control(GCRYCTL_INITIALIZATION_FINISHED, 0);

    std::vector<uint8_t> data(Size, 0x5A);
    const uint32_t key[8] = {1, 2, 3, 4, 5, 6, 7, 8};
    const uint8_t vector[8] = {};

    char parameters[] = "1.2.643.2.2.31.1"; // id-Gost28147-89-CryptoPro-A-ParamSet
    gcry_cipher_hd_t cipher;
    if (gcry_cipher_open(&cipher, GCRY_CIPHER_GOST28147, GCRY_CIPHER_MODE_CFB, 0) != 0
        || gcry_cipher_ctl(cipher, GCRYCTL_SET_SBOX, parameters, sizeof parameters) != 0
        || gcry_cipher_setkey(cipher, key, sizeof key) != 0)
        return 1;
    gcry_cipher_setiv(cipher, vector, sizeof vector);

    report("GOST 28147-89 encrypt",
           megabytes_per_second([&] { gost28147_cfb_encrypt(vector, data.data(), data.data(), Size, key); }),
           megabytes_per_second([&] { gcry_cipher_encrypt(cipher, data.data(), Size, nullptr, 0); }));
    report("GOST 28147-89 decrypt",
           megabytes_per_second([&] { gost28147_cfb_decrypt(vector, data.data(), data.data(), Size, key); }),
           megabytes_per_second([&] { gcry_cipher_decrypt(cipher, data.data(), Size, nullptr, 0); }));
    gcry_cipher_close(cipher);

    uint8_t digest[Gost3411Size];
    report("GOST R 34.11-94", megabytes_per_second([&] {
               Gost3411Context context;
               gost3411_init(context);
               gost3411_update(context, data.data(), Size);
               gost3411_final(context, digest);
           }),
           megabytes_per_second([&] { gcry_md_hash_buffer(GCRY_MD_GOSTR3411_CP, digest, data.data(), Size); }));

    RandomGeneratorISAAC fast;
    std::printf("%-24s %8.1f MB/s\n", "ISAAC", megabytes_per_second([&] { fast.fill(data.data(), Size); }));

    constexpr size_t KeySize = 256;
    RandomGeneratorFortuna good;
    std::printf("%-24s %8.1f MB/s   %8.1f MB/s in keys of %zu bytes\n", "Fortuna",
                megabytes_per_second([&] { good.fill(data.data(), Size); }), megabytes_per_second([&] {
                    for (size_t i = 0; i < Size; i += KeySize)
                        good.fill(&data[i], KeySize);
                }),
                KeySize);
}
