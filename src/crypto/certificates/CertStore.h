// CertStore.h
// An open certificate store with an enumeration position.
// Operations answer 0, or -1 when they fail or when no store is open.
#pragma once

#include "crypto/certificates/Cert.h"
#include "crypto/certificates/CertStoreID.h"

// What the owner of a personal store can do with keys that were wrapped for a certificate.
enum class KeyAtHand {
    None,    // the private key is somebody else's
    Useless, // it can only sign, for instance
    Opens,
};
KeyAtHand key_at_hand(CertStoreKind owner, const CertID& id);

class CertStore {
public:
    // Answers of everything that looks for a certificate.
    enum Lookup : int { Failed = -1, NotFound = 0, Found = 1 };

    CertStore() = default;
    CertStore(const CertStore&) = delete;
    CertStore& operator=(const CertStore&) = delete;
    ~CertStore() { close(); }

    // Only stores that exist. Every kind of opening closes what was open.
    int open(const CertStoreID& id, bool writable);
    int open_pkcs7(const void* message, size_t size);
    int open_file(const std::wstring& path);
    void close();

    int save_pkcs7(std::vector<uint8_t>& message) const;
    int save_file(const std::wstring& path) const;

    // The file is masked: it is no plain PKCS#7 message.
    int save_to_file(const std::wstring& path) const;
    int load_from_file(const std::wstring& path); // 0 for a damaged file too: reading then fails

    int add(const Cert& cert); // replaces an equal one
    void remove_by_id(const CertID& id);

    // The next certificate. After the last one the enumeration starts again.
    int read(Cert& cert);
    void end_enum();

    int find_by_id(const CertID& id, Cert& found) const;
    int find_by_key_id(const std::vector<uint8_t>& key_id, Cert& found) const;
    int find_by_cert_info(const CERT_INFO& info, Cert& found) const;

    // Append every match to `found`; none is no failure.
    int find_by_serial(const std::string& hex, CertList& found);
    int find_by_name(const std::wstring& subject_name, CertList& found);

    // A list as 32-bit length and one PKCS#7 message. Failures raise ErrorCodeException;
    // loading replaces the list, and a message that cannot be read leaves it as it was.
    static void save_as_pkcs7(const CertList& list, IOStream& stream);
    static void load_as_pkcs7(CertList& list, IOStream& stream);

private:
    template <typename Condition>
    int find_all(CertList& found, Condition condition);

    HCERTSTORE m_store = nullptr;
    PCCERT_CONTEXT m_position = nullptr;
};
