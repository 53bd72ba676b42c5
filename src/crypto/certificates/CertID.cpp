#include "crypto/certificates/CertID.h"

#include "common/text/Hexadecimal.h"
#include "crypto/certificates/CertName.h"

#include <iterator>

CERT_INFO CertID::to_cert_info() const
{
    CERT_INFO info{};
    info.Issuer = issuer.raw();
    info.SerialNumber = serial.raw();
    return info;
}

std::wstring CertID::issuer_text() const
{
    return cert_name_text(issuer.raw(), CERT_SIMPLE_NAME_STR);
}

std::wstring CertID::issuer_cn() const
{
    return cert_common_name(issuer.raw());
}

std::string CertID::serial_text() const
{
    const std::vector<uint8_t> bytes(std::make_reverse_iterator(serial.data() + serial.length()),
                                     std::make_reverse_iterator(serial.data()));
    std::string text(3 * bytes.size() + 1, '\0');
    text.resize(hex_encode(text.data(), text.size(), bytes.data(), bytes.size()));
    return text;
}

std::wstring CertID::description() const
{
    const std::string number = serial_text();
    return L"CA: " + issuer_text() + L"\nSN: " + std::wstring(number.begin(), number.end());
}

void CertID::write(FormatStream& stream) const
{
    issuer.write(stream);
    serial.write(stream);
}

void CertID::read(FormatStream& stream)
{
    issuer.read(stream);
    serial.read(stream);
}
