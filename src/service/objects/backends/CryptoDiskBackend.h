// CryptoDiskBackend.h
// The storage of an encrypted disk: a partition or a removable drive. Its header stands in the last 32 KiB, right
// behind the encrypted data.
#pragma once

#include "service/objects/backends/VolumeBackend.h"

class CryptoDiskBackend final : public VolumeBackend {
public:
    // Takes the volume's drive letters and folders away when it succeeds. Busy while somebody uses the volume.
    ErrorCode create(const std::wstring& path, CreationMethod method, CryptoHeaderInfo& header,
                     TaskProgress& progress) override;
    ErrorCode read_header(const std::wstring& path, CryptoHeaderInfo& header) override;
    ErrorCode write_header(const std::wstring& path, const CryptoHeaderInfo& header) override;
    ErrorCode delete_storage(const std::wstring& path) override { return erase_header(path); }
    ErrorCode erase_header(const std::wstring& path) override;
    ErrorCode erase_own_header(const std::wstring& path, const CryptoHeaderInfo& header) override;
};

// Whether a disk with this header has had another file system since, made elsewhere: the header at its end may outlive
// that. The drive would show garbage in place of the files that are there now.
bool was_formatted_anew(const std::wstring& device, const CryptoHeaderInfo& header);

// Before the driver goes on converting a disk in place. Windows gives a drive that was away its letter back, as long as
// it finds a file system there, and what it writes then would be lost. Busy while somebody has files open.
ErrorCode take_letters_from_half_converted(const std::wstring& device);
