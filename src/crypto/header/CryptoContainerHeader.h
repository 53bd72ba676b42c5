// CryptoContainerHeader.h
// Writes and reads the header that stands at the start of every container file and at the end of
// every encrypted volume. It is the only copy of the object's key: it is written whole or not at
// all, and closed by a digest, so that an altered header is never taken for a good one.
//   "OVK", version (2 bytes), sections (see SectionStream), the last of them the digest
#pragma once

#include "crypto/header/CryptoHeaderInfo.h"

#include <memory>

struct HeaderFormat;

class CryptoHeader {};

// From the stream's current position, in the format of whichever version the header has. HeaderCopies.h reads and
// writes it where it is stored.
ErrorCode read_container_header(IOStream& stream, CryptoHeaderInfo& info);
ErrorCode encode_container_header(const CryptoHeaderInfo& info, std::vector<uint8_t>& bytes);
// Random bytes all over the area. Nobody can open the data any more.
ErrorCode erase_container_header(IOStream& stream);

class CryptoContainerHeader : public CryptoHeader {
public:
    static constexpr size_t AreaSize = 32768; // what a volume or container keeps free for it

    static Version current_version() { return {0, 4}; } // for new objects
    static std::unique_ptr<CryptoContainerHeader> create();
    // Null for a version that the system does not know.
    static std::unique_ptr<CryptoContainerHeader> create_for_version(const Version& version);

    // Takes the first five bytes from the stream: go back to the header's start before read().
    static ErrorCode check_magic(IOStream& stream, Version& version);

    // TooManyCertificates, or NoSpace without any, for a header that would not fit its area, read()'s answer for one that
    // could not be read again; the stream is not touched then.
    ErrorCode write(const CryptoHeaderInfo& info, IOStream& stream) const;

    // Replaces all that `info` held. After a failure it may hold a part of the header.
    ErrorCode read(IOStream& stream, CryptoHeaderInfo& info) const;

protected:
    explicit CryptoContainerHeader(const HeaderFormat& format) : m_format(format) {}

private:
    void encode(const CryptoHeaderInfo& info, IOStream& stream) const;

    const HeaderFormat& m_format;
};

// Objects that have a header of this version keep it.
class CryptoContainerHeaderV3 final : public CryptoContainerHeader {
public:
    CryptoContainerHeaderV3();
};

class CryptoContainerHeaderV4 final : public CryptoContainerHeader {
public:
    CryptoContainerHeaderV4();
};
