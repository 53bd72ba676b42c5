#include "client/requests/SendRequest.h"

#include <QObject>

QString exchangeErrorText(ErrorCode result)
{
    static const CodeTexts texts = {
        {Error::Busy, QT_TRANSLATE_NOOP("QObject", "Request error. Other request allready processing.")},
        {Error::AccessDenied, QT_TRANSLATE_NOOP("QObject", "Access denied")},
        {Error::NoSpace,
         QT_TRANSLATE_NOOP("QObject", "This is more than the service can take at once. Choose fewer certificates or files.")},
        {Error::Cancelled, QT_TRANSLATE_NOOP("QObject", "Operation canceled by user.")},
        {Error::TimeOut, QT_TRANSLATE_NOOP("QObject", "Timeout expired during wait for cryptoserver reply.")},
        {Error::NotConnected, QT_TRANSLATE_NOOP("QObject", "Network connection is not establish.")},
        {Error::Network, QT_TRANSLATE_NOOP("QObject", "Network error.")},
        {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Internal system error. Error code: %1")},
    };
    return errorText(texts, result);
}

ErrorCode sendRequest(ConnectionInterface* connection, const CPMessage& request, CPMessage& reply, CodeTexts refusals,
                      QString& text)
{
    const RequestOutcome outcome = connection ? connection->request(request, reply) : RequestOutcome{Error::NotConnected};
    if (outcome.result == Error::ErrorReply)
        text = errorText(refusals, outcome.service_code);
    else if (outcome.result != Error::Success)
        text = exchangeErrorText(outcome.result);
    return outcome.code();
}
