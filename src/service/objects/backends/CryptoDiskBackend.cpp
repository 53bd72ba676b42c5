#include "service/objects/backends/CryptoDiskBackend.h"

#include "common/files/SystemFile.h"
#include "common/paths/Folders.h"
#include "common/results/ErrorCodeException.h"
#include "common/system/StaysAwake.h"
#include "crypto/random/RandomFill.h"
#include "service/log/Logger.h"
#include "service/objects/backends/HeaderArea.h"
#include "service/objects/backends/InPlacePreparation.h"
#include "storage/filesystems/NTFSVolume.h"
#include "storage/volumes/BlockIOStream.h"
#include "storage/volumes/MountPoints.h"
#include "storage/volumes/Volume.h"
#include "storage/volumes/VolumeRecord.h"

#include <algorithm>
#include <windows.h>

namespace {

struct FileSystem {
    FsType type = FsType::None;
    std::wstring guid_path;
    uint64_t size = 0;        // bytes, like all here
    uint64_t free = 0;
    uint64_t volume_size = 0;
    uint32_t sector_size = 0;
};

ErrorCode measure(const std::wstring& device, FileSystem& found)
{
    ErrorCode result = get_volume_guid_path(device, found.guid_path);
    if (result == Error::Success)
        result = get_fs_type(found.guid_path, found.type);
    if (result != Error::Success)
        return result;
    if (found.type == FsType::None)
        return Error::UnsupportedFormat;
    Volume volume;
    result = volume.open_device(device);
    if (result == Error::Success && volume.has_large_sectors())
        result = Error::UnsupportedFormat; // the driver would begin in the middle of one, and the files be lost
    if (result == Error::Success)
        result = volume.lock();
    if (result == Error::Success)
        result = volume.length(found.volume_size);
    if (result == Error::Success)
        result = get_fs_size(found.type, volume, found.size);
    if (result != Error::Success)
        return result;
    found.sector_size = volume.sector_size();
    volume.close(); // a locked volume doesn't tell its free space
    ULARGE_INTEGER free_bytes;
    if (!GetDiskFreeSpaceExW(found.guid_path.c_str(), nullptr, nullptr, &free_bytes))
        return Error::Failure;
    found.free = free_bytes.QuadPart;
    return Error::Success;
}

// How much earlier the file system has to end.
ErrorCode find_shrink(const FileSystem& found, uint64_t& shrink)
{
    const uint64_t needed = InPlacePreparation::room_behind(found.volume_size, found.sector_size);
    const uint64_t slack = found.volume_size - std::min(found.size, found.volume_size);
    shrink = needed > slack ? needed - slack : 0;
    return shrink <= found.free ? Error::Success : Error::NoSpace;
}

ErrorCode shrink_ntfs(const std::wstring& guid_path, uint64_t shrink)
{
    std::wstring programs;
    if (folder_path(FolderKind::Program, programs) != 0)
        return Error::Failure;
    if (!path_exists(programs + NtfsResizeProgram)) {
        Logger::instance().log_service_user(2301017, L"NTFS volumes cannot be made smaller: '%ls%ls' is missing.",
                                            programs.c_str(), NtfsResizeProgram);
        return Error::NoNtfsResize;
    }
    const ErrorCode result = run_ntfsresize(programs, guid_path.substr(0, guid_path.size() - 1), shrink);
    return result == Error::Success ? run_chkdsk_ntfs(guid_path) : Error::Failure;
}

ErrorCode take_from_windows(Volume& volume, const std::wstring& device)
{
    ErrorCode result = volume.open_device(device);
    if (result == Error::Success)
        result = volume.lock();
    return result == Error::Success ? volume.dismount() : result;
}

// The drive letters go last: whatever ends the work before, the volume is still where its user looks for it. One that
// stayed would let the user write into a file system that is being encrypted.
ErrorCode finish(Volume& volume, const std::wstring& device, const CryptoHeaderInfo& header)
{
    ErrorCode result = write_header_area(volume, header);
    if (result == Error::Success)
        result = delete_mount_points(device);
    std::vector<std::wstring> left;
    if (result == Error::Success)
        result = list_mount_paths(device, left);
    if (result == Error::Success && !left.empty())
        result = Error::Busy;
    if (result != Error::Success)
        erase_header_area(volume);
    return result;
}

// Its header holds the only key of what is encrypted already.
bool is_half_converted(const std::wstring& device)
{
    CryptoHeaderInfo present;
    return CryptoDiskBackend().read_header(device, present) == Error::Success && present.is_transforming()
        && !was_formatted_anew(device, present);
}

ErrorCode create_in_place(const std::wstring& device, CryptoHeaderInfo& header)
{
    if (is_half_converted(device))
        return Error::AlreadyExists;
    FileSystem found;
    uint64_t shrink = 0;
    ErrorCode result = measure(device, found);
    if (result == Error::Success)
        result = find_shrink(found, shrink);
    if (result == Error::Success && found.type == FsType::Ntfs && shrink > 0) {
        result = shrink_ntfs(found.guid_path, shrink);
        shrink = 0;
    }
    if (result != Error::Success)
        return result;
    Volume volume;
    result = take_from_windows(volume, device);
    if (result == Error::Success)
        result = InPlacePreparation(volume, found.type, shrink).run(header);
    return result == Error::Success ? finish(volume, device, header) : result;
}

ErrorCode fill_with_random(Volume& volume, uint64_t size, TaskProgress& progress)
{
    const ErrorCode result = volume.seek(0);
    if (result != Error::Success)
        return result;
    try {
        BlockIOStream stream(volume, BlockIOStream::Write);
        const ErrorCode filled = fill_file_with_random(stream, size, [&progress](int64_t done) {
            progress.set_position(done);
            return progress.is_running();
        });
        return filled == Error::Success ? stream.flush() : filled;
    } catch (const ErrorCodeException& error) {
        return error.code();
    }
}

ErrorCode create_empty(const std::wstring& device, bool random, CryptoHeaderInfo& header, TaskProgress& progress)
{
    Volume volume;
    ErrorCode result = take_from_windows(volume, device);
    if (result == Error::Success)
        result = find_header_area(volume, header.data_size);
    if (result != Error::Success)
        return result;
    progress.start(header.data_size);
    if (random)
        result = fill_with_random(volume, header.data_size, progress);
    header.data_type = Encrypted;
    return result == Error::Success ? finish(volume, device, header) : result;
}

ErrorCode erase(const std::wstring& device, bool has_new_files)
{
    Volume volume;
    const ErrorCode result = volume.open_device(device);
    if (result != Error::Success)
        return result;
    volume.lock_by_force(); // who formatted the drive anew has files over the header; a refusal shows below
    return erase_header_area(volume, has_new_files);
}

}

ErrorCode CryptoDiskBackend::create(const std::wstring& path, CreationMethod method, CryptoHeaderInfo& header,
                                    TaskProgress& progress)
{
    const StaysAwake awake;
    ErrorCode result = Error::InvalidArgument;
    header.cipher_mode = DriverCipherMode;
    if (is_system_volume(path)) {
        result = Error::AccessDenied;
    } else if (!header.password.empty() || !header.certs.empty()) {
        switch (method) {
        case CreationMethod::NewVolume:
        case CreationMethod::NewRandomVolume:
            result = create_empty(path, method == CreationMethod::NewRandomVolume, header, progress);
            break;
        case CreationMethod::EncryptInPlace: result = create_in_place(path, header); break;
        }
    }
    if (result == Error::Success)
        progress.complete();
    else
        progress.fail(result);
    return result;
}

ErrorCode CryptoDiskBackend::read_header(const std::wstring& path, CryptoHeaderInfo& header)
{
    Volume volume;
    const ErrorCode result = volume.open_device(path);
    return result == Error::Success ? read_header_area(volume, header) : result;
}

ErrorCode CryptoDiskBackend::write_header(const std::wstring& path, const CryptoHeaderInfo& header)
{
    // It fills its whole area, where new files may lie by now.
    CryptoHeaderInfo present;
    if (read_header(path, present) == Error::Success && was_formatted_anew(path, present))
        return Error::UnsupportedFormat;
    Volume volume;
    const ErrorCode result = volume.open_device(path);
    return result == Error::Success ? write_header_area(volume, header) : result;
}

ErrorCode CryptoDiskBackend::erase_header(const std::wstring& path)
{
    CryptoHeaderInfo present;
    return erase(path, read_header(path, present) == Error::Success && was_formatted_anew(path, present));
}

ErrorCode CryptoDiskBackend::erase_own_header(const std::wstring& path, const CryptoHeaderInfo& header)
{
    CryptoHeaderInfo present;
    if (read_header(path, present) != Error::Success || present.guid != header.guid)
        return Error::OtherObject;
    const bool has_new_files = was_formatted_anew(path, present);
    const ErrorCode result = erase(path, has_new_files);
    return has_new_files ? Error::OtherObject : result;
}

ErrorCode take_letters_from_half_converted(const std::wstring& device)
{
    std::vector<std::wstring> paths;
    if (list_mount_paths(device, paths) != Error::Success || paths.empty())
        return Error::Success;
    Volume volume;
    const ErrorCode result = take_from_windows(volume, device);
    return result == Error::Success ? delete_mount_points(device) : result;
}

bool was_formatted_anew(const std::wstring& device, const CryptoHeaderInfo& header)
{
    std::wstring guid_path;
    if (header.data_type == NotEncrypted || get_volume_guid_path(device, guid_path) != Error::Success
        || !has_file_system(guid_path))
        return false;
    Volume volume;
    if (volume.open_device(device) != Error::Success)
        return true;
    // The one that is being encrypted ends before the header, and that of a drive with its own opener before the data.
    if (header.is_transforming() || header.data_offset != 0) {
        const uint64_t end = header.data_offset != 0 ? header.data_offset : header.data_size;
        FsType type = FsType::None;
        uint64_t size = 0;
        return get_fs_type(guid_path, type) != Error::Success || type == FsType::None
            || (get_fs_size(type, volume, size) == Error::Success && size > end);
    }
    // Windows may still remember the one that was there before it was encrypted.
    if (volume.lock() != Error::Success || volume.dismount() != Error::Success)
        return true;
    volume.close();
    return has_file_system(guid_path);
}
