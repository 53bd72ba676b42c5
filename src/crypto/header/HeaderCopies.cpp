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

// Where a whole copy begins. AreaSize: there is none.
size_t find_copy(const HeaderAreaAccess& area, CryptoHeaderInfo& info)
{
    const auto read = [&](IOStream& stream) { return read_container_header(stream, info); };
    for (size_t place = AreaSize - Block; place_of_copy(AreaSize - place) == place; place -= Block)
        if (area(place, read) == Error::Success)
            return place;
    return AreaSize;
}

// After a write that was cut short the copy may be the only whole header. It must not be touched before there is a
// second one again.
ErrorCode put_copy_back(const HeaderAreaAccess& readable, const HeaderAreaAccess& area)
{
    CryptoHeaderInfo info;
    if (readable(0, [&](IOStream& stream) { return read_container_header(stream, info); }) == Error::Success)
        return Error::Success;
    const size_t place = find_copy(readable, info);
    std::vector<uint8_t> copy(AreaSize - place);
    if (copy.empty() || readable(place, [&](IOStream& stream) { return read_full(stream, copy.data(), copy.size()); }) != Error::Success)
        return Error::Success;
    return area(0, [&](IOStream& stream) {
        const ErrorCode result = stream.write(copy.data(), copy.size());
        return result == Error::Success ? stream.flush() : result;
    });
}

}

ErrorCode read_stored_header(const HeaderAreaAccess& area, CryptoHeaderInfo& info)
{
    const ErrorCode result = area(0, [&](IOStream& stream) { return read_container_header(stream, info); });
    if (result == Error::Success)
        return result;
    CryptoHeaderInfo copy;
    if (find_copy(area, copy) == AreaSize)
        return result;
    info = std::move(copy);
    return Error::Success;
}

ErrorCode write_stored_header(const HeaderAreaAccess& readable, const HeaderAreaAccess& area, const CryptoHeaderInfo& info)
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
    if (result == Error::Success)
        result = put_copy_back(readable, area);
    if (result == Error::Success && copy < AreaSize)
        result = write(copy, AreaSize);
    return result == Error::Success ? write(0, copy) : result;
}
