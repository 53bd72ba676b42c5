#include "common/results/ErrorCode.h"

#include <cerrno>

ErrorCode error_code_from_errno(int error_number)
{
    switch (error_number) {
    case ENOENT: return Error::PathNotFound;
    case EIO: return Error::InputOutput;
    case EBADF: return Error::NotConnected;
    case EACCES: return Error::AccessDenied;
    case EBUSY: return Error::Busy;
    case EEXIST: return Error::AlreadyExists;
    case ENODEV: return Error::NoDevice;
    case EINVAL: return Error::InvalidArgument;
    case EMFILE: return Error::TooMany;
    case ENOSPC: return Error::NoSpace;
    case ENAMETOOLONG: return Error::NameTooLong;
    default: return Error::Failure;
    }
}
