// CertBlob.h
// A byte string of a certificate: an encoded name or a serial number. CryptoAPI takes it as raw().
// Stored as 32-bit length, bytes.
#pragma once

#include "common/streams/FormatStream.h"

#include <windows.h>

#include <wincrypt.h>

#include <vector>

class CertBlob {
public:
    CertBlob() = default;
    explicit CertBlob(std::vector<uint8_t> bytes) : m_bytes(std::move(bytes)) {}
    explicit CertBlob(const CRYPT_DATA_BLOB& raw) { assign_raw(raw); }

    void assign_raw(const CRYPT_DATA_BLOB& raw);
    void clear() { m_bytes.clear(); }

    // A view for one call: it ends with this blob.
    CRYPT_DATA_BLOB raw() const;

    bool empty() const { return m_bytes.empty(); }
    size_t length() const { return m_bytes.size(); }
    const uint8_t* data() const { return m_bytes.data(); }

    void write(FormatStream& stream) const { stream.write_bytes(m_bytes); }
    void read(FormatStream& stream) { m_bytes = stream.read_bytes(); }

    bool operator==(const CertBlob& other) const = default;

private:
    std::vector<uint8_t> m_bytes;
};
