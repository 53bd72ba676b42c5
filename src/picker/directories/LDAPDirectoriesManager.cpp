#include "picker/directories/LDAPDirectoriesManager.h"

#include "client/requests/SendRequest.h"
#include "protocol/messages/BaseMessages.h"
#include "protocol/messages/SessionMessages.h"

#include <QObject>

namespace {

const CodeTexts loading = {{AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Settings load failed.\nError code: %1.")}};
const CodeTexts saving = {{AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Save settings failed.\nError code: %1.")}};

ErrorCode request_parameter(ConnectionInterface* connection, const std::wstring& name, ParameterValue& value, QString& text)
{
    CPMGetParamReq request;
    request.name = name;
    CPMGetParamReply reply;
    text.clear();
    const ErrorCode result = sendRequest(connection, request, reply, loading, text);
    value = reply;
    return result;
}

}

ErrorCode LDAPDirectoriesManager::requestSettings(LDAPDirectorySettings& settings, QString& text) const
{
    ParameterValue value;
    ErrorCode result = request_parameter(m_connection, m_parameter, value, text);
    if (result != Error::Success)
        return result;
    LDAPDirectorySettings read = settings; // keeps what the service does not send
    result = LDAPDirectorySettings::decode(read, value.data);
    if (result == Error::Success)
        settings = read;
    else
        text = errorText(loading, result);
    return result;
}

ErrorCode LDAPDirectoriesManager::requestLdapDirsPriority(bool& priority, QString& text) const
{
    ParameterValue value;
    const ErrorCode result = request_parameter(m_connection, L"ldap_directories_priority", value, text);
    if (result == Error::Success)
        priority = value.number != 0;
    return result;
}

ErrorCode LDAPDirectoriesManager::sendSettings(const LDAPDirectorySettings& settings, QString& text) const
{
    text.clear();
    CPMSetParamReq request;
    request.name = m_parameter;
    if (const ErrorCode result = LDAPDirectorySettings::encode(settings, request.data); result != Error::Success) {
        text = errorText(saving, result);
        return result;
    }
    CPMSuccessReply reply;
    return sendRequest(m_connection, request, reply, saving, text);
}
