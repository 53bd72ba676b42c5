#include "tests/common/TemporaryFolder.h"

#include <atomic>
#include <windows.h>

TemporaryFolder::TemporaryFolder()
{
    static std::atomic<int> number = 0;
    wchar_t base[MAX_PATH + 1] = L"";
    GetTempPathW(MAX_PATH + 1, base);
    m_path = std::filesystem::path(base)
        / (L"veltrona-" + std::to_wstring(GetCurrentProcessId()) + L"-" + std::to_wstring(++number));
    std::filesystem::create_directories(m_path);
}

TemporaryFolder::~TemporaryFolder()
{
    std::error_code ignored;
    std::filesystem::remove_all(m_path, ignored);
}
