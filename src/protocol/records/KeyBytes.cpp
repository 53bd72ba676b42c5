#include "protocol/records/KeyBytes.h"

#include <algorithm>

void write_value(FormatStream& stream, const KeyMaterial& key)
{
    stream.write_count16(key.length());
    stream.write(key.data(), key.length());
}

void read_value(FormatStream& stream, KeyMaterial& key)
{
    KeyMaterial piece;
    piece.set_full_length();
    size_t missing = stream.read_u16();
    const size_t kept = std::min(missing, piece.length());
    stream.read(piece.data(), kept);
    key.set(piece.data(), kept);
    for (missing -= kept; missing > 0;) {
        const size_t dropped = std::min(missing, piece.length());
        stream.read(piece.data(), dropped);
        missing -= dropped;
    }
}
