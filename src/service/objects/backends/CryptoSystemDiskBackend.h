// CryptoSystemDiskBackend.h
// The storage of the encrypted system partition: always that of the volume from which Windows runs. Neither a path that
// somebody has kept nor a GUID decides which drive is read or written, since Windows numbers its volumes anew, and a copy
// of the drive has the same header. That one lies in front of the partitions, beside the boot code that asks for the password.
#pragma once

#include "service/objects/backends/VolumeBackend.h"

class CryptoSystemDiskBackend final : public VolumeBackend {
public:
    // Installs the boot code and puts the filter driver on the volume, which encrypts it from the next start of Windows
    // on. Only for Windows' own volume and CreationMethod::EncryptInPlace, and with a password, which is all that the boot
    // code can ask for.
    ErrorCode create(const std::wstring& path, CreationMethod method, CryptoHeaderInfo& header,
                     TaskProgress& progress) override;
    ErrorCode probe(const std::wstring& path, const CryptoHeaderInfo& header) override;
    // NotFound only when it is certain, NoDevice as long as Windows does not show the volume.
    ErrorCode find_by_guid(const Guid& guid, std::wstring& path) override;
    ErrorCode read_header(const std::wstring& path, CryptoHeaderInfo& header) override;
    ErrorCode write_header(const std::wstring& path, const CryptoHeaderInfo& header) override;
    // Takes the filter driver from the volume and puts back the saved boot sectors and how Windows is switched off. Only
    // when nothing is encrypted.
    ErrorCode delete_storage(const std::wstring& path) override;
    ErrorCode erase_header(const std::wstring&) override { return Error::Success; } // Windows could not start any more
    bool is_enciphered(const std::wstring& path) override;
    bool is_in_use(const std::wstring& path, const CryptoHeaderInfo& header) override;
    ErrorCode may_convert(const std::wstring& path, const CryptoHeaderInfo& header) override;
    ErrorCode find_unlisted(CryptoObjectSettings& object) override;
    void prepare_next_start(const Guid& guid) override;

private:
    bool m_has_second_header = false; // or had it when this service first looked
    ErrorCode m_mended = Error::Success; // what the log knows of the boot code
};
