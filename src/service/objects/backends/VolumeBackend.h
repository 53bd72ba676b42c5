// VolumeBackend.h
// What the storage of all encrypted disks has in common. It is a volume, which a path names by its NT device name,
// and it is opened with the service's own rights.
#pragma once

#include "service/objects/CryptoObjectInterfaces.h"

class VolumeBackend : public CryptoObject::Backend {
public:
    Version header_version() const override;
    void set_user_token(const std::shared_ptr<const UserToken>&) override {}
    ErrorCode is_present(const std::wstring& path) override;
    ErrorCode probe(const std::wstring& path, const CryptoHeaderInfo& header) override; // NotFound
    ErrorCode find_by_guid(const Guid& guid, std::wstring& path) override;
    // Reads the drives only when other volumes are there than at the last search: they could never sleep otherwise.
    ErrorCode find_again(const Guid& guid, std::wstring& path) override;
    bool is_only_one(const std::wstring& path, const CryptoHeaderInfo& header) override;
    ErrorCode media_type(const std::wstring& path, uint32_t& type) override;

private:
    std::vector<std::wstring> m_searched; // the volumes of the last search, if it was in vain
};
