// CertStoreID.h
// Names a certificate store: which CryptoAPI provider opens it, where it lies and what it is called.
#pragma once

#include "common/streams/FormatStream.h"

#include <string>

enum CertStoreKind { CurrentUserStore = 0, LocalMachineStore = 1, LdapStore = 2, MemoryStore = 3 };

class CertStoreID {
public:
    enum Provider : uint32_t { Memory = 2, System = 10, Ldap = 16 };
    static constexpr size_t MaxNameLength = 1023; // longer names are cut

    // A kind without a name of its own here is CurrentUserStore. The name of an LdapStore is the
    // directory's address; a MemoryStore has none.
    explicit CertStoreID(int kind = CurrentUserStore, const std::wstring& name = {});
    CertStoreID(int kind, const std::string& ansi_name);

    uint32_t provider() const { return m_provider; }
    uint32_t flags() const { return m_flags; } // the location, as CertOpenStore takes it
    uint32_t open_flags(bool writable) const; // the location and how to open it; no store is made that is not there
    const std::wstring& name() const { return m_name; }

    // What CertOpenStore takes beside the provider; raises std::logic_error for a provider
    // that the system does not use.
    const wchar_t* store_para() const;

    std::wstring localized_name() const; // of a system store only

    void write(FormatStream& stream) const;
    void read(FormatStream& stream);

    bool operator==(const CertStoreID& other) const = default;

private:
    void cut_name();

    uint32_t m_provider;
    uint32_t m_flags;
    std::wstring m_name;
};
