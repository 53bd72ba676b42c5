// NarrowPaths.h
// Paths in the ANSI code page, for the few places that have them so.
#pragma once

#include "common/results/ErrorCode.h"

#include <string>

// These point into the path.
const char* path_extension(const char* path); // at its point, or at the end of the text
const char* path_file_name(const char* path);
const char* path_last_two(const char* path); // the last two components, or the end of the text

std::string path_folder(const std::string& path); // without separator at its end: C: for C:\dir\ .
bool in_drive_root(const std::string& path);      // X:\ or X:\name

// The path of a file in the folder of the program that a command line names first.
std::string path_beside_command(const std::string& command_line, const std::string& file_name);

ErrorCode create_directories_a(const std::string& path);
