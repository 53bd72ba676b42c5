#include "client/service/CSSettingsRedButtonManager.h"

#include "protocol/messages/BaseMessages.h"
#include "protocol/messages/RedButtonMessages.h"
#include "protocol/requests/ErrorExpounder.h"

#include <QObject>

ErrorCode CSSettingsRedButtonManager::getRBSettings(RedButtonSettings& settings, bool& fromCentralManagement,
                                                    QString& errorText) const
{
    settings.clear();
    errorText.clear();
    CPMRBGetConfigReply reply;
    const CodeExpounder expounder(QObject::tr("Error load red button settings.\nError code: %1."));
    const ErrorCode result = sendRequest(m_connection, CPMRBGetConfigReq(), reply, expounder, errorText);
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
    const CodeExpounder expounder(QObject::tr("Error set red button settings.\nError code: %1."));
    return sendRequest(m_connection, CPMRBSetConfigReq(settings), reply, expounder, errorText);
}
