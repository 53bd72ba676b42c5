// SystemFile.h
// The C run time's descriptor functions with wide paths and ErrorCode results.
#pragma once

#include "common/results/ErrorCode.h"

#include <cstdint>
#include <string>

// `flags` are those of <fcntl.h>. A failure leaves `descriptor` untouched.
ErrorCode sys_open(const std::wstring& path, int flags, int& descriptor);
ErrorCode sys_close(int descriptor);

// Writes everything or fails; the system may take it in several pieces.
ErrorCode sys_write(int descriptor, const void* data, uint32_t size);

// `count` is 0 at the end of the file.
ErrorCode sys_read(int descriptor, void* buffer, uint32_t size, uint32_t& count);
ErrorCode sys_read_exact(int descriptor, void* buffer, uint32_t size);

ErrorCode sys_seek(int descriptor, int64_t offset, int origin, int64_t* position = nullptr);
ErrorCode sys_eof(int descriptor, bool& at_end);

ErrorCode sys_unlink(const std::wstring& path);
ErrorCode sys_mkdir(const std::wstring& path);
ErrorCode sys_rmdir(const std::wstring& path);

// Unlike sys_unlink a missing file is NotFound here, which callers treat apart.
ErrorCode delete_file(const std::wstring& path);
bool path_exists(const std::wstring& path);

// Writes a raw-data resource of the program into a new file; no part of it stays after a failure.
ErrorCode extract_resource_file(const wchar_t* resource_name, const std::wstring& path, uint32_t& size);
