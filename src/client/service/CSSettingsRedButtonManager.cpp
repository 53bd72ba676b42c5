#include "client/service/CSSettingsRedButtonManager.h"

#include "client/requests/SendRequest.h"
#include "protocol/messages/BaseMessages.h"
#include "protocol/messages/RedButtonMessages.h"

#include <QObject>

namespace {

const CodeTexts loading = {{AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Error load red button settings.\nError code: %1.")}};
const CodeTexts storing = {
    {Error::AccessDenied, QT_TRANSLATE_NOOP("QObject", "You may not destroy one of the chosen files or folders.")},
    {Error::InvalidArgument, QT_TRANSLATE_NOOP("QObject", "One of the chosen files or folders can only be reached by a link. "
                                                          "Choose it where it really is.")},
    {AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Error set red button settings.\nError code: %1.")},
};

}

ErrorCode CSSettingsRedButtonManager::getRBSettings(RedButtonSettings& settings, bool& fromCentralManagement,
                                                    QString& errorText) const
{
    settings.clear();
    errorText.clear();
    CPMRBGetConfigReply reply;
    const ErrorCode result = sendRequest(m_connection, CPMRBGetConfigReq(), reply, loading, errorText);
    if (result != Error::Success)
        return result;
    settings = std::move(reply.settings);
    fromCentralManagement = reply.from_central;
    return Error::Success;
}

ErrorCode CSSettingsRedButtonManager::setRBSettings(const RedButtonSettings& settings, QString& errorText) const
{
    errorText.clear();
    CPMSuccessReply reply;
    return sendRequest(m_connection, CPMRBSetConfigReq(settings), reply, storing, errorText);
}
