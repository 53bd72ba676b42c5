#include "tests/support/MadeCertificates.h"

#include "common/text/Hexadecimal.h"
#include "crypto/certificates/CryptProvider.h"

#include <algorithm>
#include <ncrypt.h>
#include <stdexcept>

namespace {
void require(bool done, const char* step)
{
    if (!done)
        throw std::runtime_error(step);
}

HCERTSTORE open_store(DWORD location)
{
    const HCERTSTORE store = CertOpenStore(CERT_STORE_PROV_SYSTEM_W, 0, 0, location, L"MY");
    require(store, "the personal store");
    return store;
}
}

std::wstring made_path(const std::wstring& file)
{
    return L"made\\" + file;
}

Cert made_cert(const std::wstring& name)
{
    Cert cert;
    require(cert.load(made_path(name + L".cer")) == 0, "the certificate's file");
    return cert;
}

CertList many_certs(const std::wstring& name, uint8_t count)
{
    const Cert model = made_cert(name);
    std::vector<uint8_t> encoded(model.context()->pbCertEncoded, model.context()->pbCertEncoded + model.context()->cbCertEncoded);
    const auto serial = std::ranges::search(encoded, model.get_serial()).begin();
    CertList certs;
    for (uint8_t number = 1; number <= count; ++number) {
        *serial = number;
        const PCCERT_CONTEXT context = CertCreateCertificateContext(X509_ASN_ENCODING, encoded.data(), DWORD(encoded.size()));
        require(certs.emplace_back().attach(context) == 0, "the certificate's copy");
        CertFreeCertificateContext(context);
    }
    return certs;
}

std::vector<uint8_t> private_key_of(const Cert& cert)
{
    CryptProvider provider;
    provider.acquire_for_cert(cert);
    HCRYPTKEY key = 0;
    require(CryptGetUserKey(provider.handle(), AT_KEYEXCHANGE, &key), "the imported key");
    DWORD size = 0;
    CryptExportKey(key, 0, PRIVATEKEYBLOB, 0, nullptr, &size);
    std::vector<uint8_t> blob(size);
    const bool done = CryptExportKey(key, 0, PRIVATEKEYBLOB, 0, blob.data(), &size);
    CryptDestroyKey(key);
    require(done, "the imported key's bytes");
    return blob;
}

Cert imported_cert(const std::wstring& name, DWORD key_spec)
{
    Cert cert;
    require(cert.load_pfx_file(made_path(name + L".pfx"), L"secret") == 0, "the certificate's PFX file");
    std::vector<uint8_t> key = private_key_of(cert);
    reinterpret_cast<BLOBHEADER*>(key.data())->aiKeyAlg = key_spec == AT_SIGNATURE ? CALG_RSA_SIGN : CALG_RSA_KEYX;

    std::wstring container = L"test-" + name;
    std::wstring provider_name = MS_ENHANCED_PROV_W;
    HCRYPTPROV handle = 0;
    CryptAcquireContextW(&handle, container.c_str(), provider_name.c_str(), PROV_RSA_FULL, CRYPT_DELETEKEYSET);
    require(CryptAcquireContextW(&handle, container.c_str(), provider_name.c_str(), PROV_RSA_FULL, CRYPT_NEWKEYSET), "the key container");
    const CryptProvider provider(handle, true);
    HCRYPTKEY copy = 0;
    require(CryptImportKey(handle, key.data(), DWORD(key.size()), 0, CRYPT_EXPORTABLE, &copy), "the key's copy");
    CryptDestroyKey(copy);

    CRYPT_KEY_PROV_INFO link{};
    link.pwszContainerName = container.data();
    link.pwszProvName = provider_name.data();
    link.dwProvType = PROV_RSA_FULL;
    link.dwKeySpec = key_spec;
    require(CertSetCertificateContextProperty(cert.context(), CERT_KEY_PROV_INFO_PROP_ID, 0, &link), "the link to the key");
    return cert;
}

Cert cert_with_cng_key(const std::wstring& name)
{
    const Cert cert = made_cert(name);
    std::wstring container = L"{1}", provider_name = MS_KEY_STORAGE_PROVIDER;
    CRYPT_KEY_PROV_INFO link{};
    link.pwszContainerName = container.data();
    link.pwszProvName = provider_name.data();
    require(CertSetCertificateContextProperty(cert.context(), CERT_KEY_PROV_INFO_PROP_ID, 0, &link), "the link to the key");
    return cert;
}

PersonalStore::PersonalStore(DWORD location) : m_location(location)
{
    CertCloseStore(open_store(location), 0);
}

void PersonalStore::add(const Cert& cert)
{
    const HCERTSTORE store = open_store(m_location);
    CertAddCertificateContextToStore(store, cert.context(), CERT_STORE_ADD_REPLACE_EXISTING, nullptr);
    CertCloseStore(store, 0); // only now can others see it
    m_added.push_back(cert);
}

// In the registry: Wine forgets what it deleted from a system store.
void PersonalStore::clear()
{
    const HKEY root = m_location == CERT_SYSTEM_STORE_LOCAL_MACHINE ? HKEY_LOCAL_MACHINE : HKEY_CURRENT_USER;
    const std::string folder = "Software\\Microsoft\\SystemCertificates\\MY\\Certificates\\";
    for (const Cert& cert : m_added) {
        uint8_t hash[20];
        DWORD size = sizeof hash;
        CertGetCertificateContextProperty(cert.context(), CERT_SHA1_HASH_PROP_ID, hash, &size);
        RegDeleteTreeA(root, (folder + bytes_to_hex_string(hash, size)).c_str());
    }
    m_added.clear();
}
