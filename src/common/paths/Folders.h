// Folders.h
// The folders of the program and the system, and work on folders and lists of files.
// A look-up answers 0, or -1 with the output untouched.
#pragma once

#include "common/results/ErrorCode.h"

#include <string>
#include <vector>
#include <windows.h>

enum class FolderKind : uint32_t {
    Program = 0,     // with its final "\"
    ProgramFile = 1, // the program itself
    CommonAppData = 2,
    UserAppData = 3,
    Documents = 4,
    System = 5,
    System32Bit = 6,
    Current = 7,
    Desktop = 8,
    Drives = 9,
    Temporary = 10, // with its final "\"
};

int folder_path(FolderKind kind, std::wstring& path);
int module_path(std::wstring& path);
int module_folder(std::wstring& path); // with its final "\"
int user_app_data_folder(HANDLE user_token, std::wstring& path);

ErrorCode move_file(const std::wstring& from, const std::wstring& to);

// Every folder of the path that is missing. AlreadyExists when a part of the path is a file.
ErrorCode create_directories(const std::wstring& path);

// Files that cannot be copied or deleted are passed over.
ErrorCode copy_files(const std::wstring& source_folder, const std::wstring& target_folder, const std::vector<std::wstring>& names);
ErrorCode delete_files(const std::wstring& folder, const std::vector<std::wstring>& names);
