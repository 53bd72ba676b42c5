#include "crypto/certificates/CertBlob.h"

void CertBlob::assign_raw(const CRYPT_DATA_BLOB& raw)
{
    m_bytes.assign(raw.pbData, raw.pbData + raw.cbData);
}

CRYPT_DATA_BLOB CertBlob::raw() const
{
    // CryptoAPI takes its input through pointers to changeable data, but leaves it alone.
    return {DWORD(m_bytes.size()), const_cast<BYTE*>(m_bytes.data())};
}
