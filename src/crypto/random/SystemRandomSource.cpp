#include "crypto/random/SystemRandomSource.h"

#include <algorithm>
#include <windows.h>

#include <wincrypt.h>

static_assert(sizeof(HCRYPTPROV) == sizeof(uintptr_t));

bool SystemRandomSource::start()
{
    stop();
    HCRYPTPROV provider = 0;
    if (!CryptAcquireContextW(&provider, nullptr, nullptr, PROV_RSA_AES, CRYPT_VERIFYCONTEXT | CRYPT_SILENT))
        return false;
    m_provider = provider;
    return true;
}

bool SystemRandomSource::read(void* buffer, size_t size)
{
    constexpr size_t LargestCall = 1u << 30;
    if (m_provider == 0)
        return false;
    for (auto next = static_cast<BYTE*>(buffer); size > 0;) {
        const size_t piece = std::min(size, LargestCall);
        if (!CryptGenRandom(m_provider, static_cast<DWORD>(piece), next))
            return false;
        next += piece;
        size -= piece;
    }
    return true;
}

void SystemRandomSource::stop()
{
    if (m_provider != 0)
        CryptReleaseContext(m_provider, 0);
    m_provider = 0;
}
