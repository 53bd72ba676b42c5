#include "crypto/certificates/ldap/LDAPDirectorySettings.h"

#include "common/results/ErrorCodeException.h"
#include "common/streams/StreamBuffer.h"
#include "common/streams/XorFilter.h"

// A 16-bit version, then masked: options, each a 16-bit type and its body, and a type 0 at the end.
namespace {
constexpr uint16_t FormatVersion = 2;
constexpr uint16_t EndOfOptions = 0;

void write_priority(FormatStream& stream, const LDAPDirectorySettings& settings)
{
    stream.write_u16(settings.priority);
}

void read_priority(FormatStream& stream, LDAPDirectorySettings& settings)
{
    settings.priority = stream.read_u16();
}

void write_account(FormatStream& stream, const LDAPDirectorySettings& settings)
{
    stream.write_wstring(settings.account.login);
    settings.account.password.write(stream);
}

void read_account(FormatStream& stream, LDAPDirectorySettings& settings)
{
    LDAPAccount account;
    account.login = stream.read_wstring();
    account.password.read(stream);
    settings.account = account;
}

void write_directories(FormatStream& stream, const LDAPDirectorySettings& settings)
{
    settings.directories.write(stream);
}

void read_directories(FormatStream& stream, LDAPDirectorySettings& settings)
{
    settings.directories.add(stream);
}

constexpr struct Option {
    uint16_t type;
    void (*write)(FormatStream&, const LDAPDirectorySettings&);
    void (*read)(FormatStream&, LDAPDirectorySettings&);
} Options[] = {
    {1, write_priority, read_priority},
    {2, write_account, read_account},
    {3, write_directories, read_directories},
};

const Option& option_of(uint16_t type)
{
    for (const Option& option : Options) {
        if (option.type == type)
            return option;
    }
    throw ErrorCodeException(Error::UnsupportedVersion, "Unsupported option type %d", type);
}
}

ErrorCode LDAPDirectorySettings::encode(const LDAPDirectorySettings& settings, std::vector<uint8_t>& blob)
try {
    blob.clear();
    if (settings.directories.empty())
        return Error::Success;

    StreamBuffer buffer;
    FormatStream(&buffer).write_u16(FormatVersion);
    XorFilter masked(buffer);
    FormatStream stream(&masked);
    for (const Option& option : Options) {
        stream.write_u16(option.type);
        option.write(stream, settings);
    }
    stream.write_u16(EndOfOptions);
    blob = std::move(buffer.bytes());
    return Error::Success;
} catch (const ErrorCodeException& failure) {
    return failure.code();
}

ErrorCode LDAPDirectorySettings::decode(LDAPDirectorySettings& settings, const std::vector<uint8_t>& blob)
try {
    settings.directories.clear();
    if (blob.empty())
        return Error::Success;

    StreamBuffer buffer(blob);
    const uint16_t version = FormatStream(&buffer).read_u16();
    if (version != FormatVersion)
        throw ErrorCodeException(Error::UnsupportedVersion, "LdapSettings version '%d' not supported", version);
    XorFilter masked(buffer);
    FormatStream stream(&masked);
    for (uint16_t type; (type = stream.read_u16()) != EndOfOptions;)
        option_of(type).read(stream, settings);
    return Error::Success;
} catch (const ErrorCodeException& failure) {
    return failure.code();
}
