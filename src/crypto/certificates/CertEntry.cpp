#include "crypto/certificates/CertEntry.h"

#include "common/results/ErrorCodeException.h"
#include "common/values/FileTime.h"
#include "crypto/certificates/Cert.h"
#include "crypto/certificates/CertName.h"

void CertKeyEntry::assign_from_cert(const Cert& cert)
{
    const CERT_INFO& info = *cert.context()->pCertInfo;
    id = CertID(info.Issuer, info.SerialNumber);
    subject.assign_raw(info.Subject);
    valid_from = info.NotBefore;
    valid_to = info.NotAfter;
}

std::wstring CertKeyEntry::subject_text() const
{
    return cert_name_text(subject.raw(), CERT_SIMPLE_NAME_STR);
}

std::wstring CertKeyEntry::subject_cn() const
{
    return cert_common_name(subject.raw());
}

std::string CertKeyEntry::valid_from_text() const
{
    return filetime_to_local_text(valid_from);
}

std::string CertKeyEntry::valid_to_text() const
{
    return filetime_to_local_text(valid_to);
}

void CertKeyEntry::write_old(FormatStream& stream) const
{
    id.write(stream);
    subject.write(stream);
    for (const FILETIME& time : {valid_from, valid_to}) {
        stream.write_u32(time.dwLowDateTime);
        stream.write_u32(time.dwHighDateTime);
    }
}

void CertKeyEntry::read_old(FormatStream& stream)
{
    id.read(stream);
    subject.read(stream);
    for (FILETIME* time : {&valid_from, &valid_to}) {
        time->dwLowDateTime = stream.read_u32();
        time->dwHighDateTime = stream.read_u32();
    }
}

void CertEntry::assign_from_cert(const Cert& cert)
{
    CertKeyEntry::assign_from_cert(cert);
    key_id = cert_key_identifier(cert);
    if (key_id.empty())
        key_id_type = KeyIdType::None;
    else
        key_id_type = cert_has_extension(cert, szOID_SUBJECT_KEY_IDENTIFIER) ? KeyIdType::Extension : KeyIdType::Computed;
}

void CertEntry::write(FormatStream& stream) const
{
    write_old(stream);
    stream.write_u8(uint8_t(key_id_type));
    if (key_id_type != KeyIdType::None)
        stream.write_bytes(key_id);
}

void CertEntry::read(FormatStream& stream)
{
    read_old(stream);
    key_id.clear();
    const uint8_t type = stream.read_u8();
    if (type > uint8_t(KeyIdType::Computed))
        throw ErrorCodeException(Error::MalformedData, "Error: wrong KeyIdType value");
    key_id_type = KeyIdType(type);
    if (key_id_type != KeyIdType::None)
        key_id = stream.read_bytes();
}
