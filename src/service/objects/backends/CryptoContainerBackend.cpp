#include "service/objects/backends/CryptoContainerBackend.h"

#include "common/files/OpenFile.h"
#include "common/files/Patiently.h"
#include "common/files/SystemFile.h"
#include "common/files/SystemOwnership.h"
#include "common/paths/Paths.h"
#include "common/threads/ScopedHandle.h"
#include "common/users/Impersonation.h"
#include "crypto/header/CryptoContainerHeader.h"
#include "crypto/header/HeaderCopies.h"
#include "crypto/random/RandomFill.h"
#include "storage/wiping/Place.h"

#include <future>
#include <thread>
#include <windows.h>
#include <winioctl.h>

namespace {

constexpr uint64_t Trailer = 512;
constexpr uint64_t SectorSize = 512;
constexpr size_t LongestFolder = 260;

ErrorCode check_new_file(const std::wstring& path, CreationMethod method, const CryptoHeaderInfo& header)
{
    if (header.password.empty() && header.certs.empty())
        return Error::InvalidArgument;
    if (header.data_size % SectorSize != 0 || method != CreationMethod::NewRandomVolume)
        return Error::InvalidArgument;
    const std::wstring folder = path_folder_w(path);
    // A colon would make it a stream of another file, which looks empty and is lost when that is copied.
    if (path.find_first_of(L":<>\"|?*", folder.size()) != path.npos)
        return Error::InvalidArgument;
    if (path_exists(path))
        return Error::AlreadyExists;
    if (folder.size() > LongestFolder || !path_exists(folder))
        return Error::NoDevice;
    ULARGE_INTEGER free_bytes;
    constexpr uint64_t AroundData = CryptoContainerHeader::AreaSize + Trailer;
    if (!GetDiskFreeSpaceExW(folder.c_str(), &free_bytes, nullptr, nullptr) || free_bytes.QuadPart < AroundData
        || free_bytes.QuadPart - AroundData < header.data_size)
        return Error::NoSpace;
    return Error::Success;
}

// The new container, deleted again unless it became whole.
class NewFile {
public:
    explicit NewFile(const std::wstring& path) : m_path(path) {}
    ~NewFile()
    {
        if (m_kept || !file.is_open())
            return;
        FileIdentity own, found; // both stay empty where a server cannot tell: the file must go there too
        identify_file(file.handle(), own);
        file.close(); // it was opened without the right to delete it, which would keep others from reading it
        patiently([&] {
            const ScopedHandle again(CreateFileW(m_path.c_str(), DELETE, ShareWithAll, nullptr, OPEN_EXISTING, 0, nullptr));
            if (!again)
                return false;
            identify_file(again.get(), found);
            return found != own || delete_open_file(again.get());
        });
    }
    void keep() { m_kept = true; }

    File file;

private:
    const std::wstring& m_path;
    bool m_kept = false;
};

// Sends what was written to the disk while more is being made, instead of everything at the end.
class SteadyFlush {
public:
    // Through a descriptor of its own: one descriptor's calls wait for each other.
    explicit SteadyFlush(const std::wstring& path)
    {
        if (m_file.open(path, File::WriteOnly) == Error::Success)
            m_thread = std::thread(&SteadyFlush::work, this);
    }
    ~SteadyFlush() { end(); }

    // What went wrong: the system tells it only once, and not always to the last flush.
    ErrorCode end()
    {
        if (!m_thread.joinable())
            return m_result;
        m_ended.set_value();
        m_thread.join();
        return m_result;
    }

private:
    void work()
    {
        const std::future<void> ended = m_ended.get_future();
        while (ended.wait_for(std::chrono::milliseconds(100)) == std::future_status::timeout)
            if (m_result == Error::Success)
                m_result = m_file.flush();
    }

    File m_file;
    ErrorCode m_result = Error::Success;
    std::promise<void> m_ended;
    std::thread m_thread;
};

HeaderAreaAccess area_of(File& file)
{
    return [&file](size_t offset, const std::function<ErrorCode(IOStream& stream)>& work) {
        const ErrorCode result = file.seek(offset);
        return result == Error::Success ? work(file) : result;
    };
}

// A compressed file moves when it is overwritten, so its old data could never be wiped.
void keep_uncompressed(const std::wstring& path)
{
    const ScopedHandle file(CreateFileW(path.c_str(), GENERIC_READ | GENERIC_WRITE, FILE_SHARE_READ | FILE_SHARE_WRITE, nullptr,
                                        OPEN_EXISTING, 0, nullptr));
    USHORT format = COMPRESSION_FORMAT_NONE;
    DWORD answered = 0;
    if (file) // many file systems know no compression and refuse
        DeviceIoControl(file.get(), FSCTL_SET_COMPRESSION, &format, sizeof format, nullptr, 0, &answered, nullptr);
}

// Every file is opened once, looked at and then changed: whoever can have its path lead elsewhere may do so at any time.
ErrorCode check_guid(File& file, const Guid& wanted, CryptoHeaderInfo& found)
{
    const ErrorCode result = read_stored_header(area_of(file), found);
    return result == Error::Success && found.guid != wanted ? Error::OtherObject : result;
}

ErrorCode write_new_file(const std::wstring& path, File& file, const CryptoHeaderInfo& header, TaskProgress& progress)
{
    ErrorCode result = write_stored_header(area_of(file), area_of(file), header);
    if (result == Error::Success)
        result = file.seek(CryptoContainerHeader::AreaSize);
    if (result != Error::Success)
        return result;
    const int64_t random_bytes = header.data_size + Trailer;
    progress.start(random_bytes);
    SteadyFlush steady_flush(path);
    result = fill_file_with_random(file, random_bytes, [&progress](int64_t done) {
        progress.set_position(done);
        return progress.is_running();
    });
    if (result == Error::Success)
        result = steady_flush.end();
    return result == Error::Success ? file.flush() : result;
}

// A container that is to be destroyed, with the rights of the calling thread. The service itself, which could destroy any file,
// follows no link. OtherObject without the wanted header's GUID; an empty file has none yet. Busy while somebody else keeps it.
ErrorCode open_condemned(const std::wstring& path, const CryptoHeaderInfo& wanted, DWORD access, File& file)
{
    const bool is_service = acts_for_itself();
    if (is_service && is_on_server(path)) // which may be anybody's
        return Error::AccessDenied;
    ScopedHandle opened(CreateFileW(path.c_str(), access, ShareWithAll, nullptr, OPEN_EXISTING, FILE_FLAG_WRITE_THROUGH, nullptr));
    const DWORD error = opened ? ERROR_SUCCESS : GetLastError();
    if (error == ERROR_FILE_NOT_FOUND || error == ERROR_PATH_NOT_FOUND)
        return Error::NotFound;
    if (error == ERROR_SHARING_VIOLATION)
        return Error::Busy;
    if (!opened || (is_service && !is_place_of_path(place_of(opened), full_path(path))))
        return Error::AccessDenied;
    ErrorCode result = file.open(std::move(opened));
    if (result != Error::Success || file.size() == 0)
        return result;
    CryptoHeaderInfo found;
    result = check_guid(file, wanted.guid, found);
    return result == Error::Success ? file.seek(0) : result;
}

ErrorCode delete_now(const std::wstring& path, const CryptoHeaderInfo& wanted)
{
    File file;
    ErrorCode result = open_condemned(path, wanted, GENERIC_READ | GENERIC_WRITE | DELETE, file);
    if (result == Error::AccessDenied || result == Error::Busy) // it may still be deleted, though not written
        result = open_condemned(path, wanted, GENERIC_READ | DELETE, file);
    if (result != Error::Success)
        return result;
    if (!delete_open_file(file.handle()))
        return Error::AccessDenied;
    // Nothing keeps the file any more. Who brings it back must not find its key.
    if (file.size() > 0)
        erase_container_header(file);
    return Error::Success;
}

ErrorCode delete_container(const std::wstring& path, const CryptoHeaderInfo& wanted)
{
    ErrorCode result = Error::AccessDenied;
    within_a_second([&] {
        result = delete_now(path, wanted);
        return result != Error::AccessDenied && result != Error::Busy;
    });
    return result;
}

}

Version CryptoContainerBackend::header_version() const
{
    return CryptoContainerHeader::current_version();
}

ErrorCode CryptoContainerBackend::create(const std::wstring& path, CreationMethod method, CryptoHeaderInfo& header,
                                         TaskProgress& progress)
{
    const Impersonation user(*m_token.load());
    NewFile container(path);
    ErrorCode result = user.refused() ? Error::AccessDenied : check_new_file(path, method, header);
    if (result == Error::Success)
        result = container.file.create(path, File::ReadWrite, false);
    if (result == Error::Success) {
        header.cipher_mode = DriverCipherMode;
        header.data_type = Encrypted;
        keep_uncompressed(path);
        result = write_new_file(path, container.file, header, progress);
    }
    if (result != Error::Success) {
        progress.fail(result);
        return result;
    }
    container.keep();
    progress.complete();
    return Error::Success;
}

ErrorCode CryptoContainerBackend::is_present(const std::wstring& path)
{
    const Impersonation user(*m_token.load());
    return !user.refused() && path_exists(path) ? Error::Success : Error::NotFound;
}

ErrorCode CryptoContainerBackend::probe(const std::wstring& path, const CryptoHeaderInfo& header)
{
    CryptoHeaderInfo found;
    const ErrorCode result = read_header(path, found);
    if (result != Error::Success)
        return result;
    return found.guid == header.guid ? Error::Success : Error::OtherObject;
}

ErrorCode CryptoContainerBackend::media_type(const std::wstring&, uint32_t& type)
{
    type = Fixed;
    return Error::Success;
}

ErrorCode CryptoContainerBackend::read_header(const std::wstring& path, CryptoHeaderInfo& header)
{
    File file;
    ErrorCode result = Error::AccessDenied;
    if (const Impersonation user(*m_token.load()); !user.refused())
        result = file.open(path, File::ReadOnly);
    if (result != Error::Success)
        return result;
    result = read_stored_header(area_of(file), header);
    if (result != Error::Success)
        return result;
    header.data_offset = CryptoContainerHeader::AreaSize;
    header.cipher_mode = DriverCipherMode;
    return Error::Success;
}

ErrorCode CryptoContainerBackend::write_header(const std::wstring& path, const CryptoHeaderInfo& header)
{
    File file;
    CryptoHeaderInfo present;
    ErrorCode result = file.open(path, File::ReadWrite);
    if (result == Error::Success)
        result = check_guid(file, header.guid, present);
    if (result != Error::Success)
        return result;
    result = write_stored_header(area_of(file), area_of(file), header);
    if (result != Error::Success)
        write_stored_header(area_of(file), area_of(file), present); // another call may find no whole one any more
    return result;
}

ErrorCode CryptoContainerBackend::delete_own_storage(const std::wstring& path, const CryptoHeaderInfo& header)
{
    return delete_container(path, header);
}

ErrorCode CryptoContainerBackend::erase_own_header(const std::wstring& path, const CryptoHeaderInfo& header)
{
    File file;
    ErrorCode result = Error::Busy;
    within_a_second([&] { // a virus scanner looks into it the moment the driver lets go of it
        result = open_condemned(path, header, GENERIC_READ | GENERIC_WRITE, file);
        return result != Error::Busy;
    });
    return result == Error::Success ? erase_container_header(file) : result;
}

ErrorCode check_container(const ScopedHandle& opened, const Guid& guid)
{
    const HANDLE process = GetCurrentProcess();
    HANDLE copy = nullptr;
    if (!DuplicateHandle(process, opened.get(), process, &copy, 0, FALSE, DUPLICATE_SAME_ACCESS))
        return Error::Failure;
    File file;
    CryptoHeaderInfo found;
    const ErrorCode result = file.open(ScopedHandle(copy));
    return result == Error::Success ? check_guid(file, guid, found) : result;
}

std::shared_ptr<CryptoObject> make_container_object(CryptoObjectKind kind, CryptoObject::Observer* observer)
{
    if (kind != CryptoObjectKind::Container)
        return nullptr;
    return std::make_shared<CryptoObject>(kind, std::make_unique<CryptoContainerBackend>(), observer);
}
