// LogFiles.h
// What several tests do with log files and entries.
#pragma once

#include "protocol/records/LogMessage.h"
#include "service/log/SQLiteDatabase.h"

#include <filesystem>
#include <fstream>
#include <string>
#include <vector>

inline LogMessage log_message(uint32_t id, uint32_t code, const std::string& text, const std::string& user = "SYSTEM")
{
    LogMessage message;
    message.set(DateTime(1425367230, 0), id, code, "pc", user, text); // 3 March 2015, 07:20:30
    return message;
}

inline std::vector<std::string> lines_of(const std::wstring& path)
{
    std::vector<std::string> lines;
    std::ifstream file{std::filesystem::path(path)};
    for (std::string line; std::getline(file, line);)
        lines.push_back(line);
    return lines;
}

// The live file first, then the old ones from the newest on.
inline std::vector<std::wstring> generations_of(const std::wstring& path)
{
    std::vector<std::wstring> files = {path};
    for (int i = 0; i < 5; ++i)
        files.push_back(path + L"." + std::to_wstring(i) + L".old");
    std::erase_if(files, [](const std::wstring& file) { return !std::filesystem::exists(file); });
    return files;
}

// "ok" for a database that is whole.
inline std::string damage_of(const std::wstring& path)
{
    SQLiteDatabase database;
    database.open(path);
    SQLiteStatement check(database, "PRAGMA integrity_check");
    ErrorCode result;
    check.next(result);
    return std::string(check.text(0));
}

inline void write_text_file(const std::wstring& path, const std::string& text)
{
    std::ofstream(std::filesystem::path(path), std::ios::binary) << text;
}
