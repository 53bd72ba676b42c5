#include "crypto/certificates/CertName.h"

#include "common/memory/LocalMemory.h"

#include <cstring>
#include <span>

std::wstring cert_name_text(const CERT_NAME_BLOB& name, DWORD form)
{
    if (name.cbData == 0)
        return {};

    CERT_NAME_BLOB blob = name;
    const DWORD size = CertNameToStrW(X509_ASN_ENCODING, &blob, form, nullptr, 0);
    std::wstring text(size, L'\0');
    const DWORD written = CertNameToStrW(X509_ASN_ENCODING, &blob, form, text.data(), size);
    text.resize(written > 0 ? written - 1 : 0); // without the terminator
    return text;
}

namespace {

// The system may or may not count the terminator.
std::wstring text_of(const CERT_RDN_VALUE_BLOB& value)
{
    const auto* text = reinterpret_cast<const wchar_t*>(value.pbData);
    return std::wstring(text, wcsnlen(text, value.cbData / sizeof(wchar_t)));
}

}

// Not from the name's text, where commas, quotes and equals signs may belong to a name.
std::wstring cert_common_name(const CERT_NAME_BLOB& name)
{
    CERT_NAME_INFO* decoded = nullptr;
    DWORD size = 0;
    if (!CryptDecodeObjectEx(X509_ASN_ENCODING, X509_UNICODE_NAME, name.pbData, name.cbData, CRYPT_DECODE_ALLOC_FLAG, nullptr,
                             &decoded, &size))
        return {};
    const LocalMemory<> owner(decoded);
    std::wstring found;
    for (const CERT_RDN& part : std::span(decoded->rgRDN, decoded->cRDN))
        for (const CERT_RDN_ATTR& attribute : std::span(part.rgRDNAttr, part.cRDNAttr))
            if (std::strcmp(attribute.pszObjId, szOID_COMMON_NAME) == 0)
                found = text_of(attribute.Value);
    return found;
}
