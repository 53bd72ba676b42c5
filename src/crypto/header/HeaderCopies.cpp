#include "crypto/header/HeaderCopies.h"

#include "common/streams/StreamBuffer.h"
#include "crypto/header/CryptoContainerHeader.h"
#include "crypto/random/RandomFill.h"

#include <algorithm>

namespace {

constexpr size_t Block = 4096; // what a device may lose at once while it writes a part of it
constexpr size_t AreaSize = CryptoContainerHeader::AreaSize;
constexpr size_t LargestCopy = (AreaSize - Block) / 2 / Block * Block; // it is never larger than what it stands for

// Where a whole copy begins. AreaSize: there is none.
size_t find_copy(const HeaderAreaAccess& area, CryptoHeaderInfo& info)
{
    const auto read = [&](IOStream& stream) { return read_container_header(stream, info); };
    for (size_t place = AreaSize - Block; place >= AreaSize - LargestCopy; place -= Block)
        if (area(place, read) == Error::Success)
            return place;
    return AreaSize;
}

// False when there is nothing left that the key could be opened without.
bool leave_out_something(CryptoHeaderInfo& info)
{
    if (!info.description.empty()) {
        info.description.clear();
        return true;
    }
    const size_t least = info.password.empty() ? 1 : 0;
    if (info.certs.size() <= least)
        return false;
    KeyContainerCertList fewer;
    for (size_t i = 0; i + 1 < info.certs.size(); ++i)
        fewer.append(info.certs.groups()[i]);
    info.certs = std::move(fewer);
    return true;
}

// The copy of a header for the room behind the first `taken` bytes, in whole blocks. Between them lies another one, since
// the area may begin in the middle of one. Empty when there is no room.
std::vector<uint8_t> make_copy(CryptoHeaderInfo info, size_t taken)
{
    const size_t room = std::min((AreaSize - std::min(taken + Block, AreaSize)) / Block * Block, LargestCopy);
    std::vector<uint8_t> copy;
    while (room > 0 && encode_container_header(info, copy) == Error::Success) {
        if (copy.size() <= room)
            return copy;
        if (!leave_out_something(info))
            break;
    }
    return {};
}

size_t place_of(const std::vector<uint8_t>& copy)
{
    return AreaSize - (copy.size() + Block - 1) / Block * Block;
}

ErrorCode write_at(const HeaderAreaAccess& area, size_t offset, const uint8_t* bytes, size_t size)
{
    return area(offset, [&](IOStream& stream) {
        const ErrorCode result = stream.write(bytes, size);
        return result == Error::Success ? stream.flush() : result;
    });
}

// Answers how many bytes the present header takes. After a write that was cut short its copy may be the only whole one,
// which must not be touched before there is a second one again.
ErrorCode secure_present_header(const HeaderAreaAccess& readable, const HeaderAreaAccess& area, size_t& size)
{
    size = 0;
    CryptoHeaderInfo info;
    std::vector<uint8_t> present;
    if (readable(0, [&](IOStream& stream) { return read_container_header(stream, info); }) == Error::Success) {
        if (encode_container_header(info, present) == Error::Success)
            size = present.size();
        return Error::Success;
    }
    const size_t place = find_copy(readable, info);
    present.resize(AreaSize - place);
    const auto read = [&](IOStream& stream) { return read_full(stream, present.data(), present.size()); };
    if (present.empty() || readable(place, read) != Error::Success)
        return Error::Success;
    size = present.size();
    return write_at(area, 0, present.data(), present.size());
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
    std::vector<uint8_t> header;
    ErrorCode result = encode_container_header(info, header);
    StreamBuffer content(AreaSize);
    if (result == Error::Success)
        result = fill_file_with_random(content, AreaSize);
    size_t present = 0;
    if (result == Error::Success)
        result = secure_present_header(readable, area, present);
    if (result != Error::Success)
        return result;
    std::vector<uint8_t>& bytes = content.bytes();
    std::ranges::copy(header, bytes.begin());
    const auto write_copy = [&](const std::vector<uint8_t>& copy) {
        const size_t place = place_of(copy);
        std::ranges::copy(copy, bytes.begin() + place);
        return copy.empty() ? Error::Success : write_at(area, place, &bytes[place], AreaSize - place);
    };
    // Behind a longer header that is still needed there may be less room for the copy than in the end.
    const std::vector<uint8_t> first = make_copy(info, std::max(present, header.size())), last = make_copy(info, header.size());
    result = write_copy(first);
    if (result == Error::Success)
        result = write_at(area, 0, bytes.data(), place_of(first));
    return result == Error::Success && last.size() != first.size() ? write_copy(last) : result;
}

ErrorCode erase_headers_among_files(const HeaderAreaAccess& readable, const HeaderAreaAccess& area)
{
    CryptoHeaderInfo own;
    ErrorCode result = read_stored_header(readable, own);
    for (size_t place = 0; result == Error::Success && place < AreaSize; place += Block) {
        CryptoHeaderInfo info;
        std::vector<uint8_t> header;
        const auto read = [&](IOStream& stream) { return read_container_header(stream, info); };
        // One of the files may be a container.
        if (readable(place, read) == Error::Success && info.guid == own.guid && encode_container_header(info, header) == Error::Success)
            result = write_at(area, place, std::vector<uint8_t>(header.size()).data(), header.size());
    }
    return result;
}
