#include "plugins/container/plugin/ContainerProtection.h"

#include "gui/passwords/ToPassword.h"
#include "gui/plugins/VSKPluginInterface.h"
#include "plugins/container/requests/ContainerErrorTexts.h"
#include "plugins/container/requests/ContainerPluginManager.h"

#include <QCoreApplication>

ErrorCode ContainerProtection::applyTo(uint32_t id, QString& error) const
{
    const ErrorCode result =
        ContainerPluginManager::instance()->changeProtection(id, added, kept, changePassword, toPassword(newPassword), error);
    if (result != Error::NothingAvailable)
        return result;
    error.clear();
    return protectAnew(id, error);
}

ErrorCode ContainerProtection::protectAnew(uint32_t id, QString& error) const
{
    ContainerPluginManager& manager = *ContainerPluginManager::instance();
    KeyContainerCertList certificates;
    KeyContainerPassword password;
    ErrorCode result = manager.getKeyContainers(id, certificates, password, error);
    if (result != Error::Success)
        return result;

    KeyMaterial key;
    result = VSKPluginInterface::askObjectKey(certificates, password, oldPassword, key);
    if (result != Error::Success)
        return result;
    if (key.length() == 0) { // nothing protects the container that could be opened
        error = errorText(ContainerErrors::changing_protection, Error::BadKey);
        return Error::BadKey;
    }

    result = wrapForCertificates(key, certificates);
    if (result != Error::Success) {
        error = QCoreApplication::translate("ContPlugin", "Unable change protection certificate list\nError code: %1").arg(result);
        return result;
    }
    result = wrapWithPassword(key, password);
    if (result != Error::Success) {
        error = QCoreApplication::translate("ContPlugin", "Unable change password protection\nError code: %1").arg(result);
        return result;
    }
    if (certificates.empty() && password.empty()) { // nobody could open it again
        error = errorText(ContainerErrors::changing_protection, Error::EmptyPassword);
        return Error::EmptyPassword;
    }
    return manager.setKeyContainers(id, certificates, password, error);
}

ErrorCode ContainerProtection::wrapForCertificates(const KeyMaterial& key, KeyContainerCertList& certificates) const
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

ErrorCode ContainerProtection::wrapWithPassword(const KeyMaterial& key, KeyContainerPassword& password) const
{
    if (!changePassword)
        return Error::Success;
    password.clear();
    return newPassword.isEmpty() ? Error::Success : password.encrypt(toPassword(newPassword), key);
}
