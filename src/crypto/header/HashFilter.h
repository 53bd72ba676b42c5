// HashFilter.h
// Passes bytes through to another stream and digests them on the way, in either direction.
// Without a stream behind it, it only digests what is written.
#pragma once

#include "common/streams/IOStream.h"
#include "crypto/ciphers/Gost3411.h"

class HashFilter final : public IOStream {
public:
    explicit HashFilter(IOStream* backend) : m_backend(backend) { reset(); }

    // What the stream behind refuses does not enter the digest.
    ErrorCode write(const void* data, uint64_t size) override;
    ErrorCode read(void* buffer, uint64_t size, uint64_t& count) override;

    // Uses the digest up: reset() starts the next one. Raises std::logic_error when size is under 32.
    void get_digest(uint8_t* digest, size_t size);
    void reset() { gost3411_init(m_digest); }

private:
    IOStream* m_backend;
    Gost3411Context m_digest;
};
