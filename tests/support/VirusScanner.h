// VirusScanner.h
// Looks into a file for a moment, as virus scanners do: until then nobody can write, rename or delete it.
#pragma once

#include "common/threads/ScopedHandle.h"

#include <string>
#include <thread>
#include <windows.h>

class VirusScanner {
public:
    explicit VirusScanner(const std::wstring& path)
        : m_file(CreateFileW(path.c_str(), GENERIC_READ, FILE_SHARE_READ, nullptr, OPEN_EXISTING, 0, nullptr)), m_thread([this] {
              Sleep(300);
              m_file.close();
          })
    {
    }
    ~VirusScanner() { m_thread.join(); }

private:
    ScopedHandle m_file;
    std::thread m_thread;
};
