// CryptoObjectInterfaces.h
// What an encrypted object needs from its surroundings: storage, a keeper, and ways to its key.
#pragma once

#include "service/objects/CryptoObject.h"

// One kind of storage. Every operation opens what it needs and closes it again.
class CryptoObject::Backend {
public:
    enum MediaType : uint32_t { Fixed = 0, Removable = 1 };

    virtual ~Backend() = default;

    virtual Version header_version() const = 0; // of new objects
    virtual void set_user_token(const std::shared_ptr<const UserToken>& token) = 0;

    // Ends the progress itself, and leaves nothing behind after a failure.
    virtual ErrorCode create(const std::wstring& path, CreationMethod method, CryptoHeaderInfo& header,
                             TaskProgress& progress) = 0;
    virtual ErrorCode is_present(const std::wstring& path) = 0;
    // Whether the storage carries the header's GUID.
    virtual ErrorCode probe(const std::wstring& path, const CryptoHeaderInfo& header) = 0;
    virtual ErrorCode find_by_guid(const Guid& guid, std::wstring& path) = 0;
    // The same for callers that ask again and again.
    virtual ErrorCode find_again(const Guid& guid, std::wstring& path) { return find_by_guid(guid, path); }
    // False when other storage carries the same GUID: one of the two is a copy, which somebody may have forged.
    virtual bool is_only_one(const std::wstring&, const CryptoHeaderInfo&) { return true; }
    virtual ErrorCode media_type(const std::wstring& path, uint32_t& type) = 0;
    virtual ErrorCode read_header(const std::wstring& path, CryptoHeaderInfo& header) = 0;
    // With the rights of the calling thread, as all that follow.
    virtual ErrorCode write_header(const std::wstring& path, const CryptoHeaderInfo& header) = 0;
    // Whatever lies there: only for storage that nobody can exchange between the question and the answer.
    virtual ErrorCode delete_storage(const std::wstring&) { return Error::Failure; }
    virtual ErrorCode erase_header(const std::wstring&) { return Error::Failure; }
    // Only for what carries the header's GUID: by now something else may lie at the path. OtherObject also when a disk has
    // got new files elsewhere; the old key is taken from among them.
    virtual ErrorCode delete_own_storage(const std::wstring& path, const CryptoHeaderInfo& header)
    {
        const ErrorCode result = probe(path, header);
        return result == Error::Success ? delete_storage(path) : result;
    }
    virtual ErrorCode erase_own_header(const std::wstring& path, const CryptoHeaderInfo& header)
    {
        const ErrorCode result = probe(path, header);
        return result == Error::Success ? erase_header(path) : result;
    }

    // For storage that is converted in place while Windows runs from it.
    virtual bool is_enciphered(const std::wstring&) { return true; } // a part of it, at least
    // False when somebody has put back an older image, which is plain.
    virtual bool is_in_use(const std::wstring&, const CryptoHeaderInfo&) { return true; }
    // NotReady until the computer has started through this header, VolumeShrunk when data behind the volume would suffer.
    virtual ErrorCode may_convert(const std::wstring&, const CryptoHeaderInfo&) { return Error::Success; }
    // What has to be in the list although it is not: nobody could decrypt it. NotFound when there is nothing.
    virtual ErrorCode find_unlisted(CryptoObjectSettings&) { return Error::NotFound; }
    // Sees to it that the computer can start from the object with this GUID, whatever other programs have changed.
    virtual void prepare_next_start(const Guid&) {}
};

// Told by the tasks, on their threads, when they are through with the object: it may be gone after the call.
class CryptoObject::Observer {
public:
    virtual KeyManagement& key_management() const; // that of the object's keys
    // Signalled when nobody shall wait for users' scripts any longer. Null: they are always waited for.
    virtual ScopedHandle::Handle enough_of_scripts() const { return nullptr; }
    // Before anything is written. What nobody will remember is not made: a failure ends the creation.
    virtual ErrorCode on_create_begins(uint32_t id) = 0;
    virtual void on_create_finished(uint32_t id, ErrorCode result) = 0;
    virtual void on_mount_finished(uint32_t id, ErrorCode result) = 0;
    virtual void on_unmount_finished(uint32_t id, ErrorCode result) = 0;
    virtual void on_remove_finished(uint32_t id, ErrorCode result) = 0;

protected:
    ~Observer() = default;
};

// Whoever has a say in the keys of encrypted objects besides their users: central management, or the administrators by
// their certificates. Here it is nobody.
class CryptoObject::KeyManagement {
public:
    // With which every new object of the requester can be opened too.
    virtual void get_master_certs(const UserIdentity&, CertList& certificates) { certificates.clear(); }

    // Hears of every new object before its storage is written, and may refuse it.
    virtual ErrorCode keep(const Guid&, const Version&, const std::wstring& /*description*/, uint32_t /*cipher_id*/,
                           const KeyContainerCert& /*master*/)
    {
        return Error::Success;
    }

    // Protects a new key for certificates that are not in the user's store.
    virtual ErrorCode protect(const std::vector<std::string>& /*serials*/, const KeyMaterial&, KeyContainerCertList&)
    {
        return Error::NothingAvailable;
    }

    // A second way to open a key. Believes no success without one: that is NothingAvailable.
    ErrorCode recover(const KeyContainerCertList& certificates, KeyMaterial& key)
    {
        const ErrorCode result = decrypt(certificates, key);
        return result == Error::Success && key.length() == 0 ? Error::NothingAvailable : result;
    }

    static KeyManagement& nobody()
    {
        static KeyManagement none;
        return none;
    }

protected:
    virtual ErrorCode decrypt(const KeyContainerCertList&, KeyMaterial&) { return Error::NothingAvailable; }
    ~KeyManagement() = default;
};

inline CryptoObject::KeyManagement& CryptoObject::Observer::key_management() const
{
    return KeyManagement::nobody();
}
