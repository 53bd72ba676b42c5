// CryptoContainerBackend.h
// The storage of an encrypted container: a file with the extension ".ovk". Its first 32 KiB are kept for the
// header, the encrypted data follows, and 512 random bytes end it. The file is opened as the object's user.
#pragma once

#include "common/streams/File.h"
#include "service/objects/CryptoObjectInterfaces.h"

#include <atomic>

class CryptoContainerBackend : public CryptoObject::Backend {
public:
    Version header_version() const override;
    void set_user_token(const std::shared_ptr<const UserToken>& token) override { m_token = token; }

    ErrorCode create(const std::wstring& path, CreationMethod method, CryptoHeaderInfo& header,
                     TaskProgress& progress) override;
    ErrorCode is_present(const std::wstring& path) override;
    ErrorCode probe(const std::wstring& path, const CryptoHeaderInfo& header) override; // OtherObject
    ErrorCode find_by_guid(const Guid&, std::wstring&) override { return Error::NotFound; }
    ErrorCode media_type(const std::wstring& path, uint32_t& type) override;
    ErrorCode read_header(const std::wstring& path, CryptoHeaderInfo& header) override;
    ErrorCode write_header(const std::wstring& path, const CryptoHeaderInfo& header) override;
    ErrorCode delete_own_storage(const std::wstring& path, const CryptoHeaderInfo& header) override; // or an empty file
    ErrorCode erase_own_header(const std::wstring& path, const CryptoHeaderInfo& header) override;

private:

    std::atomic<std::shared_ptr<const UserToken>> m_token = std::make_shared<const UserToken>(); // changes at logon
};

// OtherObject unless the file that was opened is the container with this GUID: its path may lead elsewhere by now.
ErrorCode check_container(const ScopedHandle& opened, const Guid& guid);

// What the containers' manager makes its objects with; null for any other kind.
std::shared_ptr<CryptoObject> make_container_object(CryptoObjectKind kind, CryptoObject::Observer* observer);
