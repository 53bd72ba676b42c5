#include "protocol/messages/CertificateMessages.h"

#include "crypto/certificates/CertStore.h"

#include <stdexcept>

void MasterCertPage::AsOneMessage::write(FormatStream& stream, const MasterCertPage& page) const
{
    InnerStream inner(stream);
    CertStore::save_as_pkcs7(page.certificates, inner);
}

void MasterCertPage::AsOneMessage::read(FormatStream& stream, MasterCertPage& page) const
{
    InnerStream inner(stream);
    CertStore::load_as_pkcs7(page.certificates, inner);
}

const Cert& cert_list_at(const CertList& list, size_t index)
{
    if (index >= list.size())
        throw std::range_error("Index out of range.");
    return *std::next(list.begin(), index);
}
