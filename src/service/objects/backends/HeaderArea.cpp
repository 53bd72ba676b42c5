#include "service/objects/backends/HeaderArea.h"

#include "common/results/ErrorCodeException.h"
#include "crypto/header/CryptoContainerHeader.h"
#include "crypto/header/HeaderCopies.h"
#include "storage/volumes/BlockIOStream.h"

namespace {

HeaderAreaAccess area_of(BlockIODevice& volume, BlockIOStream::Mode mode)
{
    return [&volume, mode](size_t offset, const std::function<ErrorCode(IOStream& stream)>& work) {
        uint64_t place = 0;
        ErrorCode result = find_header_area(volume, place);
        if (result == Error::Success)
            result = volume.seek(place + offset);
        if (result != Error::Success)
            return result;
        try {
            BlockIOStream stream(volume, mode);
            result = work(stream);
        } catch (const ErrorCodeException& error) {
            result = error.code();
        }
        return result == Error::Success && mode == BlockIOStream::Write ? volume.flush() : result;
    };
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
    ErrorCode result = find_header_area(volume, place);
    if (result == Error::Success)
        result = read_stored_header(area_of(volume, BlockIOStream::Read), header);
    if (result != Error::Success)
        return result;
    if (header.data_size > place)
        return Error::MalformedData;
    header.cipher_mode = DriverCipherMode;
    header.data_offset = place - header.data_size;
    return Error::Success;
}

ErrorCode write_header_area(BlockIODevice& volume, const CryptoHeaderInfo& header)
{
    return write_stored_header(area_of(volume, BlockIOStream::Read), area_of(volume, BlockIOStream::Write), header);
}

ErrorCode erase_header_area(BlockIODevice& volume, bool has_new_files)
{
    if (has_new_files)
        return erase_headers_among_files(area_of(volume, BlockIOStream::Read), area_of(volume, BlockIOStream::Write));
    return area_of(volume, BlockIOStream::Write)(0, erase_container_header);
}
