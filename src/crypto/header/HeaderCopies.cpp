#include "crypto/header/HeaderCopies.h"

#include "common/streams/StreamBuffer.h"
#include "crypto/header/CryptoContainerHeader.h"
#include "crypto/random/RandomFill.h"

#include <algorithm>

namespace {

constexpr size_t Block = 4096; // what a device may lose at once while it writes a part of it
constexpr size_t AreaSize = CryptoContainerHeader::AreaSize;

// Between the two lies a whole block, since the area may begin in the middle of one. AreaSize: there is no room.
size_t place_of_copy(size_t header_size)
{
    const size_t blocks = (header_size + Block - 1) / Block * Block;
    return header_size + Block + blocks <= AreaSize ? AreaSize - blocks : AreaSize;
}

}

ErrorCode read_stored_header(const HeaderAreaAccess& area, CryptoHeaderInfo& info)
{
    const ErrorCode result = area(0, [&](IOStream& stream) { return read_container_header(stream, info); });
    if (result == Error::Success)
        return result;
    CryptoHeaderInfo copy;
    const auto read_copy = [&](IOStream& stream) { return read_container_header(stream, copy); };
    for (size_t place = AreaSize - Block; place_of_copy(AreaSize - place) == place; place -= Block)
        if (area(place, read_copy) == Error::Success) {
            info = std::move(copy);
            return Error::Success;
        }
    return result;
}

ErrorCode write_stored_header(const HeaderAreaAccess& area, const CryptoHeaderInfo& info)
{
    const auto header = CryptoContainerHeader::create_for_version(info.version);
    if (!header)
        return Error::UnsupportedVersion;
    StreamBuffer content(AreaSize);
    ErrorCode result = header->write(info, content);
    if (result != Error::Success)
        return result;
    std::vector<uint8_t>& bytes = content.bytes();
    const size_t size = bytes.size(), copy = place_of_copy(size);
    result = fill_file_with_random(content, AreaSize - size);
    if (copy < AreaSize)
        std::copy_n(bytes.begin(), size, bytes.begin() + copy);

    const auto write = [&](size_t from, size_t end) {
        return area(from, [&](IOStream& stream) {
            const ErrorCode written = stream.write(bytes.data() + from, end - from);
            return written == Error::Success ? stream.flush() : written;
        });
    };
    if (result == Error::Success && copy < AreaSize)
        result = write(copy, AreaSize);
    return result == Error::Success ? write(0, copy) : result;
}
