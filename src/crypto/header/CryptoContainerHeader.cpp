#include "crypto/header/CryptoContainerHeader.h"

#include "common/results/ErrorCodeException.h"
#include "common/streams/StreamBuffer.h"
#include "crypto/header/HashFilter.h"
#include "crypto/header/HeaderFormat.h"
#include "crypto/header/SectionStream.h"
#include "crypto/random/RandomFill.h"

#include <algorithm>
#include <array>

namespace {

constexpr std::array<uint8_t, 3> Magic = {'O', 'V', 'K'};
constexpr uint16_t DigestId = 6;
constexpr size_t SectionCapacity = 20480;

// Behind a header may lie gigabytes of other data, and a damaged length must not take it for a
// section. Headers longer than their area exist, since nothing used to stop them: they still open.
class HeaderInput final : public IOStream {
public:
    explicit HeaderInput(IOStream& backend) : m_backend(backend) {}

    ErrorCode write(const void*, uint64_t) override { return Error::AccessDenied; }
    ErrorCode read(void* buffer, uint64_t size, uint64_t& count) override
    {
        const ErrorCode result = m_backend.read(buffer, std::min(size, m_left), count);
        if (result == Error::Success)
            m_left -= count;
        return result;
    }

private:
    IOStream& m_backend;
    uint64_t m_left = 1024 * 1024;
};

const HeaderFormat* find_format(const Version& version)
{
    for (const HeaderFormat* format : {&header_format_v3, &header_format_v4})
        if (format->version == version)
            return format;
    return nullptr;
}

ErrorCode check_digest(HashFilter& filter, IOStream& stream)
{
    if (FormatStream(&filter).read_u64() != Gost3411Size)
        return Error::MalformedData;
    uint8_t computed[Gost3411Size], stored[Gost3411Size];
    filter.get_digest(computed, sizeof computed);
    const ErrorCode result = read_full(stream, stored, sizeof stored);
    if (result != Error::Success)
        return result;
    return std::equal(stored, std::end(stored), computed) ? Error::Success : Error::DigestMismatch;
}

// Of the version that `only` is for; null takes any.
ErrorCode decode(IOStream& stream, CryptoHeaderInfo& info, const HeaderFormat* only)
{
    info.clear();
    HashFilter filter(&stream);
    const ErrorCode result = CryptoContainerHeader::check_magic(filter, info.version);
    if (result != Error::Success)
        return result;
    const HeaderFormat* const format = find_format(info.version);
    if (!format || (only && format != only))
        return Error::UnsupportedVersion;
    info.data_type = format->initial_data_type;

    SectionStream section_stream(&filter, SectionCapacity);
    for (;;) {
        if (section_stream.read_id() != Error::Success)
            return Error::MalformedData;
        if (section_stream.id() == DigestId)
            return check_digest(filter, stream);
        if (section_stream.read_body() != Error::Success)
            return Error::MalformedData;
        const auto section = std::find_if(format->sections.begin(), format->sections.end(),
                                          [&](const HeaderSection& known) { return known.id == section_stream.id(); });
        if (section == format->sections.end())
            return Error::UnsupportedFormat;
        FormatStream payload(&section_stream);
        section->read(info, payload);
    }
}

ErrorCode decode_safely(IOStream& stream, CryptoHeaderInfo& info, const HeaderFormat* only)
{
    try {
        HeaderInput input(stream);
        return decode(input, info, only);
    } catch (const ErrorCodeException& error) {
        return error.code();
    } catch (const std::exception&) {
        return Error::MalformedData;
    } catch (...) {
        return Error::Failure;
    }
}

}

CryptoContainerHeaderV3::CryptoContainerHeaderV3() : CryptoContainerHeader(header_format_v3) {}
CryptoContainerHeaderV4::CryptoContainerHeaderV4() : CryptoContainerHeader(header_format_v4) {}

std::unique_ptr<CryptoContainerHeader> CryptoContainerHeader::create()
{
    return create_for_version(current_version());
}

std::unique_ptr<CryptoContainerHeader> CryptoContainerHeader::create_for_version(const Version& version)
{
    if (version == header_format_v3.version)
        return std::make_unique<CryptoContainerHeaderV3>();
    if (version == header_format_v4.version)
        return std::make_unique<CryptoContainerHeaderV4>();
    return nullptr;
}

ErrorCode CryptoContainerHeader::check_magic(IOStream& stream, Version& version)
{
    uint8_t start[Magic.size() + 2];
    uint64_t count = 0;
    const ErrorCode result = stream.read(start, sizeof start, count);
    if (result != Error::Success)
        return result;
    if (count < sizeof start || !std::equal(Magic.begin(), Magic.end(), start))
        return Error::UnsupportedFormat;
    version = {start[Magic.size()], start[Magic.size() + 1]};
    return Error::Success;
}

ErrorCode CryptoContainerHeader::write(const CryptoHeaderInfo& info, IOStream& stream) const
{
    try {
        StreamBuffer encoded(AreaSize);
        encode(info, encoded);
        if (encoded.bytes().size() > AreaSize)
            return info.certs.empty() ? Error::NoSpace : Error::TooManyCertificates;
        StreamBuffer copy(encoded.bytes());
        CryptoHeaderInfo readable;
        ErrorCode result = read(copy, readable);
        if (result != Error::Success)
            return result;
        result = stream.write(encoded.bytes().data(), encoded.bytes().size());
        return result == Error::Success ? stream.flush() : result;
    } catch (const ErrorCodeException& error) {
        return error.code();
    } catch (...) {
        return Error::Failure;
    }
}

void CryptoContainerHeader::encode(const CryptoHeaderInfo& info, IOStream& stream) const
{
    HashFilter filter(&stream);
    FormatStream out(&filter);
    out.write(Magic.data(), Magic.size());
    m_format.version.write(out);

    SectionStream section_stream(&filter, SectionCapacity);
    for (const HeaderSection& section : m_format.sections) {
        for (size_t i = 0; i < section.count(info); ++i) {
            section_stream.set_id(section.id);
            FormatStream payload(&section_stream);
            section.write(info, i, payload);
            if (section_stream.write_section() != Error::Success)
                throw ErrorCodeException(Error::Failure, "Error: can`t write section: %s", section.name);
        }
    }

    out.write_u16(DigestId);
    out.write_u64(Gost3411Size);
    uint8_t digest[Gost3411Size];
    filter.get_digest(digest, sizeof digest);
    FormatStream(&stream).write(digest, sizeof digest);
}

ErrorCode CryptoContainerHeader::read(IOStream& stream, CryptoHeaderInfo& info) const
{
    return decode_safely(stream, info, &m_format);
}

ErrorCode read_container_header(IOStream& stream, CryptoHeaderInfo& info)
{
    return decode_safely(stream, info, nullptr);
}

ErrorCode encode_container_header(const CryptoHeaderInfo& info, std::vector<uint8_t>& bytes)
{
    const auto header = CryptoContainerHeader::create_for_version(info.version);
    if (!header)
        return Error::UnsupportedVersion;
    StreamBuffer content;
    const ErrorCode result = header->write(info, content);
    bytes = std::move(content.bytes());
    return result;
}

ErrorCode erase_container_header(IOStream& stream)
{
    const ErrorCode result = fill_file_with_random(stream, CryptoContainerHeader::AreaSize);
    return result == Error::Success ? stream.flush() : result;
}
