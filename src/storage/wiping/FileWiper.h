// FileWiper.h
// Destroys one file: overwrites it, gives it a random name and deletes it.
#pragma once

#include "storage/wiping/WipeAlgorithm.h"

#include <functional>
#include <string>

class FileWipeBackend;

// Opens a file, has it overwritten and deletes it. What a cancel has cut short goes too: under its name everybody would
// take the rest for the whole file. One that could not be overwritten stays. With patience a file that is in use gets a
// second to become free.
ErrorCode destroy_file(FileWipeBackend& file, bool is_patient, const std::function<ErrorCode()>& overwrite);

class FileWiper {
public:
    explicit FileWiper(const WipeAlgorithm& algorithm, const std::wstring& place = {}) : m_algorithm(algorithm), m_place(place) {}

    // A read-only file stays as it is: ReadOnlyFile.
    ErrorCode wipe(const std::wstring& path, TaskController* controller) const;

private:
    const WipeAlgorithm& m_algorithm;
    const std::wstring m_place;
};
