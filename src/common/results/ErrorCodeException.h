// ErrorCodeException.h
// Carries an ErrorCode through code that cannot return one: streams, record readers and writers.
#pragma once

#include "common/results/ErrorCode.h"

#include <exception>

class ErrorCodeException : public std::exception {
public:
    // The message is printf-style and cut at 1999 characters.
    [[gnu::format(gnu_printf, 3, 4)]] ErrorCodeException(const ErrorCode& code, const char* format, ...);

    const char* what() const noexcept override { return m_message; }
    ErrorCode code() const noexcept { return m_code; }

private:
    ErrorCode m_code;
    char m_message[2000];
};

// The ErrorCode of the exception being handled, for operations that must answer with one.
// To be called inside a catch block.
ErrorCode error_code_of_current_exception();
