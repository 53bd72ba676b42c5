#include "protocol/records/SecurityPolicy.h"

#include "common/results/ErrorCodeException.h"
#include "crypto/certificates/CertStore.h"
#include "crypto/header/HashFilter.h"
#include "protocol/records/RecordFields.h"

namespace {

std::vector<uint8_t> take_digest(HashFilter& filter)
{
    std::vector<uint8_t> digest(Gost3411Size);
    filter.get_digest(digest.data(), digest.size());
    return digest;
}

}

void SecurityPolicy::set_permissions(const Permissions& permissions)
{
    m_permissions = permissions;
    m_changed = DateTime::now();
}

ErrorCode SecurityPolicy::add_certificate(const Cert& certificate)
{
    m_changed = DateTime::now();
    return cert_list_add_unique(m_certificates, certificate);
}

void SecurityPolicy::remove_certificate(const CertID& id)
{
    m_certificates.remove_if([&](const Cert& certificate) { return certificate.get_cert_id() == id; });
    m_changed = DateTime::now();
}

void SecurityPolicy::write(FormatStream& stream) const
{
    InnerStream target(stream);
    HashFilter filter(&target);
    FormatStream content(&filter);
    m_permissions.write(content);
    CertStore::save_as_pkcs7(m_certificates, filter);
    m_changed.write(content);

    const std::vector<uint8_t> digest = take_digest(filter);
    stream.write_count16(digest.size());
    stream.write(digest.data(), digest.size());
}

void SecurityPolicy::read(FormatStream& stream)
{
    InnerStream source(stream);
    HashFilter filter(&source);
    FormatStream content(&filter);
    m_permissions.read(content);
    CertStore::load_as_pkcs7(m_certificates, filter);
    m_changed.read(content);

    if (stream.read_announced(stream.read_u16()) != take_digest(filter))
        throw ErrorCodeException(Error::DigestMismatch, "SecurityPolicy::read() failed: wrong data hash");
}
