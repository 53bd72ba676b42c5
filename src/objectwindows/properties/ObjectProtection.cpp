#include "objectwindows/properties/ObjectProtection.h"

#include "client/objects/ObjectManager.h"
#include "gui/passwords/ToPassword.h"
#include "gui/plugins/VSKPluginInterface.h"

#include <QObject>

ErrorCode ObjectProtection::applyTo(ObjectManager& requests, uint32_t id, QString& error) const
{
    const ErrorCode result = requests.changeProtection(id, added, kept, changePassword, toPassword(newPassword), error);
    if (result != Error::NothingAvailable)
        return result;
    error.clear();
    return protectAnew(requests, id, error);
}

ErrorCode ObjectProtection::protectAnew(ObjectManager& requests, uint32_t id, QString& error) const
{
    KeyContainerCertList certificates;
    KeyContainerPassword password;
    ErrorCode result = requests.getKeyContainers(id, certificates, password, error);
    if (result != Error::Success)
        return result;

    KeyMaterial key;
    result = VSKPluginInterface::askObjectKey(certificates, password, oldPassword, key);
    if (result != Error::Success)
        return result;
    if (key.length() == 0) { // nothing protects the object that could be opened
        error = errorText(requests.kind().change_protection.refusals, Error::BadKey);
        return Error::BadKey;
    }

    result = wrapForCertificates(key, certificates);
    if (result != Error::Success) {
        error = QObject::tr("Unable change protection certificate list\nError code: %1").arg(result);
        return result;
    }
    result = wrapWithPassword(key, password);
    if (result != Error::Success) {
        error = QObject::tr("Unable change password protection\nError code: %1").arg(result);
        return result;
    }
    if (certificates.empty() && password.empty()) { // nobody could open it again
        error = errorText(requests.kind().change_protection.refusals, Error::EmptyPassword);
        return Error::EmptyPassword;
    }
    return requests.setKeyContainers(id, certificates, password, error);
}

ErrorCode ObjectProtection::wrapForCertificates(const KeyMaterial& key, KeyContainerCertList& certificates) const
{
    if (!changeCertificates)
        return Error::Success;
    KeyContainerCertList result, present;
    certificates.filter_by_ids(kept, present);
    const ErrorCode wrapped = result.encrypt(added, key);
    result.append_groups(present);
    certificates = result;
    return wrapped;
}

ErrorCode ObjectProtection::wrapWithPassword(const KeyMaterial& key, KeyContainerPassword& password) const
{
    if (!changePassword)
        return Error::Success;
    password.clear();
    return newPassword.isEmpty() ? Error::Success : password.encrypt(toPassword(newPassword), key);
}
