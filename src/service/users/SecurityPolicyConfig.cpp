#include "service/users/SecurityPolicyConfig.h"

#include "common/results/ErrorCodeException.h"
#include "common/streams/File.h"
#include "crypto/header/HashFilter.h"
#include "crypto/header/SectionStream.h"
#include "protocol/records/SecurityPolicy.h"

#include <array>

namespace {

constexpr std::array<uint8_t, 3> signature{0xAA, 0xBB, 0xCC};
constexpr uint16_t version = 1;
enum Section : uint16_t { PolicySection = 0, DigestSection = 1 };
constexpr size_t usual_section_size = 20480;

using Digest = std::array<uint8_t, Gost3411Size>;

ErrorCode check_digest(HashFilter& filter, File& file)
{
    if (FormatStream(&filter).read_u64() != Gost3411Size)
        return Error::MalformedData;
    Digest computed, stored;
    filter.get_digest(computed.data(), computed.size());
    const ErrorCode result = read_full(file, stored.data(), stored.size());
    if (result != Error::Success)
        return result;
    return stored == computed ? Error::Success : Error::DigestMismatch;
}

ErrorCode read_sections(HashFilter& filter, File& file, SecurityPolicy& policy)
{
    for (SectionStream section(&filter, usual_section_size);;) {
        ErrorCode result = section.read_id();
        if (result != Error::Success)
            return result;
        if (section.id() == DigestSection)
            return check_digest(filter, file);
        result = section.read_body();
        if (result != Error::Success)
            return result;
        if (section.id() != PolicySection)
            return Error::MalformedData;
        FormatStream content(&section);
        policy.read(content);
    }
}

}

ErrorCode SecurityPolicyConfig::write_security_policy(File& file, const SecurityPolicy& policy)
{
    try {
        HashFilter filter(&file);
        FormatStream stream(&filter);
        stream.write(signature.data(), signature.size());
        stream.write_u16(version);

        SectionStream section(&filter, usual_section_size);
        section.set_id(PolicySection);
        FormatStream content(&section);
        policy.write(content);
        const ErrorCode result = section.write_section();
        if (result != Error::Success)
            return result;

        stream.write_u16(DigestSection);
        stream.write_u64(Gost3411Size);
        Digest digest;
        filter.get_digest(digest.data(), digest.size());
        return file.write(digest.data(), digest.size());
    } catch (...) {
        return error_code_of_current_exception();
    }
}

ErrorCode SecurityPolicyConfig::read_security_policy(File& file, SecurityPolicy& policy)
{
    try {
        HashFilter filter(&file);
        FormatStream stream(&filter);
        std::array<uint8_t, signature.size()> found;
        stream.read(found.data(), found.size());
        if (found != signature)
            return Error::UnsupportedFormat;
        if (stream.read_u16() != version)
            return Error::UnsupportedVersion;
        return read_sections(filter, file, policy);
    } catch (...) {
        return error_code_of_current_exception();
    }
}
