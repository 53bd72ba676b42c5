#include "service/devices/FileAccessLog.h"

#include <utility>

void FileAccessLog::add(const FileLogRecord& record, LogsSenderInterface& sender)
{
    const auto file = m_open_files.find(record.path);
    const bool is_open = file != m_open_files.end();
    switch (record.action) {
    case FileLogRecord::Created:
        sender.file_created(record.path, record.device_id, record.time);
        open(record);
        break;
    case FileLogRecord::Opened: open(record); break;
    case FileLogRecord::Read:
        if (is_open) {
            file->second.was_read = true;
            file->second.last_read = record.time;
        }
        break;
    case FileLogRecord::Written:
        if (is_open) {
            file->second.was_written = true;
            file->second.last_written = record.time;
        }
        break;
    case FileLogRecord::Closed:
        if (is_open)
            close(file, sender);
        break;
    case FileLogRecord::Removed: sender.file_removed(record.path, record.device_id, record.time); break;
    }
}

void FileAccessLog::open(const FileLogRecord& record)
{
    FileAccessEntry& entry = m_open_files[record.path];
    if (entry.device != record.device_id) // another drive has the letter: nobody told of the closing on the old one
        entry = {record.device_id};
    ++entry.openings;
}

void FileAccessLog::close(Files::iterator file, LogsSenderInterface& sender)
{
    auto& [path, entry] = *file;
    if (std::exchange(entry.was_read, false))
        sender.file_read(path, entry.device, entry.last_read);
    if (std::exchange(entry.was_written, false))
        sender.file_modified(path, entry.device, entry.last_written);
    if (--entry.openings == 0)
        m_open_files.erase(file);
}
