// Paths.h
// Paths as texts. Both "\" and "/" separate components; the file system is not asked.
#pragma once

#include "common/results/ErrorCode.h"

#include <string>

// Puts a "\" between, unless the path is empty or ends with one.
void append_component(std::wstring& path, const std::wstring& component);

// Without the last component and the separator before it: C:\dir for C:\dir\file and C:\dir\file\ .
std::wstring parent_path(const std::wstring& path);
// The same with the separator at its end: C:\ for C:\dir\ .
std::wstring path_folder_w(const std::wstring& path);
// The last component; separators behind it are kept.
std::wstring path_file_name_w(const std::wstring& path);

// Failure, with both untouched, for a path without separator.
ErrorCode split_path(const std::wstring& path, std::wstring& folder, std::wstring& name);

std::wstring path_extension_w(const std::wstring& path); // without its point
// A path without extension stays as it is.
std::wstring replace_extension(const std::wstring& path, const std::wstring& extension);

void to_slashes(std::wstring& path);
// Whether a file server may have to answer, which takes 20 seconds for each question when it is away.
bool is_on_server(const std::wstring& path);

bool is_absolute_path(const std::wstring& path); // C:\... or \...
// With its drive or server: neither a device nor relative to a folder that only some programs are in.
bool is_full_path(const std::wstring& path);
// As the system will take it: without "..", which would hide a folder.
std::wstring full_path(const std::wstring& path);
// Of a full path: Windows finds the entry however long that is, and with a point or blank at its end.
std::wstring literal_path(std::wstring path);
bool is_proper_prefix(const std::wstring& prefix, const std::wstring& text);
std::wstring drive_of_path(const std::wstring& path); // "X:", or empty when it does not start with X:\ .

// Both answer in lower case with "/", and with nothing when there is no such path.
std::wstring make_relative_path(const std::wstring& base_folder, const std::wstring& target);
std::wstring resolve_relative_path(const std::wstring& base_folder, const std::wstring& relative_path);
