// LogTarget.cpp
#include "service/log/LogTarget.h"

void LogTarget::write_all(std::span<const LogMessage> messages)
{
    for (const LogMessage& message : messages) {
        if (message.level() <= m_level)
            write(message, message.level());
    }
}

ErrorCode LogTarget::start()
{
    stop();
    const ErrorCode result = open();
    set_open(result == Error::Success);
    return result;
}

void LogTarget::stop()
{
    if (m_open.exchange(false))
        close();
}
