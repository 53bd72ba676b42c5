#include "crypto/keys/CipherGost.h"

#include <algorithm>
#include <span>

// Behind the encrypted data stand, with little-endian lengths:
//   16 bit length, the session key's initialisation vector
//   60 bytes of the session key's SIMPLEBLOB, which ends with parameters that are always the same
//   16 bit length, the ephemeral public key
//   16 bit length of all this, itself included
//    8 bit format, 1
namespace {
constexpr DWORD GostProviderType = 75;
constexpr ALG_ID EphemeralKey = 0xAA25;
constexpr ALG_ID SessionKey = 0x661E;
constexpr DWORD ExportAlgorithm = 0x661F;
constexpr uint8_t FormatByte = 1;
constexpr size_t StoredBlobLength = 60;
constexpr size_t LengthField = 2;
constexpr size_t VectorLength = 8; // what a provider reads, whatever length was stored

// The identifier 1.2.643.2.2.31.1 in a DER sequence.
constexpr uint8_t BlobParameters[] = {0x30, 0x09, 0x06, 0x07, 0x2A, 0x85, 0x03, 0x02, 0x02, 0x1F, 0x01};

void append(SecretBytes& data, std::span<const uint8_t> bytes)
{
    data.insert(data.end(), bytes.begin(), bytes.end());
}

void append_length(SecretBytes& data, size_t length)
{
    data.push_back(uint8_t(length));
    data.push_back(uint8_t(length >> 8));
}

size_t length_at(std::span<const uint8_t> bytes)
{
    return bytes[0] | bytes[1] << 8;
}

struct Trailer {
    std::vector<uint8_t> vector;
    std::vector<uint8_t> session_blob;
    std::vector<uint8_t> public_blob;
    size_t length = 0;
};

// Takes `count` bytes from the front; false when there are fewer.
bool take(std::span<const uint8_t>& rest, size_t count, std::vector<uint8_t>& taken)
{
    if (rest.size() < count)
        return false;
    taken.assign(rest.begin(), rest.begin() + count);
    rest = rest.subspan(count);
    return true;
}

bool take_with_length(std::span<const uint8_t>& rest, std::vector<uint8_t>& taken)
{
    if (rest.size() < LengthField)
        return false;
    const size_t length = length_at(rest);
    rest = rest.subspan(LengthField);
    return take(rest, length, taken);
}

// `data` ends before the format byte.
ErrorCode read_trailer(std::span<const uint8_t> data, Trailer& trailer)
{
    if (data.size() < LengthField)
        return Error::MalformedData;
    trailer.length = length_at(data.last(LengthField));
    if (trailer.length < LengthField || trailer.length > data.size())
        return Error::MalformedData;
    auto rest = data.last(trailer.length).first(trailer.length - LengthField);
    const bool whole = take_with_length(rest, trailer.vector) && take(rest, StoredBlobLength, trailer.session_blob)
                       && take_with_length(rest, trailer.public_blob) && rest.empty() && trailer.vector.size() >= VectorLength;
    if (!whole)
        return Error::MalformedData;
    trailer.session_blob.insert(trailer.session_blob.end(), std::begin(BlobParameters), std::end(BlobParameters));
    return Error::Success;
}
}

ErrorCode CipherGost::wrap(SecretBytes& data) const
{
    if (data.empty())
        return Error::Success;
    CryptProvider provider;
    DWORD type = 0;
    CryptKey recipient(m_calls);
    if (const ErrorCode result = open_public_key(provider, type, recipient); result != Error::Success)
        return result;
    if (type != GostProviderType)
        return Error::UnsupportedCertificate;

    CryptKey ephemeral(m_calls);
    std::vector<uint8_t> recipient_blob;
    CryptKey agreement(m_calls);
    CryptKey session(m_calls);
    if (!m_calls.generate_key(provider.handle(), EphemeralKey, CRYPT_EXPORTABLE, ephemeral.receive())
        || export_key(recipient, 0, PUBLICKEYBLOB, recipient_blob) != Error::Success
        || agree_on_key(provider, recipient_blob, ephemeral, agreement) != Error::Success
        || !m_calls.generate_key(provider.handle(), SessionKey, CRYPT_EXPORTABLE, session.receive()))
        return Error::Failure;

    SecretBytes wrapped = data;
    DWORD length = DWORD(wrapped.size());
    std::vector<uint8_t> vector;
    std::vector<uint8_t> session_blob;
    std::vector<uint8_t> ephemeral_blob;
    if (read_vector(session, vector) != Error::Success
        || !m_calls.encrypt(session, 0, TRUE, 0, wrapped.data(), &length, length) || length != wrapped.size()
        || export_key(session, agreement, SIMPLEBLOB, session_blob) != Error::Success || session_blob.size() < StoredBlobLength
        || export_key(ephemeral, 0, PUBLICKEYBLOB, ephemeral_blob) != Error::Success)
        return Error::Failure;

    append_length(wrapped, vector.size());
    append(wrapped, vector);
    append(wrapped, std::span(session_blob).first(StoredBlobLength));
    append_length(wrapped, ephemeral_blob.size());
    append(wrapped, ephemeral_blob);
    append_length(wrapped, wrapped.size() - data.size() + LengthField);
    wrapped.push_back(FormatByte);
    data = std::move(wrapped);
    return Error::Success;
}

ErrorCode CipherGost::unwrap(SecretBytes& data) const
{
    CryptProvider provider;
    CryptKey own_key(m_calls);
    if (const ErrorCode result = open_private_key(provider, own_key); result != Error::Success)
        return result;
    if (data.empty())
        return Error::MalformedData;
    if (data.back() != FormatByte)
        return Error::UnsupportedVersion;
    Trailer trailer;
    if (const ErrorCode result = read_trailer(std::span(data).first(data.size() - 1), trailer); result != Error::Success)
        return result;

    CryptKey agreement(m_calls);
    CryptKey session(m_calls);
    if (agree_on_key(provider, trailer.public_blob, own_key, agreement) != Error::Success
        || !m_calls.import_key(provider.handle(), trailer.session_blob.data(), DWORD(trailer.session_blob.size()), agreement, 0,
                               session.receive())
        || !m_calls.set_key_param(session, KP_IV, trailer.vector.data(), 0))
        return Error::Failure;

    SecretBytes plain(data.begin(), data.end() - trailer.length - 1);
    DWORD length = DWORD(plain.size());
    if (!m_calls.decrypt(session, 0, TRUE, 0, plain.data(), &length) || length > plain.size())
        return Error::Failure;
    plain.resize(length);
    data = std::move(plain);
    return Error::Success;
}

ErrorCode CipherGost::agree_on_key(const CryptProvider& provider, const std::vector<uint8_t>& public_blob, HCRYPTKEY own_key,
                                   CryptKey& agreement) const
{
    DWORD algorithm = ExportAlgorithm;
    const bool done = m_calls.import_key(provider.handle(), public_blob.data(), DWORD(public_blob.size()), own_key, 0, agreement.receive())
                      && m_calls.set_key_param(agreement, KP_ALGID, reinterpret_cast<BYTE*>(&algorithm), 0);
    return done ? Error::Success : Error::Failure;
}

ErrorCode CipherGost::read_vector(HCRYPTKEY session, std::vector<uint8_t>& vector) const
{
    DWORD size = 0;
    if (!m_calls.get_key_param(session, KP_IV, nullptr, &size, 0))
        return Error::Failure;
    vector.resize(size);
    if (!m_calls.get_key_param(session, KP_IV, vector.data(), &size, 0))
        return Error::Failure;
    vector.resize(size);
    return Error::Success;
}

ErrorCode CipherGost::export_key(HCRYPTKEY key, HCRYPTKEY protector, DWORD blob_type, std::vector<uint8_t>& blob) const
{
    DWORD size = 0;
    if (!m_calls.export_key(key, protector, blob_type, 0, nullptr, &size))
        return Error::Failure;
    blob.resize(size);
    if (!m_calls.export_key(key, protector, blob_type, 0, blob.data(), &size))
        return Error::Failure;
    blob.resize(size);
    return Error::Success;
}
