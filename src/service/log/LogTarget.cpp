// LogTarget.cpp
#include "service/log/LogTarget.h"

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
