#include "crypto/keys/CipherGost.h"
#include "crypto/keys/CipherRSA.h"
#include "tests/support/MadeCertificates.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <bcrypt.h>
#include <cstring>
#include <set>

namespace {
SecretBytes bytes_of_length(size_t length)
{
    SecretBytes data(length);
    for (size_t i = 0; i < length; ++i)
        data[i] = uint8_t(i + 1);
    return data;
}

// A provider for GOST keys as CipherGost sees it: it answers like one and counts what it hands out.
struct GostProvider {
    static constexpr uint8_t Vector[8] = {1, 2, 3, 4, 5, 6, 7, 8};
    static constexpr uint8_t PublicBlob[] = {0x06, 0x20, 0, 0, 0x25, 0xAA, 0, 0, 9, 9};
    static constexpr uint8_t Parameters[] = {0x30, 0x09, 0x06, 0x07, 0x2A, 0x85, 0x03, 0x02, 0x02, 0x1F, 0x01};

    static inline DWORD type;
    static inline int calls;
    static inline int failing_call; // 0: none
    static inline std::set<HCRYPTKEY> keys;
    static inline bool vector_was_set;

    static void reset(int fail_at = 0)
    {
        type = 75;
        calls = 0;
        failing_call = fail_at;
        keys.clear();
        vector_was_set = false;
    }

    static bool step() { return ++calls != failing_call; }

    static BOOL make_key(HCRYPTKEY* key)
    {
        if (!step())
            return FALSE;
        *key = calls;
        keys.insert(*key);
        return TRUE;
    }

    static std::vector<uint8_t> session_blob()
    {
        std::vector<uint8_t> blob(60);
        for (size_t i = 0; i < blob.size(); ++i)
            blob[i] = uint8_t(100 + i);
        blob.insert(blob.end(), std::begin(Parameters), std::end(Parameters));
        return blob;
    }

    static BOOL give(const uint8_t* data, DWORD length, BYTE* buffer, DWORD* size)
    {
        if (!step())
            return FALSE;
        if (buffer)
            std::copy_n(data, std::min(length, *size), buffer);
        *size = length;
        return TRUE;
    }

    static std::optional<CryptProvider> find(ALG_ID, uint32_t, DWORD& found_type)
    {
        if (!step())
            return std::nullopt;
        found_type = type;
        return CryptProvider(1, false);
    }

    static BOOL WINAPI acquire(PCCERT_CONTEXT, DWORD, void*, HCRYPTPROV_OR_NCRYPT_KEY_HANDLE* handle, DWORD* spec, WINBOOL* release)
    {
        *handle = 1;
        *spec = AT_KEYEXCHANGE;
        *release = FALSE;
        return step();
    }

    static BOOL WINAPI import_public(HCRYPTPROV, DWORD, PCERT_PUBLIC_KEY_INFO, HCRYPTKEY* key) { return make_key(key); }
    static BOOL WINAPI user_key(HCRYPTPROV, DWORD, HCRYPTKEY* key) { return make_key(key); }
    static BOOL WINAPI generate(HCRYPTPROV, ALG_ID, DWORD, HCRYPTKEY* key) { return make_key(key); }

    static BOOL WINAPI import(HCRYPTPROV, const BYTE* data, DWORD length, HCRYPTKEY, DWORD, HCRYPTKEY* key)
    {
        const std::vector<uint8_t> session = session_blob();
        const bool known = std::equal(data, data + length, session.begin(), session.end())
                           || std::equal(data, data + length, std::begin(PublicBlob), std::end(PublicBlob));
        return known && make_key(key);
    }

    static BOOL WINAPI export_key(HCRYPTKEY, HCRYPTKEY, DWORD blob_type, DWORD, BYTE* buffer, DWORD* size)
    {
        const std::vector<uint8_t> session = session_blob();
        return blob_type == SIMPLEBLOB ? give(session.data(), DWORD(session.size()), buffer, size)
                                       : give(PublicBlob, sizeof PublicBlob, buffer, size);
    }

    static BOOL WINAPI destroy(HCRYPTKEY key) { return keys.erase(key) == 1; }
    static BOOL WINAPI get_parameter(HCRYPTKEY, DWORD, BYTE* buffer, DWORD* size, DWORD) { return give(Vector, sizeof Vector, buffer, size); }

    static BOOL WINAPI set_parameter(HCRYPTKEY, DWORD parameter, const BYTE* data, DWORD)
    {
        if (parameter == KP_IV)
            vector_was_set = std::equal(std::begin(Vector), std::end(Vector), data);
        return step();
    }

    static BOOL WINAPI encrypt(HCRYPTKEY, HCRYPTHASH, WINBOOL, DWORD, BYTE* data, DWORD* length, DWORD)
    {
        std::for_each(data, data + *length, [](BYTE& byte) { byte ^= 0x5A; });
        return step();
    }

    static BOOL WINAPI decrypt(HCRYPTKEY key, HCRYPTHASH, WINBOOL, DWORD, BYTE* data, DWORD* length)
    {
        return encrypt(key, 0, TRUE, 0, data, length, *length);
    }

    static CryptoCalls table()
    {
        return {find, acquire, import_public, user_key, generate, import, export_key, destroy, get_parameter, set_parameter, encrypt, decrypt};
    }
};
}

TEST(CipherRSA, WrapsInWholeBlocks)
{
    const Cert cert = imported_cert(L"alpha");
    const CipherRSA cipher(cert);
    const struct {
        size_t length, wrapped;
    } cases[] = {{0, 0}, {1, 256}, {245, 256}, {246, 512}, {256, 512}, {1000, 1280}};
    for (const auto& one : cases) {
        SecretBytes data = bytes_of_length(one.length);
        EXPECT_EQ(cipher.wrap(data), Error::Success);
        EXPECT_EQ(data.size(), one.wrapped);
        EXPECT_EQ(cipher.unwrap(data), Error::Success);
        EXPECT_EQ(data, bytes_of_length(one.length));
    }

    SecretBytes odd = bytes_of_length(300);
    EXPECT_EQ(cipher.unwrap(odd), Error::InvalidArgument);
    SecretBytes nonsense = bytes_of_length(256);
    EXPECT_EQ(cipher.unwrap(nonsense), Error::Failure);
    EXPECT_EQ(CipherRSA(made_cert(L"alpha")).unwrap(odd), Error::NothingAvailable);
}

// Wine lacks the newer key storage. Its functions without storage take and give the same bytes.
namespace newer_storage {

constexpr HCRYPTPROV_OR_NCRYPT_KEY_HANDLE Handle = 5;
BCRYPT_KEY_HANDLE key;
int open_keys;

// The numbers of a PRIVATEKEYBLOB follow each other in the same order, each with its least significant byte first.
BCRYPT_KEY_HANDLE import(const std::vector<uint8_t>& old_form)
{
    const auto& header = *reinterpret_cast<const RSAPUBKEY*>(&old_form[sizeof(BLOBHEADER)]);
    const ULONG length = header.bitlen / 8;
    constexpr ULONG ExponentLength = 4;
    const BCRYPT_RSAKEY_BLOB start{BCRYPT_RSAFULLPRIVATE_MAGIC, header.bitlen, ExponentLength, length, length / 2, length / 2};
    std::vector<uint8_t> blob(sizeof start);
    std::memcpy(blob.data(), &start, sizeof start);
    const uint8_t* next = reinterpret_cast<const uint8_t*>(&header.pubexp);
    for (const ULONG size : {ExponentLength, length, length / 2, length / 2, length / 2, length / 2, length / 2, length}) {
        blob.insert(blob.end(), std::make_reverse_iterator(next + size), std::make_reverse_iterator(next));
        next += size;
    }
    BCRYPT_ALG_HANDLE rsa;
    BCRYPT_KEY_HANDLE imported = nullptr;
    EXPECT_EQ(BCryptOpenAlgorithmProvider(&rsa, BCRYPT_RSA_ALGORITHM, nullptr, 0), 0);
    EXPECT_EQ(BCryptImportKeyPair(rsa, nullptr, BCRYPT_RSAFULLPRIVATE_BLOB, &imported, blob.data(), ULONG(blob.size()), 0), 0);
    return imported;
}

BOOL WINAPI acquire(PCCERT_CONTEXT, DWORD flags, void*, HCRYPTPROV_OR_NCRYPT_KEY_HANDLE* handle, DWORD* spec, WINBOOL* release)
{
    if (!(flags & CRYPT_ACQUIRE_ONLY_NCRYPT_KEY_FLAG))
        return FALSE; // the certificate has no other key
    *handle = Handle;
    *spec = CERT_NCRYPT_KEY_SPEC;
    *release = TRUE;
    ++open_keys;
    return TRUE;
}

SECURITY_STATUS WINAPI decrypt(NCRYPT_KEY_HANDLE handle, PBYTE input, DWORD size, void* padding, PBYTE output, DWORD room, DWORD* length, DWORD flags)
{
    if (handle != Handle || flags != NCRYPT_PAD_PKCS1_FLAG)
        return NTE_BAD_FLAGS;
    ULONG written = 0;
    const NTSTATUS status = BCryptDecrypt(key, input, size, padding, nullptr, 0, output, room, &written, BCRYPT_PAD_PKCS1);
    *length = written;
    return status == 0 ? ERROR_SUCCESS : NTE_BAD_DATA;
}

SECURITY_STATUS WINAPI free(NCRYPT_HANDLE)
{
    --open_keys;
    return ERROR_SUCCESS;
}

}

TEST(CipherRSA, UnwrapsWithKeysOfTheNewerStorage)
{
    newer_storage::key = newer_storage::import(private_key_of(imported_cert(L"alpha")));
    CryptoCalls calls;
    calls.acquire_private_key = newer_storage::acquire;
    calls.cng_decrypt = newer_storage::decrypt;
    calls.cng_free = newer_storage::free;
    const CipherRSA cipher(cert_with_cng_key(L"alpha"), calls);
    SecretBytes data = bytes_of_length(300);
    ASSERT_EQ(cipher.wrap(data), Error::Success);
    EXPECT_EQ(cipher.unwrap(data), Error::Success);
    EXPECT_EQ(data, bytes_of_length(300));
    SecretBytes nonsense = bytes_of_length(256);
    EXPECT_EQ(cipher.unwrap(nonsense), Error::Failure);
    EXPECT_EQ(newer_storage::open_keys, 0);
    BCryptDestroyKey(newer_storage::key);
}

TEST(Cert, KnowsWhetherItsKeyOpensWhatItProtects)
{
    EXPECT_TRUE(imported_cert(L"alpha").can_open_keys());
    EXPECT_FALSE(imported_cert(L"signer", AT_SIGNATURE).can_open_keys());
    EXPECT_FALSE(made_cert(L"alpha").can_open_keys()) << "its private key is not here";
    EXPECT_TRUE(cert_with_cng_key(L"alpha").can_open_keys());
    EXPECT_TRUE(cert_with_cng_key(L"bravo").can_open_keys()) << "names no usage";
    EXPECT_FALSE(cert_with_cng_key(L"signature_only").can_open_keys());
    EXPECT_FALSE(cert_with_cng_key(L"curve").can_open_keys());

    Cert lost = imported_cert(L"charlie");
    EXPECT_TRUE(lost.can_open_keys());
    ASSERT_EQ(lost.delete_key_container(), 0);
    EXPECT_TRUE(lost.has_private_key()) << "as its link says";
    EXPECT_FALSE(lost.can_open_keys());
    HCRYPTPROV empty = 0;
    ASSERT_TRUE(CryptAcquireContextW(&empty, L"test-charlie", MS_ENHANCED_PROV_W, PROV_RSA_FULL, CRYPT_NEWKEYSET));
    CryptReleaseContext(empty, 0);
    EXPECT_FALSE(lost.can_open_keys());
}

TEST(CipherGost, KeepsTheWrappedFormByteForByte)
{
    GostProvider::reset();
    const CipherGost cipher(made_cert(L"gost"), GostProvider::table());
    SecretBytes data = bytes_of_length(256);
    ASSERT_EQ(cipher.wrap(data), Error::Success);

    SecretBytes expected = bytes_of_length(256);
    std::for_each(expected.begin(), expected.end(), [](uint8_t& byte) { byte ^= 0x5A; });
    const auto append = [&](const auto& bytes) { expected.insert(expected.end(), std::begin(bytes), std::end(bytes)); };
    append(std::vector<uint8_t>{8, 0});
    append(GostProvider::Vector);
    std::vector<uint8_t> session = GostProvider::session_blob();
    session.resize(60);
    append(session);
    append(std::vector<uint8_t>{10, 0});
    append(GostProvider::PublicBlob);
    append(std::vector<uint8_t>{84, 0, 1});
    EXPECT_EQ(data, expected);

    EXPECT_EQ(cipher.unwrap(data), Error::Success);
    EXPECT_EQ(data, bytes_of_length(256));
    EXPECT_TRUE(GostProvider::vector_was_set);
    EXPECT_TRUE(GostProvider::keys.empty());
}

TEST(CipherGost, FailsCleanlyAtEveryStep)
{
    const CipherGost cipher(made_cert(L"gost"), GostProvider::table());
    GostProvider::reset();
    SecretBytes wrapped = bytes_of_length(32);
    ASSERT_EQ(cipher.wrap(wrapped), Error::Success);

    for (ErrorCode (CipherGost::*operation)(SecretBytes&) const : {&CipherGost::wrap, &CipherGost::unwrap}) {
        SecretBytes data = wrapped;
        GostProvider::reset();
        ASSERT_EQ((cipher.*operation)(data), Error::Success);
        const int steps = GostProvider::calls;
        EXPECT_GT(steps, 5);
        for (int failing = 1; failing <= steps; ++failing) {
            GostProvider::reset(failing);
            data = wrapped;
            EXPECT_NE((cipher.*operation)(data), Error::Success) << failing;
            EXPECT_EQ(data, wrapped) << failing;
            EXPECT_TRUE(GostProvider::keys.empty()) << failing;
        }
    }

    GostProvider::reset();
    GostProvider::type = PROV_RSA_FULL;
    SecretBytes data = wrapped;
    EXPECT_EQ(cipher.wrap(data), Error::UnsupportedCertificate);
}

TEST(CipherGost, RefusesLengthsThatDoNotFit)
{
    const CipherGost cipher(made_cert(L"gost"), GostProvider::table());
    GostProvider::reset();
    SecretBytes wrapped = bytes_of_length(32);
    ASSERT_EQ(cipher.wrap(wrapped), Error::Success);

    SecretBytes other_format = wrapped;
    other_format.back() = 0;
    EXPECT_EQ(cipher.unwrap(other_format), Error::UnsupportedVersion);
    EXPECT_TRUE(GostProvider::keys.empty());

    const size_t trailer = 84, end = wrapped.size() - 1;
    for (const size_t length_field : {end - 2, end - trailer, end - 14}) {
        for (const int change : {1, 2, 0x40, 0x80, 0xFF}) {
            for (const size_t byte : {length_field, length_field + 1}) {
                SecretBytes damaged = wrapped;
                damaged[byte] ^= uint8_t(change);
                EXPECT_EQ(cipher.unwrap(damaged), Error::MalformedData) << byte << " " << change;
            }
        }
    }
    for (size_t length = 0; length < trailer; ++length) {
        SecretBytes cut(wrapped.end() - length, wrapped.end());
        EXPECT_EQ(cipher.unwrap(cut), Error::MalformedData) << length;
    }
}

TEST(Cipher, ProtectsByRsaAndGostKeysOnly)
{
    EXPECT_NE(dynamic_cast<CipherRSA*>(Cipher::create(made_cert(L"alpha")).get()), nullptr);
    EXPECT_NE(dynamic_cast<CipherGost*>(Cipher::create(made_cert(L"gost")).get()), nullptr);
    EXPECT_EQ(Cipher::create(made_cert(L"curve")), nullptr);

    SecretBytes data = bytes_of_length(8);
    EXPECT_EQ(Cipher::create(made_cert(L"gost"))->wrap(data), Error::NotFound) << "no provider for such keys is installed";
}
