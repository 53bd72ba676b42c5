#include "client/objects/ObjectFullInfo.h"
#include "picker/dialogs/CertsProtectDialog.h"
#include "picker/dialogs/ListCertDialog.h"
#include "picker/tabs/ServerCertSelectWidget.h"
#include "tests/support/MadeCertificates.h"
#include "tests/windows/Pictures.h"

#include <gtest/gtest.h>

TEST(Pictures, CertificatePicker)
{
    struct Service final : CertListInterface {
        ErrorCode getCertList(CertList& certs, QString&) override
        {
            certs = {made_cert(L"alpha"), made_cert(L"letters")};
            return Error::Success;
        }
    };
    static Service service;
    show_in_every_language([] {
        auto* dialog = new ListCertDialog(0);
        dialog->addServerTab(&service);
        dialog->addPersonalTab();
        dialog->addUsersTab();
        dialog->addFindTab();
        dialog->setSelectedCerts({made_cert(L"letters")});
        return dialog;
    });
}

namespace {

QWidget* protection_of_an_object(bool editable)
{
    auto* dialog = new CertsProtectDialog;
    ObjectCertInfo info;
    info.issuedTo = QStringLiteral("Анна Петрова");
    info.issuedBy = QStringLiteral("Certification centre");
    info.validFrom = QStringLiteral("01.02.2026 10:00:00");
    info.validTo = QStringLiteral("01.02.2027 10:00:00");
    info.access = true;
    dialog->addCert(info);
    info.access = false;
    info.issuedTo = QStringLiteral("Jörg Müller");
    dialog->addCert(info);
    dialog->setEditable(editable);
    return dialog;
}

}

TEST(Pictures, ProtectionCertificates)
{
    show_in_every_language([] { return protection_of_an_object(false); });
}

TEST(Pictures, ProtectionCertificatesToRemove)
{
    show_in_every_language([] { return protection_of_an_object(true); });
}
