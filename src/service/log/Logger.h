// Logger.h
// The service's single logger. It makes entries, queues them and lets a thread of its own hand them
// to the targets, so that nobody who logs waits for their disk or server. Logging never fails:
// an entry that finds the queue full is dropped.
//
//     Logger::instance().log_service_user(501003, L"User %ls@%ls logged in", name, domain);
//
// Formats are those of the system's wide printf: %ls for wide texts, %hs for narrow ones.
#pragma once

#include "common/results/ErrorCode.h"
#include "common/threads/Mutex.h"
#include "common/threads/ScopedHandle.h"
#include "protocol/records/LogMessage.h"

#include <atomic>
#include <cstdarg>
#include <cstdint>
#include <span>
#include <string>
#include <vector>

class LogTarget;
struct UserIdentity;

class Logger {
public:
    static constexpr size_t MaximumTargets = 4;
    static constexpr size_t MaximumWaiting = 1000; // 1.4 MB, while the storage does not answer

    static Logger& instance();

    Logger();
    ~Logger();
    Logger(const Logger&) = delete;
    Logger& operator=(const Logger&) = delete;

    // In the name of the account that the service runs under. Only up to the logger's level.
    void log_service_user(uint32_t code, const wchar_t* format, ...);

    // In the name of a user. Of every level.
    void log_user(uint32_t code, const UserIdentity& user, const wchar_t* format, ...);

    // In the name of any text. Only up to the logger's level.
    void log(uint32_t code, const std::wstring& user, const wchar_t* format, ...);
    void vlog_checked(uint32_t code, const std::wstring& user, const wchar_t* format, va_list arguments);

    // Of every level. Without a host the name of this computer is taken.
    void log_unfiltered(uint32_t code, const wchar_t* host, const std::wstring& user, const wchar_t* format, ...);
    void vlog(uint32_t code, const wchar_t* host, const std::wstring& user, const wchar_t* format, va_list arguments);

    // Queues an entry that is complete except for its id.
    void put(const LogMessage& message);

    // Hands entries to the targets at once, on the calling thread.
    void write_to_targets(std::span<const LogMessage> messages);
    void write_to_targets(const LogMessage& message) { write_to_targets(std::span(&message, 1)); }

    // Targets stay their owner's, who takes them out before they end. LimitReached when there are
    // four, AlreadyExists when one has the same id.
    ErrorCode add_target(LogTarget& target);
    void remove_target(LogTarget& target);
    void remove_all_targets(); // and closes them

    void set_level(uint32_t level) { m_level = level; }

    // Waits until every queued entry has been written. TimeOut when that takes too long.
    ErrorCode flush(uint32_t milliseconds);

    // Ends the writer thread; what waits is written first, unless that takes more than five seconds.
    void stop();

private:
    static unsigned __stdcall writer_thread(void* logger);
    void write_waiting();
    std::vector<LogMessage> take_waiting();
    void enqueue(const LogMessage& message);
    bool admits(uint32_t code) const;

    std::atomic<uint32_t> m_level = 0;
    std::atomic<uint32_t> m_sequence = 0;
    std::atomic<bool> m_running = true;

    Mutex m_targets_mutex; // held for as long as a target writes: never by those who log
    std::vector<LogTarget*> m_targets;
    Mutex m_queue_mutex; // also keeps those who log in order
    std::vector<LogMessage> m_queue;

    ScopedHandle m_wake;   // the queue is no longer empty, or the logger stops
    ScopedHandle m_idle;   // nothing waits and nothing is being written
    ScopedHandle m_thread;
};
