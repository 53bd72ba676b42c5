// TerminalSessions.h
// The terminal sessions that the system shows, while this exists.
// They are lines for the terminal service's stand-in, such as "1 user" or "2 empty".
#pragma once

#include "common/paths/Folders.h"

#include <filesystem>
#include <fstream>
#include <string>

class TerminalSessions {
public:
    explicit TerminalSessions(const std::string& lines)
    {
        module_folder(m_path);
        m_path += L"sessions.txt";
        std::ofstream(m_path.c_str()) << lines;
    }
    ~TerminalSessions() { std::filesystem::remove(m_path); }

private:
    std::wstring m_path;
};
