// CryptoDiskBackend.h
// The storage of an encrypted disk: a partition or a removable drive, named by its NT device name. Its header
// stands in the last 32 KiB, right behind the encrypted data. It is opened with the service's own rights.
#pragma once

#include "service/objects/CryptoObjectInterfaces.h"

class CryptoDiskBackend final : public CryptoObject::Backend {
public:
    Version header_version() const override;
    void set_user_token(const std::shared_ptr<const UserToken>&) override {}

    // Takes the volume's drive letters and folders away when it succeeds. Busy while somebody uses the volume.
    ErrorCode create(const std::wstring& path, CreationMethod method, CryptoHeaderInfo& header,
                     TaskProgress& progress) override;
    ErrorCode is_present(const std::wstring& path) override;
    ErrorCode probe(const std::wstring& path, const CryptoHeaderInfo& header) override; // NotFound
    ErrorCode find_by_guid(const Guid& guid, std::wstring& path) override;
    ErrorCode media_type(const std::wstring& path, uint32_t& type) override;
    ErrorCode read_header(const std::wstring& path, CryptoHeaderInfo& header) override;
    ErrorCode write_header(const std::wstring& path, const CryptoHeaderInfo& header) override;
    ErrorCode delete_storage(const std::wstring& path) override { return erase_header(path); }
    ErrorCode erase_header(const std::wstring& path) override;
};
