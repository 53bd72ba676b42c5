// FileWiper.h
// Destroys one file: overwrites it, gives it a random name and deletes it.
#pragma once

#include "storage/wiping/WipeAlgorithm.h"

#include <string>

class FileWiper {
public:
    explicit FileWiper(const WipeAlgorithm& algorithm) : m_algorithm(algorithm) {}

    // A read-only file stays as it is: ReadOnlyFile. So does the name of one that could not be overwritten.
    ErrorCode wipe(const std::wstring& path, TaskController* controller) const;

private:
    const WipeAlgorithm& m_algorithm;
};
