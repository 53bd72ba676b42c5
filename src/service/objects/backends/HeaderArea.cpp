#include "service/objects/backends/HeaderArea.h"

#include "common/results/ErrorCodeException.h"
#include "crypto/header/CryptoContainerHeader.h"
#include "storage/volumes/BlockIOStream.h"

#include <functional>

namespace {

constexpr uint32_t CipherMode = 4;

ErrorCode use_area(BlockIODevice& volume, BlockIOStream::Mode mode, uint64_t& place,
                   const std::function<ErrorCode(IOStream& stream)>& transfer)
{
    ErrorCode result = find_header_area(volume, place);
    if (result == Error::Success)
        result = volume.seek(place);
    if (result != Error::Success)
        return result;
    try {
        BlockIOStream stream(volume, mode);
        return transfer(stream);
    } catch (const ErrorCodeException& error) {
        return error.code();
    }
}

}

ErrorCode find_header_area(BlockIODevice& volume, uint64_t& place)
{
    uint64_t length = 0;
    const ErrorCode result = volume.length(length);
    if (result != Error::Success)
        return result;
    if (length < CryptoContainerHeader::AreaSize)
        return Error::MalformedData;
    place = length - CryptoContainerHeader::AreaSize;
    return place % volume.sector_size() == 0 ? Error::Success : Error::InputOutput;
}

ErrorCode read_header_area(BlockIODevice& volume, CryptoHeaderInfo& header)
{
    uint64_t place = 0;
    const ErrorCode result = use_area(volume, BlockIOStream::Read, place,
                                      [&](IOStream& stream) { return read_container_header(stream, header); });
    if (result != Error::Success)
        return result;
    if (header.data_size > place)
        return Error::MalformedData;
    header.cipher_mode = CipherMode;
    header.data_offset = place - header.data_size;
    return Error::Success;
}

ErrorCode write_header_area(BlockIODevice& volume, const CryptoHeaderInfo& header)
{
    uint64_t place = 0;
    const ErrorCode result = use_area(volume, BlockIOStream::Write, place,
                                      [&](IOStream& stream) { return write_container_header(header, stream); });
    volume.flush();
    return result;
}

ErrorCode erase_header_area(BlockIODevice& volume)
{
    uint64_t place = 0;
    const ErrorCode result = use_area(volume, BlockIOStream::Write, place, erase_container_header);
    volume.flush();
    return result;
}
