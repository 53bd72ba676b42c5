#include "objectwindows/properties/OwnCertificates.h"

#include "crypto/certificates/CertStore.h"

#include <QCoreApplication>

QString uselessCertificateText(const std::list<NamedCertificate>& certificates)
{
    QString useless;
    for (const NamedCertificate& certificate : certificates) {
        const KeyAtHand key = key_at_hand(CurrentUserStore, certificate.id);
        if (key == KeyAtHand::Opens)
            return {};
        if (key == KeyAtHand::Useless)
            useless = certificate.name;
    }
    return useless.isEmpty() ? useless
                             : QCoreApplication::translate("OwnCertificates",
                                                           "The private key of your certificate '%1' is missing or can only sign. You could never open the object with it.\n"
                                                           "Choose another one, or a password too.")
                                   .arg(useless);
}
