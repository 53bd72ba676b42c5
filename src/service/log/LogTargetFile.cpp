// LogTargetFile.cpp
#include "service/log/LogTargetFile.h"

#include "common/files/SystemFile.h"
#include "common/text/TextFormat.h"

#include <algorithm>
#include <fcntl.h>
#include <io.h>

ErrorCode LogTargetFile::open()
{
    MutexLock lock(m_mutex);
    if (m_file != -1)
        return Error::AlreadyExists;
    const ErrorCode result = open_file();
    if (result == Error::Success && m_generations.is_due(m_size))
        turn_over();
    return result;
}

void LogTargetFile::close()
{
    MutexLock lock(m_mutex);
    close_file();
}

void LogTargetFile::write(const LogMessage& message, uint32_t)
{
    const std::string line =
        format_string("%s %s %.6u %s <%s>: %s\r\n", message.format_time().c_str(), message.host, message.id,
                      format_message_id(message.code, true).c_str(), message.user, message.text);

    MutexLock lock(m_mutex);
    // Of an open target the file is missing when it could not be opened at the start or after a turnover.
    if (m_file == -1 && (!is_open() || open_file() != Error::Success))
        return;
    append(line);
    if (m_generations.is_due(m_size))
        turn_over();
}

ErrorCode LogTargetFile::start_or_retry()
{
    const ErrorCode result = start();
    set_open(true);
    return result;
}

ErrorCode LogTargetFile::set_path(const std::wstring& path)
{
    if (path.empty())
        return Error::InvalidArgument;
    {
        MutexLock lock(m_mutex);
        m_path = path;
    }
    return is_open() ? start() : Error::Success;
}

void LogTargetFile::set_size_limit(uint32_t megabytes)
{
    MutexLock lock(m_mutex);
    m_generations.set_size_limit(megabytes);
}

void LogTargetFile::set_generations(uint32_t count)
{
    MutexLock lock(m_mutex);
    m_generations.set_count(count);
}

ErrorCode LogTargetFile::open_file()
{
    const ErrorCode result = sys_open(m_path, _O_WRONLY | _O_APPEND | _O_CREAT | _O_BINARY | _O_NOINHERIT, m_file);
    if (result == Error::Success)
        m_size = std::max<int64_t>(_filelengthi64(m_file), 0);
    return result;
}

void LogTargetFile::close_file()
{
    if (m_file != -1)
        sys_close(m_file);
    m_file = -1;
}

void LogTargetFile::append(const std::string& line)
{
    if (sys_write(m_file, line.data(), line.size()) == Error::Success) {
        m_size += line.size();
        return;
    }
    // On a full disk a part of the line may have been written: the next one must not continue it.
    _chsize_s(m_file, m_size);
}

void LogTargetFile::turn_over()
{
    const uint64_t size = m_size;
    close_file();
    const bool turned_over = m_generations.turn_over(m_path, size) == Error::Success;
    if (open_file() == Error::Success && turned_over)
        append(DateTime::now().to_iso_text() + " Logfile turned over\r\n");
}
