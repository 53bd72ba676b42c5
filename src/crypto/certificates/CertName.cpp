#include "crypto/certificates/CertName.h"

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

std::wstring cert_common_name(const CERT_NAME_BLOB& name)
{
    return common_name_of_text(cert_name_text(name, CERT_X500_NAME_STR));
}

std::wstring common_name_of_text(const std::wstring& x500_text)
{
    static constexpr wchar_t Key[] = L"CN=";
    std::wstring found;
    size_t position = 0;
    while ((position = x500_text.find(Key, position)) != std::wstring::npos) {
        position += std::size(Key) - 1;
        const size_t end = x500_text.find(L',', position);
        found = x500_text.substr(position, end == std::wstring::npos ? end : end - position);
        if (end == std::wstring::npos)
            break;
        position = end;
    }
    return found;
}
