#include "crypto/certificates/Cert.h"

#include "common/memory/LocalMemory.h"
#include "common/results/ErrorCodeException.h"
#include "common/streams/File.h"
#include "common/values/FileTime.h"
#include "common/text/Hexadecimal.h"
#include "crypto/certificates/CertName.h"
#include "crypto/certificates/CertStore.h"
#include "crypto/certificates/CryptProvider.h"

#include <algorithm>
#include <cstring>
#include <ncrypt.h>
#include <stdexcept>

namespace {
constexpr DWORD Encoding = X509_ASN_ENCODING | PKCS_7_ASN_ENCODING;
constexpr size_t LongestSerialText = 20; // bytes

std::vector<uint8_t> property(PCCERT_CONTEXT context, DWORD id)
{
    DWORD size = 0;
    if (!CertGetCertificateContextProperty(context, id, nullptr, &size))
        return {};
    std::vector<uint8_t> value(size);
    if (!CertGetCertificateContextProperty(context, id, value.data(), &size))
        return {};
    value.resize(size);
    return value;
}

std::wstring display_name(PCCERT_CONTEXT context, DWORD flags)
{
    const DWORD size = CertGetNameStringW(context, CERT_NAME_SIMPLE_DISPLAY_TYPE, flags, nullptr, nullptr, 0);
    std::wstring name(size, L'\0');
    CertGetNameStringW(context, CERT_NAME_SIMPLE_DISPLAY_TYPE, flags, nullptr, name.data(), size);
    name.resize(size > 0 ? size - 1 : 0); // without the terminator
    return name;
}

template <typename Value>
LocalMemory<Value> decode(const CERT_EXTENSION& extension, LPCSTR structure)
{
    void* value = nullptr;
    DWORD size = 0;
    CryptDecodeObjectEx(Encoding, structure, extension.Value.pbData, extension.Value.cbData,
                        CRYPT_DECODE_ALLOC_FLAG | CRYPT_DECODE_NOCOPY_FLAG, nullptr, &value, &size);
    return LocalMemory<Value>(static_cast<Value*>(value));
}

const CERT_EXTENSION* find_extension(const CERT_INFO& info, const char* object_identifier)
{
    return CertFindExtension(object_identifier, info.cExtension, info.rgExtension);
}

// Others ask for a card.
bool keeps_keys_on_disk(const wchar_t* provider)
{
    static constexpr std::wstring_view Providers[] = {MS_DEF_PROV_W,          MS_ENHANCED_PROV_W,    MS_STRONG_PROV_W,
                                                      MS_ENH_RSA_AES_PROV_W, MS_KEY_STORAGE_PROVIDER};
    return provider && std::ranges::find(Providers, provider) != std::end(Providers);
}

bool names(const CERT_INFO& info, CERT_NAME_BLOB& issuer, CRYPT_INTEGER_BLOB& serial)
{
    return CertCompareCertificateName(Encoding, &issuer, const_cast<CERT_NAME_BLOB*>(&info.Issuer))
           && CertCompareIntegerBlob(&serial, const_cast<CRYPT_INTEGER_BLOB*>(&info.SerialNumber));
}
}

Cert::Cert(const Cert& other)
{
    *this = other;
}

Cert& Cert::operator=(const Cert& other)
{
    if (this == &other)
        return *this;
    clear();
    if (!other.is_empty() && attach(other.m_context) != 0)
        throw std::runtime_error("Cert::copy: Unable to copy certificate.");
    return *this;
}

Cert& Cert::operator=(Cert&& other) noexcept
{
    if (this != &other) {
        clear();
        m_context = std::exchange(other.m_context, nullptr);
    }
    return *this;
}

int Cert::attach(PCCERT_CONTEXT context)
{
    // The new reference first: the context may be the one that is held already.
    const PCCERT_CONTEXT reference = context ? CertDuplicateCertificateContext(context) : nullptr;
    clear();
    m_context = reference;
    return reference ? 0 : -1;
}

void Cert::clear()
{
    if (m_context)
        CertFreeCertificateContext(m_context);
    m_context = nullptr;
}

PCCERT_CONTEXT Cert::context() const
{
    if (!m_context)
        throw std::logic_error("Cert: Error: Not inited (find_cert() or load())");
    return m_context;
}

int Cert::load(const std::wstring& path)
{
    CertStore store;
    return store.open_file(path) == 0 && store.read(*this) == CertStore::Found ? 0 : -1;
}

int Cert::load_pfx_file(const std::wstring& path, const std::wstring& password)
{
    File file;
    if (file.open(path, File::ReadOnly) != Error::Success)
        return -1;
    std::vector<uint8_t> content(file.size());
    if (read_full(file, content.data(), content.size()) != Error::Success)
        return -1;
    return load_pfx(content.data(), content.size(), password);
}

int Cert::load_pfx(const void* data, size_t size, const std::wstring& password)
{
    clear();
    CRYPT_DATA_BLOB blob{DWORD(size), static_cast<BYTE*>(const_cast<void*>(data))};
    const HCERTSTORE store = PFXImportCertStore(&blob, password.c_str(), CRYPT_EXPORTABLE);
    if (!store)
        return -1;
    m_context = CertEnumCertificatesInStore(store, nullptr); // keeps what it needs of the store
    CertCloseStore(store, 0);
    return m_context ? 0 : -1;
}

int Cert::export_pfx(void* buffer, size_t size, const std::wstring& password) const
{
    const PCCERT_CONTEXT cert = context();
    const HCERTSTORE store = CertOpenStore(CERT_STORE_PROV_MEMORY, 0, 0, 0, nullptr);
    if (!store)
        return -1;
    CRYPT_DATA_BLOB blob{DWORD(size), static_cast<BYTE*>(buffer)};
    const bool done = CertAddCertificateContextToStore(store, cert, CERT_STORE_ADD_NEW, nullptr)
                      && PFXExportCertStore(store, &blob, password.c_str(), EXPORT_PRIVATE_KEYS);
    CertCloseStore(store, 0);
    return done ? int(blob.cbData) : -1;
}

int Cert::delete_key_container()
{
    if (is_empty())
        return -1;
    const std::vector<uint8_t> value = property(m_context, CERT_KEY_PROV_INFO_PROP_ID);
    if (value.empty())
        return -1;
    const auto& key = *reinterpret_cast<const CRYPT_KEY_PROV_INFO*>(value.data());
    // The computer's containers and the user's can have the same names.
    const DWORD flags = CRYPT_DELETEKEYSET | (key.dwFlags & CRYPT_MACHINE_KEYSET);
    HCRYPTPROV none = 0;
    return CryptAcquireContextW(&none, key.pwszContainerName, key.pwszProvName, key.dwProvType, flags) ? 0 : -1;
}

CertID Cert::get_cert_id() const
{
    const CERT_INFO& info = *context()->pCertInfo;
    return CertID(info.Issuer, info.SerialNumber);
}

std::wstring Cert::get_subject_text() const
{
    return cert_name_text(context()->pCertInfo->Subject, CERT_SIMPLE_NAME_STR);
}

std::wstring Cert::get_subject_name() const
{
    return display_name(context(), 0);
}

std::wstring Cert::get_issuer_text() const
{
    return cert_name_text(context()->pCertInfo->Issuer, CERT_SIMPLE_NAME_STR);
}

std::wstring Cert::get_issuer_name() const
{
    return display_name(context(), CERT_NAME_ISSUER_FLAG);
}

bool Cert::has_subject_name(const std::wstring& name) const
{
    return get_subject_name() == name;
}

std::string Cert::get_valid_from_text() const
{
    return filetime_to_local_text(context()->pCertInfo->NotBefore);
}

std::string Cert::get_valid_to_text() const
{
    return filetime_to_local_text(context()->pCertInfo->NotAfter);
}

uint64_t Cert::get_valid_to() const
{
    return filetime_value(context()->pCertInfo->NotAfter);
}

std::vector<uint8_t> Cert::get_serial() const
{
    const CRYPT_INTEGER_BLOB& serial = context()->pCertInfo->SerialNumber;
    return {std::make_reverse_iterator(serial.pbData + serial.cbData), std::make_reverse_iterator(serial.pbData)};
}

std::string Cert::get_serial_text() const
{
    const CertID id = get_cert_id();
    return id.serial.length() > LongestSerialText ? std::string() : id.serial_text();
}

std::string Cert::get_serial_hex() const
{
    const std::vector<uint8_t> serial = get_serial();
    return serial.size() > LongestSerialText ? std::string() : bytes_to_hex_string(serial.data(), serial.size());
}

bool Cert::has_serial(const std::string& hex) const
{
    const std::string own = get_serial_hex();
    return !own.empty() && own.size() == hex.size() && _stricmp(own.c_str(), hex.c_str()) == 0;
}

uint32_t Cert::get_public_key_length() const
{
    return CertGetPublicKeyLength(Encoding, const_cast<CERT_PUBLIC_KEY_INFO*>(&context()->pCertInfo->SubjectPublicKeyInfo));
}

const CRYPT_BIT_BLOB& Cert::get_public_key() const
{
    return context()->pCertInfo->SubjectPublicKeyInfo.PublicKey;
}

std::vector<uint8_t> Cert::export_public_key() const
{
    CryptProvider provider;
    provider.acquire_for_cert(*this);
    HCRYPTKEY key = 0;
    if (!CryptImportPublicKeyInfo(provider.handle(), Encoding, &m_context->pCertInfo->SubjectPublicKeyInfo, &key))
        return {};
    std::vector<uint8_t> blob;
    DWORD size = 0;
    if (CryptExportKey(key, 0, PUBLICKEYBLOB, 0, nullptr, &size)) {
        blob.resize(size);
        blob.resize(CryptExportKey(key, 0, PUBLICKEYBLOB, 0, blob.data(), &size) ? size : 0);
    }
    CryptDestroyKey(key);
    return blob;
}

ALG_ID Cert::get_public_key_alg_id() const
{
    return CertOIDToAlgId(context()->pCertInfo->SubjectPublicKeyInfo.Algorithm.pszObjId);
}

CertKeyAlgorithm Cert::key_algorithm() const
{
    static constexpr char Gost[] = "1.2.643.2.2.19";
    const char* identifier = context()->pCertInfo->SubjectPublicKeyInfo.Algorithm.pszObjId;
    if (std::strcmp(identifier, Gost) == 0)
        return CertKeyAlgorithm::GostR3410;
    return std::strcmp(identifier, szOID_RSA_RSA) == 0 ? CertKeyAlgorithm::Rsa : CertKeyAlgorithm::Other;
}

bool Cert::has_private_key() const
{
    DWORD size = 0;
    return CertGetCertificateContextProperty(context(), CERT_KEY_PROV_INFO_PROP_ID, nullptr, &size);
}

bool Cert::has_key_spec(int which) const
{
    const DWORD wanted = which == SignatureKey ? AT_SIGNATURE : AT_KEYEXCHANGE;
    DWORD key_spec = 0;
    DWORD size = sizeof key_spec;
    if (CertGetCertificateContextProperty(context(), CERT_KEY_SPEC_PROP_ID, &key_spec, &size))
        return covers_key_spec(key_spec, wanted);

    // Where the system takes the property from, should it not derive it by itself.
    const std::vector<uint8_t> link = property(m_context, CERT_KEY_PROV_INFO_PROP_ID);
    return !link.empty() && covers_key_spec(reinterpret_cast<const CRYPT_KEY_PROV_INFO*>(link.data())->dwKeySpec, wanted);
}

bool Cert::has_cng_key() const
{
    const std::vector<uint8_t> link = property(context(), CERT_KEY_PROV_INFO_PROP_ID);
    return !link.empty() && reinterpret_cast<const CRYPT_KEY_PROV_INFO*>(link.data())->dwProvType == 0;
}

// As after an import without the key, or when the user's profile was made anew.
bool Cert::has_lost_key() const
{
    const std::vector<uint8_t> link = property(context(), CERT_KEY_PROV_INFO_PROP_ID);
    if (link.empty() || !keeps_keys_on_disk(reinterpret_cast<const CRYPT_KEY_PROV_INFO*>(link.data())->pwszProvName))
        return false;
    const bool is_cng = has_cng_key();
    const DWORD flags = CRYPT_ACQUIRE_SILENT_FLAG | CRYPT_ACQUIRE_COMPARE_KEY_FLAG | (is_cng ? CRYPT_ACQUIRE_ONLY_NCRYPT_KEY_FLAG : 0);
    HCRYPTPROV_OR_NCRYPT_KEY_HANDLE key = 0;
    DWORD key_spec = 0;
    BOOL must_free = FALSE;
    if (!CryptAcquireCertificatePrivateKey(m_context, flags, nullptr, &key, &key_spec, &must_free)) {
        const DWORD error = GetLastError();
        return error == DWORD(NTE_BAD_KEYSET) || error == DWORD(NTE_NO_KEY) || error == DWORD(NTE_BAD_PUBLIC_KEY)
               || (error == DWORD(CRYPT_E_NO_KEY_PROPERTY) && !is_cng); // Wine's word for it
    }
    if (key_spec == CERT_NCRYPT_KEY_SPEC) {
        if (must_free)
            NCryptFreeObject(key);
        return false;
    }
    const CryptProvider container(key, must_free);
    HCRYPTKEY opener = 0; // of which an empty container has none
    if (!CryptGetUserKey(key, AT_KEYEXCHANGE, &opener))
        return GetLastError() == DWORD(NTE_NO_KEY);
    CryptDestroyKey(opener);
    return false;
}

bool Cert::can_open_keys() const
{
    const CertKeyAlgorithm algorithm = key_algorithm();
    if (algorithm == CertKeyAlgorithm::Other || !has_private_key() || has_lost_key())
        return false;
    if (!has_cng_key())
        return has_key_spec(ExchangeKey);
    // Such a key tells only when it is opened, which may ask for a card, what it is for. It is made for what the
    // certificate names.
    return algorithm == CertKeyAlgorithm::Rsa && !has_key_spec(SignatureKey)
           && (get_key_usage() & (CERT_KEY_ENCIPHERMENT_KEY_USAGE | CERT_DATA_ENCIPHERMENT_KEY_USAGE));
}

uint32_t Cert::get_key_usage() const
{
    BYTE usage[2] = {};
    if (!CertGetIntendedKeyUsage(Encoding, context()->pCertInfo, usage, sizeof usage))
        return NoKeyUsage;
    return usage[0] | usage[1] << 8;
}

bool Cert::has_efs_usage() const
{
    DWORD size = 0;
    if (!CertGetEnhancedKeyUsage(context(), 0, nullptr, &size))
        return false;
    std::vector<uint8_t> buffer(std::max<size_t>(size, sizeof(CERT_ENHKEY_USAGE)));
    auto& usages = *reinterpret_cast<CERT_ENHKEY_USAGE*>(buffer.data());
    if (!CertGetEnhancedKeyUsage(m_context, 0, &usages, &size))
        return false;
    const auto end = usages.rgpszUsageIdentifier + usages.cUsageIdentifier;
    return std::any_of(usages.rgpszUsageIdentifier, end,
                       [](const char* usage) { return std::strcmp(usage, szOID_KP_EFS) == 0; });
}

bool Cert::is_time_invalid() const
{
    return CertVerifyTimeValidity(nullptr, context()->pCertInfo) != 0;
}

bool Cert::is_chain_valid() const
{
    CERT_CHAIN_PARA any_usage{};
    any_usage.cbSize = sizeof any_usage;
    PCCERT_CHAIN_CONTEXT chain = nullptr;
    if (!CertGetCertificateChain(nullptr, context(), nullptr, nullptr, &any_usage, CERT_CHAIN_CACHE_END_CERT, nullptr, &chain))
        return false;
    const CERT_TRUST_STATUS status = chain->TrustStatus;
    CertFreeCertificateChain(chain);
    return status.dwErrorStatus == CERT_TRUST_NO_ERROR && status.dwInfoStatus != CERT_TRUST_IS_SELF_SIGNED;
}

Cert::Revocation Cert::check_revocation() const
{
    static constexpr struct {
        DWORD error;
        Revocation result;
    } Results[] = {
        {DWORD(CRYPT_E_REVOKED), Revoked},
        {DWORD(CRYPT_E_NO_REVOCATION_DLL), NoInformation},
        {DWORD(CRYPT_E_NO_REVOCATION_CHECK), NoInformation},
        {DWORD(CRYPT_E_NOT_IN_REVOCATION_DATABASE), NoInformation},
        {DWORD(CRYPT_E_REVOCATION_OFFLINE), ServerOffline},
    };

    void* certs[] = {const_cast<CERT_CONTEXT*>(context())};
    CERT_REVOCATION_PARA parameter{};
    parameter.cbSize = sizeof parameter;
    CERT_REVOCATION_STATUS status{};
    status.cbSize = sizeof status;
    if (CertVerifyRevocation(Encoding, CERT_CONTEXT_REVOCATION_TYPE, 1, certs, CERT_VERIFY_REV_CHAIN_FLAG, &parameter, &status))
        return NotRevoked;
    for (const auto& known : Results) {
        if (known.error == status.dwError)
            return known.result;
    }
    return CheckFailed;
}

bool Cert::is_own_key_identifier(const CRYPT_DATA_BLOB& identifier) const
{
    const std::vector<uint8_t> own = cert_key_identifier(*this);
    return !own.empty() && std::equal(own.begin(), own.end(), identifier.pbData, identifier.pbData + identifier.cbData);
}

bool Cert::is_self_issued() const
{
    CERT_INFO& info = *context()->pCertInfo;

    if (const CERT_EXTENSION* extension = find_extension(info, szOID_AUTHORITY_KEY_IDENTIFIER2)) {
        const auto authority = decode<CERT_AUTHORITY_KEY_ID2_INFO>(*extension, X509_AUTHORITY_KEY_ID2);
        if (!authority)
            return false;
        const CERT_ALT_NAME_INFO& issuers = authority->AuthorityCertIssuer;
        if (issuers.cAltEntry > 0 && authority->AuthorityCertSerialNumber.cbData > 0) {
            const auto end = issuers.rgAltEntry + issuers.cAltEntry;
            const auto issuer = std::find_if(issuers.rgAltEntry, end, [](const CERT_ALT_NAME_ENTRY& name) {
                return name.dwAltNameChoice == CERT_ALT_NAME_DIRECTORY_NAME;
            });
            return issuer != end && names(info, issuer->DirectoryName, authority->AuthorityCertSerialNumber);
        }
        return authority->KeyId.cbData == 0 || is_own_key_identifier(authority->KeyId);
    }

    if (const CERT_EXTENSION* extension = find_extension(info, szOID_AUTHORITY_KEY_IDENTIFIER)) {
        const auto authority = decode<CERT_AUTHORITY_KEY_ID_INFO>(*extension, X509_AUTHORITY_KEY_ID);
        if (!authority)
            return false;
        if (authority->CertIssuer.cbData > 0 && authority->CertSerialNumber.cbData > 0)
            return names(info, authority->CertIssuer, authority->CertSerialNumber);
        return authority->KeyId.cbData > 0 && is_own_key_identifier(authority->KeyId);
    }

    return CertCompareCertificateName(Encoding, &info.Subject, &info.Issuer);
}

void Cert::write(FormatStream& stream) const
{
    const std::vector<uint8_t> message = cert_to_pkcs7(*this);
    if (message.size() > UINT16_MAX)
        throw ErrorCodeException(Error::InvalidArgument, "CertStore::save_pkcs7() failed");
    stream.write_u16(uint16_t(message.size()));
    stream.write(message.data(), message.size());
}

void Cert::read(FormatStream& stream)
{
    *this = cert_from_pkcs7(stream.read_announced(stream.read_u16()));
}

bool Cert::operator==(const Cert& other) const
{
    return CertCompareCertificate(Encoding, context()->pCertInfo, other.context()->pCertInfo);
}

bool covers_key_spec(DWORD key_spec, DWORD wanted)
{
    return key_spec == wanted || key_spec == (AT_KEYEXCHANGE | AT_SIGNATURE);
}

bool cert_has_extension(const Cert& cert, const char* object_identifier)
{
    return find_extension(*cert.context()->pCertInfo, object_identifier) != nullptr;
}

std::vector<uint8_t> cert_key_identifier(const Cert& cert)
{
    return property(cert.context(), CERT_KEY_IDENTIFIER_PROP_ID);
}

std::vector<uint8_t> cert_to_pkcs7(const Cert& cert)
{
    CertStore store;
    if (store.open(CertStoreID(MemoryStore), true) != 0)
        throw std::runtime_error("CertStore::open() failed");
    if (store.add(cert) != 0)
        throw std::runtime_error("CertStore::add() failed");
    std::vector<uint8_t> message;
    if (store.save_pkcs7(message) != 0)
        throw std::runtime_error("CertStore::save_pkcs7() failed");
    return message;
}

Cert cert_from_pkcs7(const std::vector<uint8_t>& message)
{
    CertStore store;
    if (store.open_pkcs7(message.data(), message.size()) != 0)
        throw std::runtime_error("CertStore::open_pkcs7() failed");
    Cert cert;
    if (store.read(cert) != CertStore::Found)
        throw std::runtime_error("CertStore::read() failed");
    Cert other;
    if (store.read(other) != CertStore::NotFound)
        throw std::runtime_error("CertStore::read() failed: unwaited certificate");
    return cert;
}

ErrorCode cert_list_add_unique(CertList& list, const Cert& cert)
{
    if (std::find(list.begin(), list.end(), cert) != list.end())
        return Error::Busy;
    list.push_back(cert);
    return Error::Success;
}

void cert_list_remove_by_id(CertList& list, const CertID& id)
{
    const auto found = std::find_if(list.begin(), list.end(), [&](const Cert& cert) { return cert.get_cert_id() == id; });
    if (found != list.end())
        list.erase(found);
}

void cert_list_remove_all_of(CertList& list, const CertList& others)
{
    for (const Cert& other : others) {
        const auto found = std::find(list.begin(), list.end(), other);
        if (found != list.end())
            list.erase(found);
    }
}
