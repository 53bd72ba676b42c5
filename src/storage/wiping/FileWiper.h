// FileWiper.h
// Destroys one file: overwrites it, gives it a random name and deletes it.
#pragma once

#include "common/threads/ScopedHandle.h"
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
    // Asked of the open file, which stays as it is when the answer is no Success.
    using Check = std::function<ErrorCode(const ScopedHandle& file)>;

    explicit FileWiper(const WipeAlgorithm& algorithm, const std::wstring& place = {}, Check check = nullptr)
        : m_algorithm(algorithm), m_place(place), m_check(std::move(check))
    {
    }

    // A read-only file stays as it is: ReadOnlyFile.
    ErrorCode wipe(const std::wstring& path, TaskController* controller) const;

private:
    const WipeAlgorithm& m_algorithm;
    const std::wstring m_place;
    const Check m_check;
};
