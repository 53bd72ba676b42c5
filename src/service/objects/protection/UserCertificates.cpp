#include "service/objects/protection/UserCertificates.h"

#include "common/users/Impersonation.h"
#include "crypto/certificates/CertStore.h"

ErrorCode add_certs_by_serial(const UserToken& user, const std::vector<std::string>& serials, const KeyMaterial& key,
                              KeyContainerCertList& certificates, std::vector<std::string>& missing)
{
    const Impersonation as_user(user);
    if (as_user.refused())
        return Error::AccessDenied;
    CertStore store;
    if (store.open(CertStoreID(CurrentUserStore, L"MY"), false) != 0)
        return Error::Failure;
    for (const std::string& serial : serials) {
        CertList found;
        if (store.find_by_serial(serial, found) != 0 || found.empty()) {
            missing.push_back(serial);
            continue;
        }
        const ErrorCode result = certificates.add_certs(found, key);
        if (result != Error::Success)
            return result;
    }
    return Error::Success;
}
