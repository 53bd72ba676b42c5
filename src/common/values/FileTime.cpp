#include "common/values/FileTime.h"

#include "common/text/TextFormat.h"

uint64_t filetime_value(const FILETIME& time)
{
    return uint64_t{time.dwHighDateTime} << 32 | time.dwLowDateTime;
}

std::string filetime_to_local_text(const FILETIME& time)
{
    FILETIME local;
    SYSTEMTIME fields;
    if (!FileTimeToLocalFileTime(&time, &local) || !FileTimeToSystemTime(&local, &fields))
        return {};
    return format_string("%02d.%02d.%04d %02d:%02d:%02d", fields.wDay, fields.wMonth, fields.wYear, fields.wHour,
                         fields.wMinute, fields.wSecond);
}

std::string filetime_to_local_text(uint64_t time)
{
    return filetime_to_local_text(FILETIME{static_cast<DWORD>(time), static_cast<DWORD>(time >> 32)});
}
