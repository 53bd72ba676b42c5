// FileWipeConsoleTask.h
// Destroys files and folders, one after the other. The first one that cannot be wiped ends the work.
#pragma once

#include "objshell/wiping/ConsoleTask.h"
#include "storage/wiping/WipeAlgorithm.h"

#include <vector>

class FileWipeConsoleTask final : public ConsoleTask {
public:
    // Raises std::runtime_error for an unknown algorithm.
    FileWipeConsoleTask(std::vector<std::wstring> paths, WipeAlgorithmId algorithm);
    ~FileWipeConsoleTask() override { stop(); }

    // Why it failed, and at which file; once the task has ended.
    std::wstring error_text(uint32_t language) const;

private:
    ErrorCode main() override;

    const std::vector<std::wstring> m_paths;
    const std::unique_ptr<WipeAlgorithm> m_algorithm;
    std::wstring m_failed_path;
};

// Empty for a success. `path` is named below the reason.
std::wstring wipe_error_text(ErrorCode error, uint32_t language, std::wstring path);
