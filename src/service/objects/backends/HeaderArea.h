// HeaderArea.h
// The last 32 KiB of an encrypted volume, which hold its header.
#pragma once

#include "crypto/header/CryptoHeaderInfo.h"
#include "storage/volumes/BlockIODevice.h"

// MalformedData for a volume that is too short, InputOutput for one that doesn't end with a whole sector.
ErrorCode find_header_area(BlockIODevice& volume, uint64_t& place);

// Sets where the data lies too: it always ends where this area begins.
ErrorCode read_header_area(BlockIODevice& volume, CryptoHeaderInfo& header);
ErrorCode write_header_area(BlockIODevice& volume, const CryptoHeaderInfo& header);
ErrorCode erase_header_area(BlockIODevice& volume, bool has_new_files = false);
