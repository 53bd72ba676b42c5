#include "common/files/SystemFile.h"

#include <cerrno>
#include <fcntl.h>
#include <io.h>
#include <sys/stat.h>
#include <windows.h>

namespace {

constexpr size_t LongestPath = 260;

bool is_folder(const std::wstring& path)
{
    const DWORD attributes = GetFileAttributesW(path.c_str());
    return attributes != INVALID_FILE_ATTRIBUTES && (attributes & FILE_ATTRIBUTE_DIRECTORY);
}

ErrorCode result_of(int answer)
{
    return answer == 0 ? Error::Success : error_code_from_errno(errno);
}

}

ErrorCode sys_open(const std::wstring& path, int flags, int& descriptor)
{
    const int opened = _wopen(path.c_str(), flags, _S_IREAD | _S_IWRITE);
    if (opened >= 0) {
        descriptor = opened;
        return Error::Success;
    }
    const int error = errno;
    if (error == EACCES && is_folder(path))
        return Error::IsDirectory;
    if (error == ENOENT && path.size() > LongestPath)
        return Error::NameTooLong;
    return error_code_from_errno(error);
}

ErrorCode sys_close(int descriptor)
{
    return result_of(_close(descriptor));
}

ErrorCode sys_write(int descriptor, const void* data, uint32_t size)
{
    auto next = static_cast<const char*>(data);
    while (size > 0) {
        _doserrno = 0;
        const int written = _write(descriptor, next, size);
        // A full disk took a part: no error for the system, and a wrong argument for the C run time.
        if (written < 0 && errno == EINVAL && _doserrno == 0)
            return Error::NoSpace;
        if (written < 0)
            return error_code_from_errno(errno);
        if (written == 0)
            return Error::InputOutput;
        next += written;
        size -= written;
    }
    return Error::Success;
}

ErrorCode sys_read(int descriptor, void* buffer, uint32_t size, uint32_t& count)
{
    const int answer = _read(descriptor, buffer, size);
    if (answer < 0)
        return error_code_from_errno(errno);
    count = answer;
    return Error::Success;
}

ErrorCode sys_read_exact(int descriptor, void* buffer, uint32_t size)
{
    uint32_t count = 0;
    const ErrorCode result = sys_read(descriptor, buffer, size, count);
    if (result != Error::Success)
        return result;
    return count == size ? Error::Success : Error::MalformedData;
}

ErrorCode sys_seek(int descriptor, int64_t offset, int origin, int64_t* position)
{
    const int64_t reached = _lseeki64(descriptor, offset, origin);
    if (reached < 0)
        return error_code_from_errno(errno);
    if (position)
        *position = reached;
    return Error::Success;
}

ErrorCode sys_eof(int descriptor, bool& at_end)
{
    const int answer = _eof(descriptor);
    if (answer < 0)
        return error_code_from_errno(errno);
    at_end = answer == 1;
    return Error::Success;
}

ErrorCode sys_unlink(const std::wstring& path)
{
    return result_of(_wunlink(path.c_str()));
}

ErrorCode sys_mkdir(const std::wstring& path)
{
    if (_wmkdir(path.c_str()) == 0)
        return Error::Success;
    const int error = errno;
    if (error == ENOENT && (_doserrno == ERROR_FILENAME_EXCED_RANGE || path.size() > LongestPath))
        return Error::NameTooLong;
    return error_code_from_errno(error);
}

ErrorCode sys_rmdir(const std::wstring& path)
{
    return result_of(_wrmdir(path.c_str()));
}

ErrorCode delete_file(const std::wstring& path)
{
    if (_wunlink(path.c_str()) == 0)
        return Error::Success;
    switch (errno) {
    case EACCES: return Error::AccessDenied;
    case ENOENT: return Error::NotFound;
    default: return Error::Failure;
    }
}

bool path_exists(const std::wstring& path)
{
    return GetFileAttributesW(path.c_str()) != INVALID_FILE_ATTRIBUTES;
}

ErrorCode extract_resource_file(const wchar_t* resource_name, const std::wstring& path, uint32_t& size)
{
    const HRSRC resource = FindResourceW(nullptr, resource_name, RT_RCDATA);
    if (!resource)
        return Error::NotFound;
    const HGLOBAL loaded = LoadResource(nullptr, resource);
    if (!loaded)
        return Error::Failure;
    const void* data = LockResource(loaded);
    if (!data)
        return Error::Busy;
    const DWORD data_size = SizeofResource(nullptr, resource);
    if (data_size == 0)
        return Error::MalformedData;

    int descriptor = -1;
    ErrorCode result = sys_open(path, _O_WRONLY | _O_BINARY | _O_CREAT | _O_EXCL, descriptor);
    if (result != Error::Success)
        return result;
    result = sys_write(descriptor, data, data_size);
    const ErrorCode closed = sys_close(descriptor);
    if (result == Error::Success)
        result = closed;
    if (result != Error::Success) {
        sys_unlink(path);
        return result;
    }
    size = data_size;
    return Error::Success;
}
