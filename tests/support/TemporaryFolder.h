// TemporaryFolder.h
// A new folder for one test, gone with everything in it at the end.
#pragma once

#include <atomic>
#include <filesystem>
#include <string>
#include <windows.h>

class TemporaryFolder {
public:
    TemporaryFolder()
    {
        static std::atomic<int> number = 0;
        m_path = std::filesystem::temp_directory_path()
            / (L"veltrona-" + std::to_wstring(GetCurrentProcessId()) + L"-" + std::to_wstring(++number));
        std::filesystem::create_directories(m_path);
    }
    ~TemporaryFolder()
    {
        std::error_code ignored;
        std::filesystem::remove_all(m_path, ignored);
    }
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

    const std::filesystem::path& path() const { return m_path; }
    std::wstring operator/(const std::wstring& name) const { return (m_path / name).wstring(); }

private:
    std::filesystem::path m_path;
};
