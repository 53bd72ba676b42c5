// ErrorExpounder.h
// Words the failure of a request for the user. Each kind of request has a subclass for the
// codes that the service may answer to it.
#pragma once

#include "protocol/requests/ConnectionInterface.h"

#include <QString>

class ErrorExpounder {
public:
    virtual ~ErrorExpounder() = default;

    // `code` is the service's own result.
    virtual void expoundServerError(ErrorCode code, QString& text) const = 0;

    // Takes what ConnectionInterface::request answered and the connection's last error.
    void expound(ErrorCode result, ErrorCode service_code, QString& text) const;
};

// For requests that have one text for every code: "%1" in it becomes the code.
class CodeExpounder final : public ErrorExpounder {
public:
    explicit CodeExpounder(const QString& text) : m_text(text) {}

    void expoundServerError(ErrorCode code, QString& text) const override { text = m_text.arg(code); }

private:
    QString m_text;
};

// Asks, and words a failure. Success when `reply` was filled, else the service's own code, or
// InputOutput when the service was not reached or not understood. Without a connection it is not reached.
ErrorCode sendRequest(ConnectionInterface* connection, const CPMessage& request, CPMessage& reply,
                      const ErrorExpounder& expounder, QString& text, bool flag = false);
