// FileAccessLog.h
// Makes few reports of the many accesses to files on devices: one for each file that was created or removed,
// and at most one of its reading and one of its writing when it is closed.
#pragma once

#include "service/devices/FilterMessages.h"

#include <string>
#include <unordered_map>

// Times are seconds since 1970; a device is named by its instance id.
class LogsSenderInterface {
public:
    virtual void file_created(const std::wstring& path, const std::wstring& device, uint32_t time) = 0;
    virtual void file_read(const std::wstring& path, const std::wstring& device, uint32_t time) = 0;
    virtual void file_modified(const std::wstring& path, const std::wstring& device, uint32_t time) = 0;
    virtual void file_removed(const std::wstring& path, const std::wstring& device, uint32_t time) = 0;

protected:
    ~LogsSenderInterface() = default;
};

class FileAccessLog {
public:
    void add(const FileLogRecord& record, LogsSenderInterface& sender);

private:
    struct FileAccessEntry {
        std::wstring device;
        uint32_t openings = 0; // of which the closing has not been told yet
        bool was_read = false;
        bool was_written = false;
        uint32_t last_read = 0;
        uint32_t last_written = 0;
    };
    using Files = std::unordered_map<std::wstring, FileAccessEntry>;

    void open(const FileLogRecord& record);
    void close(Files::iterator file, LogsSenderInterface& sender);

    Files m_open_files; // by their paths
};
