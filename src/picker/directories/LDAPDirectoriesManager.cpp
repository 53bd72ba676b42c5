#include "picker/directories/LDAPDirectoriesManager.h"

#include "protocol/messages/BaseMessages.h"
#include "protocol/messages/SessionMessages.h"
#include "protocol/requests/ErrorExpounder.h"

#include <QObject>

namespace {

CodeExpounder load_errors()
{
    return CodeExpounder(QObject::tr("Settings load failed.\nError code: %1."));
}

ErrorCode request_parameter(ConnectionInterface* connection, const std::wstring& name, ParameterValue& value, QString& text)
{
    CPMGetParamReq request;
    request.name = name;
    CPMGetParamReply reply;
    text.clear();
    const ErrorCode result = sendRequest(connection, request, reply, load_errors(), text);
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
        load_errors().expoundServerError(result, text);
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
    const CodeExpounder errors(QObject::tr("Save settings failed.\nError code: %1."));
    CPMSetParamReq request;
    request.name = m_parameter;
    if (const ErrorCode result = LDAPDirectorySettings::encode(settings, request.data); result != Error::Success) {
        errors.expoundServerError(result, text);
        return result;
    }
    CPMSuccessReply reply;
    return sendRequest(m_connection, request, reply, errors, text);
}
