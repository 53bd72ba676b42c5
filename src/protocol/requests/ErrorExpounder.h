// ErrorExpounder.h
// Words the failure of a request for the user. Each kind of request has a subclass for the
// codes that the service may answer to it.
#pragma once

#include "common/results/ErrorCode.h"

#include <QString>

class ErrorExpounder {
public:
    virtual ~ErrorExpounder() = default;

    // `code` is the service's own result.
    virtual void expoundServerError(ErrorCode code, QString& text) const = 0;

    // Takes what ConnectionInterface::request answered and the connection's last error.
    void expound(ErrorCode result, ErrorCode service_code, QString& text) const;
};
