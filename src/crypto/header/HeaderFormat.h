// HeaderFormat.h
// The two versions of the crypto-object header as data: which sections they have, in the order in
// which they are written, and how each is stored.
#pragma once

#include "crypto/header/CryptoHeaderInfo.h"

#include <span>

struct HeaderSection {
    uint16_t id;
    const char* name;
    size_t (*count)(const CryptoHeaderInfo& info); // how many of it this header needs
    void (*write)(const CryptoHeaderInfo& info, size_t index, FormatStream& out);
    void (*read)(CryptoHeaderInfo& info, FormatStream& in);
};

struct HeaderFormat {
    Version version;
    uint32_t initial_data_type; // of a header that does not say
    std::span<const HeaderSection> sections;
};

extern const HeaderFormat header_format_v3;
extern const HeaderFormat header_format_v4;
