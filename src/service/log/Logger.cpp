// Logger.cpp
#include "service/log/Logger.h"

#include "common/system/ComputerNames.h"
#include "common/results/ErrorCodeException.h"
#include "common/users/UserIdentity.h"
#include "service/log/LogTarget.h"

#include <algorithm>
#include <process.h>
#include <utility>
#include <windows.h>

namespace {
constexpr DWORD StopTimeOut = 5000; // milliseconds

ScopedHandle create_event(bool manual_reset, bool signalled)
{
    ScopedHandle event(CreateEventW(nullptr, manual_reset, signalled, nullptr));
    if (!event)
        throw ErrorCodeException(Error::Failure, "Logger::Logger: CreateEvent error");
    return event;
}

std::wstring service_account()
{
    wchar_t name[257];
    DWORD size = std::size(name);
    return GetUserNameW(name, &size) ? name : L"SYSTEM";
}

std::wstring shown_name(const UserIdentity& user)
{
    return user.domain.empty() ? user.name : user.name + L"@" + user.domain;
}
}

Logger& Logger::instance()
{
    static Logger logger;
    return logger;
}

Logger::Logger() : m_wake(create_event(false, false)), m_idle(create_event(true, true))
{
    m_thread = ScopedHandle(reinterpret_cast<HANDLE>(_beginthreadex(nullptr, 0, writer_thread, this, 0, nullptr)));
    if (!m_thread)
        throw ErrorCodeException(Error::Failure, "Logger::Logger: _beginthreadex error");
}

Logger::~Logger()
{
    stop();
}

void Logger::log_service_user(uint32_t code, const wchar_t* format, ...)
{
    if (!admits(code))
        return;
    va_list arguments;
    va_start(arguments, format);
    vlog(code, nullptr, service_account(), format, arguments);
    va_end(arguments);
}

void Logger::log_user(uint32_t code, const UserIdentity& user, const wchar_t* format, ...)
{
    va_list arguments;
    va_start(arguments, format);
    vlog(code, nullptr, shown_name(user), format, arguments);
    va_end(arguments);
}

void Logger::log(uint32_t code, const std::wstring& user, const wchar_t* format, ...)
{
    va_list arguments;
    va_start(arguments, format);
    vlog_checked(code, user, format, arguments);
    va_end(arguments);
}

void Logger::vlog_checked(uint32_t code, const std::wstring& user, const wchar_t* format, va_list arguments)
{
    if (admits(code))
        vlog(code, nullptr, user, format, arguments);
}

void Logger::log_unfiltered(uint32_t code, const wchar_t* host, const std::wstring& user, const wchar_t* format, ...)
{
    va_list arguments;
    va_start(arguments, format);
    vlog(code, host, user, format, arguments);
    va_end(arguments);
}

void Logger::vlog(uint32_t code, const wchar_t* host, const std::wstring& user, const wchar_t* format,
                  va_list arguments)
{
    MutexLock lock(m_queue_mutex);
    ++m_sequence; // entries made here have even ids as long as none is dropped

    std::wstring host_name;
    if (host)
        host_name = host;
    else if (computer_dns_name(host_name) != Error::Success)
        host_name = L"localhost";

    LogMessage message;
    message.fill(code, host_name, user, format, arguments);
    enqueue(message);
}

void Logger::put(const LogMessage& message)
{
    enqueue(message);
}

void Logger::enqueue(const LogMessage& message)
{
    MutexLock lock(m_queue_mutex);
    if (m_queue.size() >= MaximumWaiting)
        return;
    m_queue.push_back(message);
    m_queue.back().id = ++m_sequence;
    if (m_queue.size() == 1) {
        ResetEvent(m_idle.get());
        SetEvent(m_wake.get());
    }
}

bool Logger::admits(uint32_t code) const
{
    return LogMessageCode(code).level <= m_level;
}

unsigned __stdcall Logger::writer_thread(void* context)
{
    auto& logger = *static_cast<Logger*>(context);
    while (logger.m_running) {
        WaitForSingleObject(logger.m_wake.get(), INFINITE);
        logger.write_waiting();
    }
    logger.write_waiting(); // what came between the last look at the queue and the stop
    return 0;
}

void Logger::write_waiting()
{
    for (std::vector<LogMessage> messages; !(messages = take_waiting()).empty();) {
        try {
            write_to_targets(messages);
        } catch (const std::exception&) {
            // A lost entry is no reason to end the service.
        }
    }
}

std::vector<LogMessage> Logger::take_waiting()
{
    MutexLock lock(m_queue_mutex);
    if (m_queue.empty())
        SetEvent(m_idle.get());
    return std::exchange(m_queue, {});
}

void Logger::write_to_targets(std::span<const LogMessage> messages)
{
    MutexLock lock(m_targets_mutex);
    for (size_t i = 0; i < m_targets.size(); ++i) {
        LogTarget& target = *m_targets[i];
        if (!target.is_open())
            continue;
        target.write_all(messages);
        lock.unlock(); // lets in who waits to log
        lock.relock();
    }
}

ErrorCode Logger::add_target(LogTarget& target)
{
    MutexLock lock(m_targets_mutex);
    if (m_targets.size() >= MaximumTargets)
        return Error::LimitReached;
    for (const LogTarget* registered : m_targets) {
        if (registered->id() == target.id())
            return Error::AlreadyExists;
    }
    m_targets.push_back(&target);
    return Error::Success;
}

void Logger::remove_target(LogTarget& target)
{
    MutexLock lock(m_targets_mutex);
    std::erase(m_targets, &target);
}

void Logger::remove_all_targets()
{
    MutexLock lock(m_targets_mutex);
    while (!m_targets.empty()) {
        LogTarget* target = m_targets.back();
        m_targets.pop_back();
        target->stop();
    }
}

ErrorCode Logger::flush(uint32_t milliseconds)
{
    return WaitForSingleObject(m_idle.get(), milliseconds) == WAIT_OBJECT_0 ? Error::Success : Error::TimeOut;
}

void Logger::stop()
{
    if (!m_thread)
        return;
    m_running = false;
    SetEvent(m_wake.get());
    if (WaitForSingleObject(m_thread.get(), StopTimeOut) != WAIT_OBJECT_0)
        TerminateThread(m_thread.get(), 1);
    m_thread.close();
}
