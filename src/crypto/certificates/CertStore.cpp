#include "crypto/certificates/CertStore.h"

#include "common/results/ErrorCodeException.h"
#include "common/streams/File.h"
#include "common/streams/XorFilter.h"

namespace {
constexpr DWORD Encoding = X509_ASN_ENCODING | PKCS_7_ASN_ENCODING;

// Moves a found context into `found`; the context is used up.
int take_found(PCCERT_CONTEXT context, Cert& found)
{
    if (!context)
        return GetLastError() == DWORD(CRYPT_E_NOT_FOUND) ? CertStore::NotFound : CertStore::Failed;
    const int result = found.attach(context);
    CertFreeCertificateContext(context);
    return result == 0 ? CertStore::Found : CertStore::Failed;
}
}

void CertStore::close()
{
    end_enum();
    if (m_store)
        CertCloseStore(m_store, CERT_CLOSE_STORE_CHECK_FLAG);
    m_store = nullptr;
}

KeyAtHand key_at_hand(CertStoreKind owner, const CertID& id)
{
    CertStore store;
    Cert cert;
    if (store.open(CertStoreID(owner, L"MY"), false) != 0 || store.find_by_id(id, cert) != CertStore::Found || !cert.has_private_key())
        return KeyAtHand::None;
    return cert.can_open_keys() ? KeyAtHand::Opens : KeyAtHand::Useless;
}

int CertStore::open(const CertStoreID& id, bool writable)
{
    close();
    m_store = CertOpenStore(LPCSTR(uintptr_t(id.provider())), 0, 0, id.open_flags(writable), id.store_para());
    return m_store ? 0 : -1;
}

int CertStore::open_pkcs7(const void* message, size_t size)
{
    close();
    const CRYPT_DATA_BLOB blob{DWORD(size), static_cast<BYTE*>(const_cast<void*>(message))};
    m_store = CertOpenStore(CERT_STORE_PROV_PKCS7, Encoding, 0, 0, &blob);
    return m_store ? 0 : -1;
}

int CertStore::open_file(const std::wstring& path)
{
    close();
    m_store = CertOpenStore(CERT_STORE_PROV_FILENAME_W, Encoding, 0, CERT_STORE_READONLY_FLAG | CERT_STORE_OPEN_EXISTING_FLAG,
                            path.c_str());
    return m_store ? 0 : -1;
}

int CertStore::save_pkcs7(std::vector<uint8_t>& message) const
{
    CRYPT_DATA_BLOB blob{};
    if (!m_store || !CertSaveStore(m_store, Encoding, CERT_STORE_SAVE_AS_PKCS7, CERT_STORE_SAVE_TO_MEMORY, &blob, 0))
        return -1;
    message.resize(blob.cbData);
    blob.pbData = message.data();
    if (!CertSaveStore(m_store, Encoding, CERT_STORE_SAVE_AS_PKCS7, CERT_STORE_SAVE_TO_MEMORY, &blob, 0))
        return -1;
    message.resize(blob.cbData);
    return 0;
}

int CertStore::save_file(const std::wstring& path) const
{
    void* name = const_cast<wchar_t*>(path.c_str());
    return m_store && CertSaveStore(m_store, Encoding, CERT_STORE_SAVE_AS_PKCS7, CERT_STORE_SAVE_TO_FILENAME_W, name, 0) ? 0 : -1;
}

int CertStore::save_to_file(const std::wstring& path) const
{
    std::vector<uint8_t> message;
    if (save_pkcs7(message) != 0)
        return -1;
    File file;
    if (file.create(path, File::WriteOnly, true) != Error::Success)
        return -1;
    XorFilter masked(file);
    if (masked.write(message.data(), message.size()) != Error::Success)
        return -1;
    return file.close() == Error::Success ? 0 : -1;
}

int CertStore::load_from_file(const std::wstring& path)
{
    File file;
    if (file.open(path, File::ReadOnly) != Error::Success)
        return -1;
    std::vector<uint8_t> message(file.size());
    XorFilter masked(file);
    if (read_full(masked, message.data(), message.size()) != Error::Success)
        return -1;
    open_pkcs7(message.data(), message.size());
    return 0;
}

int CertStore::add(const Cert& cert)
{
    return m_store && CertAddCertificateContextToStore(m_store, cert.context(), CERT_STORE_ADD_REPLACE_EXISTING, nullptr) ? 0 : -1;
}

void CertStore::remove_by_id(const CertID& id)
{
    if (!m_store)
        return;
    const CERT_INFO info = id.to_cert_info();
    PCCERT_CONTEXT found = CertFindCertificateInStore(m_store, Encoding, 0, CERT_FIND_SUBJECT_CERT, &info, nullptr);
    if (found && CertDeleteCertificateFromStore(found)) // frees it too
        CertControlStore(m_store, 0, CERT_STORE_CTRL_COMMIT, nullptr); // or it comes back while others have the store open
}

int CertStore::read(Cert& cert)
{
    if (!m_store)
        return Failed;
    m_position = CertEnumCertificatesInStore(m_store, m_position);
    if (!m_position)
        return GetLastError() == DWORD(CRYPT_E_NOT_FOUND) ? NotFound : Failed;
    return cert.attach(m_position) == 0 ? Found : Failed;
}

void CertStore::end_enum()
{
    if (m_position)
        CertFreeCertificateContext(m_position);
    m_position = nullptr;
}

int CertStore::find_by_id(const CertID& id, Cert& found) const
{
    if (!m_store)
        return Failed;
    const CERT_INFO info = id.to_cert_info();
    return take_found(CertFindCertificateInStore(m_store, Encoding, 0, CERT_FIND_SUBJECT_CERT, &info, nullptr), found);
}

int CertStore::find_by_key_id(const std::vector<uint8_t>& key_id, Cert& found) const
{
    if (!m_store)
        return Failed;
    const CRYPT_HASH_BLOB blob{DWORD(key_id.size()), const_cast<BYTE*>(key_id.data())};
    return take_found(CertFindCertificateInStore(m_store, 0, 0, CERT_FIND_KEY_IDENTIFIER, &blob, nullptr), found);
}

int CertStore::find_by_cert_info(const CERT_INFO& info, Cert& found) const
{
    if (!m_store)
        return Failed;
    return take_found(CertGetSubjectCertificateFromStore(m_store, Encoding, const_cast<CERT_INFO*>(&info)), found);
}

template <typename Condition>
int CertStore::find_all(CertList& found, Condition condition)
{
    end_enum();
    Cert cert;
    int result;
    while ((result = read(cert)) == Found) {
        if (condition(cert))
            found.push_back(cert);
    }
    end_enum();
    return result == NotFound ? 0 : -1;
}

int CertStore::find_by_serial(const std::string& hex, CertList& found)
{
    return find_all(found, [&](const Cert& cert) { return cert.has_serial(hex); });
}

int CertStore::find_by_name(const std::wstring& subject_name, CertList& found)
{
    return find_all(found, [&](const Cert& cert) { return cert.has_subject_name(subject_name); });
}

void CertStore::save_as_pkcs7(const CertList& list, IOStream& stream)
{
    CertStore store;
    if (store.open(CertStoreID(MemoryStore), true) != 0)
        throw ErrorCodeException(Error::Failure, "CertStore::open() failed");
    for (const Cert& cert : list) {
        if (store.add(cert) != 0)
            throw ErrorCodeException(Error::Failure, "CertStore::add() failed");
    }
    std::vector<uint8_t> message;
    if (store.save_pkcs7(message) != 0)
        throw ErrorCodeException(Error::Failure, "CertStore::save_as_pkcs7() failed");
    FormatStream(&stream).write_bytes(message);
}

void CertStore::load_as_pkcs7(CertList& list, IOStream& stream)
{
    const std::vector<uint8_t> message = FormatStream(&stream).read_bytes();
    CertStore store;
    if (store.open_pkcs7(message.data(), message.size()) != 0)
        throw ErrorCodeException(Error::Failure, "CertStore::load_as_pkcs7() failed");
    list.clear();
    for (Cert cert; store.read(cert) == Found;)
        list.push_back(cert);
}
