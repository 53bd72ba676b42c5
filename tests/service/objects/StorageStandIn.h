// StorageStandIn.h
// Storage in memory that fails when it is told to, and whoever keeps the object.
#pragma once

#include "service/objects/CryptoObjectInterfaces.h"

#include <functional>

struct StorageState {
    CryptoHeaderInfo header; // what is stored
    ErrorCode present = Error::Success;
    std::wstring moved_to; // where its GUID is found when it is not present
    ErrorCode read = Error::Success;
    std::function<ErrorCode(CryptoHeaderInfo&)> write; // may damage what is stored before it fails
    std::function<void()> look;   // while somebody looks for it
    std::function<void()> create; // while new storage is being made
    std::function<bool()> enciphered; // by default what the header says
    bool in_use = true; // until an older image is put back
    ErrorCode may_convert = Error::Success;
    ErrorCode deletion = Error::Success;
    int deleted = 0; // tries too
    bool has_copy = false;
    int prepared = 0; // for the next start of the computer
};

class StorageStandIn final : public CryptoObject::Backend {
public:
    explicit StorageStandIn(StorageState& state) : m_state(state) {}

    Version header_version() const override { return {0, 4}; }
    void set_user_token(const std::shared_ptr<const UserToken>&) override {}
    ErrorCode create(const std::wstring&, CreationMethod method, CryptoHeaderInfo& header, TaskProgress&) override
    {
        if (m_state.create)
            m_state.create();
        header.data_type = method == CreationMethod::EncryptInPlace ? EncryptingInPlace : Encrypted;
        m_state.header = header;
        return Error::Success;
    }
    ErrorCode is_present(const std::wstring&) override { return m_state.present; }
    ErrorCode probe(const std::wstring&, const CryptoHeaderInfo& header) override
    {
        if (m_state.look)
            m_state.look();
        return m_state.present != Error::Success || header.guid == m_state.header.guid ? m_state.present : Error::NotFound;
    }
    ErrorCode find_by_guid(const Guid& guid, std::wstring& path) override
    {
        path = m_state.moved_to;
        return !path.empty() ? Error::Success : guid == m_state.header.guid ? m_state.present : Error::NotFound;
    }
    bool is_only_one(const std::wstring&, const CryptoHeaderInfo&) override { return !m_state.has_copy; }
    ErrorCode media_type(const std::wstring&, uint32_t& type) override { return type = Fixed, Error::Success; }
    ErrorCode read_header(const std::wstring&, CryptoHeaderInfo& header) override
    {
        header = m_state.header;
        return m_state.read;
    }
    ErrorCode write_header(const std::wstring&, const CryptoHeaderInfo& header) override
    {
        CryptoHeaderInfo written = header;
        const ErrorCode result = m_state.write ? m_state.write(written) : Error::Success;
        m_state.header = written;
        return result;
    }
    ErrorCode delete_storage(const std::wstring&) override { return ++m_state.deleted, m_state.deletion; }
    ErrorCode erase_header(const std::wstring&) override { return Error::Success; }
    bool is_enciphered(const std::wstring&) override
    {
        return m_state.enciphered ? m_state.enciphered() : m_state.header.data_type != NotEncrypted;
    }
    bool is_in_use(const std::wstring&, const CryptoHeaderInfo&) override { return m_state.in_use; }
    ErrorCode may_convert(const std::wstring&, const CryptoHeaderInfo&) override { return m_state.may_convert; }
    ErrorCode find_unlisted(CryptoObjectSettings& object) override
    {
        object.guid = m_state.header.guid;
        object.letter = 'S';
        return m_state.present;
    }
    void prepare_next_start(const Guid&) override { ++m_state.prepared; }

private:
    StorageState& m_state;
};

struct KeeperStandIn final : CryptoObject::Observer {
    CryptoObject::KeyManagement* keys = &CryptoObject::KeyManagement::nobody();
    CryptoObject::KeyManagement& key_management() const override { return *keys; }
    ErrorCode on_create_begins(uint32_t) override { return Error::Success; }
    void on_create_finished(uint32_t, ErrorCode result) override { told("create", result); }
    void on_mount_finished(uint32_t, ErrorCode result) override { told("mount", result); }
    void on_unmount_finished(uint32_t, ErrorCode result) override { told("unmount", result); }
    void on_remove_finished(uint32_t, ErrorCode result) override { told("remove", result); }

    void told(const std::string& what, ErrorCode result) { heard += what + ' ' + std::to_string(result) + ';'; }

    std::string heard;
};
