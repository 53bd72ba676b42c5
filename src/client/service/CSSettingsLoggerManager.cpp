#include "client/service/CSSettingsLoggerManager.h"

#include "client/requests/SendRequest.h"
#include "protocol/messages/BaseMessages.h"
#include "protocol/messages/LogMessages.h"

#include <QObject>

namespace {

const CodeTexts loading = {{AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Error load logger settings.\nError code: %1.")}};
const CodeTexts storing = {
    {Error::AccessDenied, QT_TRANSLATE_NOOP("QObject", "The log database cannot be written there. Its folder must exist, "
                                                       "and you need the right to write to it.")},
    {Error::InvalidArgument, QT_TRANSLATE_NOOP("QObject", "The log database needs its full path, with a drive.")},
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Error set logger settings.\nError code: %1.")},
};

}

ErrorCode CSSettingsLoggerManager::getLoggerParams(LoggerSettings& settings, QString& errorText) const
{
    CPMGetLoggerSettingsRepy reply;
    const ErrorCode result = sendRequest(m_connection, CPMGetLoggerSettingsReq(), reply, loading, errorText);
    if (result == Error::Success)
        settings = reply;
    return result;
}

ErrorCode CSSettingsLoggerManager::setLoggerParams(const LoggerSettings& settings, QString& errorText) const
{
    CPMSuccessReply reply;
    return sendRequest(m_connection, CPMSetLoggerSettingsReq(settings), reply, storing, errorText);
}
