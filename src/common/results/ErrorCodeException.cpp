#include "common/results/ErrorCodeException.h"

#include <cstdarg>
#include <cstdio>
#include <new>

ErrorCodeException::ErrorCodeException(const ErrorCode& code, const char* format, ...)
    : m_code(code)
{
    va_list arguments;
    va_start(arguments, format);
    if (std::vsnprintf(m_message, sizeof m_message, format, arguments) < 0)
        m_message[0] = '\0';
    va_end(arguments);
}

ErrorCode error_code_of_current_exception()
{
    try {
        throw;
    } catch (const ErrorCodeException& error) {
        return error.code();
    } catch (const std::bad_alloc&) {
        return Error::OutOfMemory;
    } catch (...) {
        return Error::Failure;
    }
}
