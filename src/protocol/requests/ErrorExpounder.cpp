#include "protocol/requests/ErrorExpounder.h"

#include <QObject>

void ErrorExpounder::expound(ErrorCode result, ErrorCode service_code, QString& text) const
{
    switch (result) {
    case Error::Busy: text = QObject::tr("Request error. Other request allready processing."); break;
    case Error::AccessDenied: text = QObject::tr("Access denied"); break;
    case Error::ErrorReply: expoundServerError(service_code, text); break;
    case Error::Cancelled: text = QObject::tr("Operation canceled by user."); break;
    case Error::TimeOut: text = QObject::tr("Timeout expired during wait for cryptoserver reply."); break;
    case Error::NotConnected: text = QObject::tr("Network connection is not establish."); break;
    case Error::Network: text = QObject::tr("Network error."); break;
    default: text = QObject::tr("Internal system error. Error code: %1").arg(result);
    }
}

ErrorCode sendRequest(ConnectionInterface* connection, const CPMessage& request, CPMessage& reply,
                      const ErrorExpounder& expounder, QString& text, bool flag)
{
    const ErrorCode result = connection ? connection->request(request, reply, flag) : Error::NotConnected;
    if (result == Error::Success)
        return Error::Success;
    const ErrorCode code = connection ? connection->lastError() : Error::InputOutput;
    expounder.expound(result, code, text);
    return code != Error::Success ? code : Error::InputOutput;
}
