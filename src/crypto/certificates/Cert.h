// Cert.h
// One X.509 certificate: a counted reference to a CryptoAPI context, so copies are cheap.
// Operations on an empty Cert raise std::logic_error unless they say otherwise.
#pragma once

#include "crypto/certificates/CertEntry.h"

#include <list>
#include <utility>

enum class CertKeyAlgorithm { GostR3410 = 1, Rsa = 7, Other = 8 };

class Cert {
public:
    enum KeySpec { ExchangeKey = 0, SignatureKey = 1 };
    enum Revocation { NotRevoked = 0, NoInformation = 130, ServerOffline = 131, Revoked = 132, CheckFailed = 133 };
    static constexpr uint32_t NoKeyUsage = 0xFFFFFFFF;

    Cert() = default;
    Cert(const Cert& other);
    Cert(Cert&& other) noexcept : m_context(std::exchange(other.m_context, nullptr)) {}
    Cert& operator=(const Cert& other);
    Cert& operator=(Cert&& other) noexcept;
    ~Cert() { clear(); }

    // Takes a reference of its own. 0, or -1 without a context.
    int attach(PCCERT_CONTEXT context);
    void clear();
    bool is_empty() const { return m_context == nullptr; }
    PCCERT_CONTEXT context() const; // never null

    // 0 or -1. A failed import leaves the Cert empty, a file that cannot be read leaves it as it was.
    int load(const std::wstring& path);
    int load_pfx_file(const std::wstring& path, const std::wstring& password);
    int load_pfx(const void* data, size_t size, const std::wstring& password);

    // With the private key. The number of bytes, or -1; without a buffer the size that it needs.
    int export_pfx(void* buffer, size_t size, const std::wstring& password) const;

    // Deletes the private key for good. 0 or -1.
    int delete_key_container();

    CertID get_cert_id() const;
    void get_cert_id(CertID& id) const { id = get_cert_id(); }
    void get_cert_entry(CertEntry& entry) const { entry.assign_from_cert(*this); }

    std::wstring get_subject_text() const; // the whole name
    std::wstring get_subject_name() const; // the part that people know it by
    std::wstring get_issuer_text() const;
    std::wstring get_issuer_name() const;
    bool has_subject_name(const std::wstring& name) const;

    std::string get_valid_from_text() const; // local time, "31.12.2030 23:59:59"
    std::string get_valid_to_text() const;
    uint64_t get_valid_to() const; // a FILETIME's count

    // The most significant byte first; the texts are empty for a serial number beyond 20 bytes.
    std::vector<uint8_t> get_serial() const;
    std::string get_serial_text() const; // "0123 4567 89"
    std::string get_serial_hex() const;  // "0123456789"
    bool has_serial(const std::string& hex) const;

    uint32_t get_public_key_length() const; // bits
    const CRYPT_BIT_BLOB& get_public_key() const;
    std::vector<uint8_t> export_public_key() const; // a PUBLICKEYBLOB; empty on failure
    ALG_ID get_public_key_alg_id() const;
    CertKeyAlgorithm key_algorithm() const;
    bool has_private_key() const;
    bool has_key_spec(int which) const;
    bool has_cng_key() const; // one of Windows' newer key storage
    bool has_lost_key() const; // a link to a private key that is not on this computer; of cards nobody can tell
    bool can_open_keys() const; // the private key is there, and unwraps what was wrapped for the certificate
    uint32_t get_key_usage() const; // bits of the key-usage extension, or NoKeyUsage
    bool has_efs_usage() const;

    bool is_time_invalid() const;
    bool is_chain_valid() const;
    Revocation check_revocation() const;
    bool is_self_issued() const;

    // 16-bit length, then a PKCS#7 message that holds this certificate alone.
    void write(FormatStream& stream) const;
    void read(FormatStream& stream);

    bool operator==(const Cert& other) const; // the same issuer and serial number

private:
    bool is_own_key_identifier(const CRYPT_DATA_BLOB& identifier) const;

    PCCERT_CONTEXT m_context = nullptr;
};

// Whether a key spec allows what AT_KEYEXCHANGE or AT_SIGNATURE asks for. Imported keys may name both.
bool covers_key_spec(DWORD key_spec, DWORD wanted);

bool cert_has_extension(const Cert& cert, const char* object_identifier);
std::vector<uint8_t> cert_key_identifier(const Cert& cert); // empty when the system knows none

// The PKCS#7 message that Cert::write stores. Failures raise std::runtime_error.
std::vector<uint8_t> cert_to_pkcs7(const Cert& cert);
Cert cert_from_pkcs7(const std::vector<uint8_t>& message);

using CertList = std::list<Cert>;

// Busy when an equal certificate is in the list.
ErrorCode cert_list_add_unique(CertList& list, const Cert& cert);
void cert_list_remove_by_id(CertList& list, const CertID& id); // only the first one
void cert_list_remove_all_of(CertList& list, const CertList& others);
