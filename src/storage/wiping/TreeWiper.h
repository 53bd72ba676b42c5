// TreeWiper.h
// Destroys the entries of a folder tree, one call each, the contents of a folder before the folder.
#pragma once

#include "storage/wiping/WipeAlgorithm.h"

#include <string>

class FileWipeBackend;

class TreeWiper {
public:
    explicit TreeWiper(const WipeAlgorithm& algorithm) : m_algorithm(algorithm) {}

    // A link or junction is removed; what it leads to is not touched.
    ErrorCode wipe_item(const std::wstring& path, TaskController* controller) const;

    ErrorCode wipe_file(const std::wstring& path, TaskController* controller) const;
    ErrorCode remove_directory(const std::wstring& path, TaskController* controller) const;

private:
    ErrorCode ask_read_only(const std::wstring& path, TaskController* controller, FileWipeBackend& backend) const;

    const WipeAlgorithm& m_algorithm;
};
