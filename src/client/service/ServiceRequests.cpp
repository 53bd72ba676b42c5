#include "client/service/ServiceRequests.h"

#include "client/requests/Pages.h"
#include "protocol/messages/CertificateMessages.h"
#include "protocol/messages/RedButtonMessages.h"
#include "protocol/messages/SessionMessages.h"

#include <QObject>

namespace {

constexpr uint32_t certificates_per_page = 16;

// Everything but a refusal, which each request words itself.
QString transport_error_text(ErrorCode result)
{
    switch (result) {
    case Error::InputOutput: return QObject::tr("Unable get information from service");
    case Error::Failure: return QObject::tr("Request error");
    default: return QObject::tr("Unknown error: %1").arg(result);
    }
}

}

ErrorCode ServiceRequests::ask(const CPMessage& request, CPMessage& reply, const QString& prefix, QString& text) const
{
    const auto [result, service_code] = m_connection->request(request, reply);
    if (result == Error::Success)
        return Error::Success;
    if (result != Error::ErrorReply) {
        text = transport_error_text(result);
        return result;
    }
    text = prefix + QObject::tr(".\nError code: %1.").arg(service_code);
    return service_code;
}

ErrorCode ServiceRequests::getPermissions(Permissions& permissions, QString& text) const
{
    permissions.clear();
    CPMPermissionsReply reply;
    const ErrorCode result = ask(CPMPermissionsReq(), reply, QObject::tr("Error load security policies"), text);
    if (result == Error::Success)
        permissions = Permissions(reply.permissions);
    return result;
}

ErrorCode ServiceRequests::getControlModeInfo(int& mode, int& connected, QString& server_name, QString& text) const
{
    CPMControlModeInfoReply reply;
    const ErrorCode result =
        ask(CPMControlModeInfoReq(), reply, QObject::tr("Error load control mode information"), text);
    if (result != Error::Success)
        reply = {};
    mode = reply.control_mode;
    connected = reply.management_state;
    server_name = QString::fromStdString(reply.management_address);
    return result;
}

ErrorCode ServiceRequests::getUserMasterCerts(CertList& certs, QString& text) const
{
    const auto ask_page = [&](const CPMessage& request, CPMessage& page) {
        const auto [result, service_code] = m_connection->request(request, page);
        if (result == Error::Success)
            return result;
        if (result != Error::ErrorReply) {
            text = transport_error_text(result);
            return result == Error::PastEnd ? Error::MalformedData : result; // a short page is no end of the list
        }
        if (service_code != Error::PastEnd)
            text = QObject::tr("Unknown error: ") + QString::number(service_code);
        return service_code;
    };
    const auto take = [&](const CPMMasterCertsReply& page) {
        certs.insert(certs.end(), page.certificates.begin(), page.certificates.end());
        return page.certificates.size();
    };
    return read_pages<CPMMasterCertsReply>(CPMUserMasterCertsReq(), certificates_per_page, ask_page, take);
}

ErrorCode ServiceRequests::activateRedButton(QString& text) const
{
    CPMSuccessReply reply;
    return ask(CPMRBActivateReq(), reply, QObject::tr("Error activate red button"), text);
}

ErrorCode ServiceRequests::setObjectsDataUpdating(QString& text) const
{
    CPMSetParamReq request;
    request.group = 1;
    request.name = L"tovex_objects_data_updating";
    CPMSuccessReply reply;
    return ask(request, reply, QObject::tr("Error to install the update mode of data objects"), text);
}

// The service keeps the digest of a password that was switched off. When that cannot be learned it counts as on.
bool ServiceRequests::wrongPasswordIsOff() const
{
    CPMRBGetConfigReply reply;
    return m_connection->request(CPMRBGetConfigReq(), reply).result == Error::Success
        && !(reply.settings.enabled && reply.settings.triggers.wrong_password.enabled);
}

ErrorCode ServiceRequests::getRBWrongPassHash(std::vector<uint8_t>& digest) const
{
    digest.clear();
    CPMRBActivateWrongPassReply reply;
    const ErrorCode result = m_connection->request(CPMRBActivateWrongPassReq(), reply).result;
    if (result != Error::Success)
        return result;
    if (reply.digest.empty() || wrongPasswordIsOff())
        return Error::NotConnected;
    digest = std::move(reply.digest);
    return Error::Success;
}
