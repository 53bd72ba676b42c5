// StoredProtection.h
// How an object's key is protected, as the header in its storage says. Every change works on what is stored now,
// of which everything else stays as it is: the driver may be converting the data. One that fails loses no
// protection, and none leaves the object without any.
#pragma once

#include "service/objects/CryptoObjectInterfaces.h"

class CryptoObject::StoredProtection {
public:
    explicit StoredProtection(CryptoObject& object) : m_object(object) {}

    // Either may be null.
    ErrorCode get(KeyContainerPassword* password, KeyContainerCertList* certificates) const;

    // NothingAvailable without any protection that opens the object.
    ErrorCode set(const UserToken& writer, const KeyContainerPassword& password,
                  const KeyContainerCertList& certificates);
    // InvalidArgument for a password that cannot be typed where it is asked for.
    ErrorCode change(const UserToken& writer, const CertStoreID& store, const std::list<CertID>& kept,
                     const CertList& added, bool change_password, const std::wstring& password);
    void write_changed_header(); // after a conversion

    // Waits for the change under way; there is no other one while the lock lives. None begins after it either
    // in a state that refuses changes.
    MutexLock hold() const { return MutexLock(m_lock); }

private:
    // All with the lock held: a header that is just being written could not be read.
    ErrorCode read_own(CryptoHeaderInfo& header) const; // OtherObject
    ErrorCode read(CryptoHeaderInfo& header) const;
    ErrorCode store(const UserToken& writer, const CryptoHeaderInfo& before, const KeyContainerPassword& password,
                    const KeyContainerCertList& certificates);
    ErrorCode replace(const CryptoHeaderInfo& before, const CryptoHeaderInfo& after) const;
    ErrorCode recover_key(const CertStoreID& store, const KeyContainerCertList& certificates, KeyMaterial& key) const;

    CryptoObject& m_object;
    Mutex m_lock; // taken before the object's, for a whole change of the stored header
};
