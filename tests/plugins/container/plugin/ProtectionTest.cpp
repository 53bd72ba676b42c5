#include "gui/passwords/ToPassword.h"
#include "objectwindows/properties/ObjectProtection.h"
#include "tests/plugins/container/plugin/ContainersInWindow.h"
#include "tests/support/MadeCertificates.h"

namespace {

// The service has no certificate of its own for these containers, so the program protects them anew.
class ProtectingContainers : public ContainersInWindow {
protected:
    ProtectingContainers() { store.add(mine); }

    // How many certificates protect the container, and whether the password opens it.
    std::pair<size_t, bool> protection(uint32_t id, const char* password)
    {
        KeyContainerCertList certificates;
        KeyContainerPassword by_password;
        KeyMaterial key;
        QString text;
        EXPECT_EQ(manager.getKeyContainers(id, certificates, by_password, text), Error::Success);
        return {certificates.size(), by_password.decrypt(toPassword(QString::fromUtf8(password)), key) == Error::Success};
    }

    PersonalStore store;
    const Cert mine = imported_cert(L"alpha");
    const Cert colleague = made_cert(L"bravo");
    QString error;
};

using Protected = std::pair<size_t, bool>;

}

TEST_F(ProtectingContainers, ChangesPasswordAndCertificates)
{
    const uint32_t id = create(QStringLiteral("diary"), QStringLiteral("old"));
    ObjectProtection another_password;
    another_password.changePassword = true;
    another_password.newPassword.append(QStringLiteral("new"));
    another_password.oldPassword.append(QStringLiteral("old"));
    EXPECT_EQ(another_password.applyTo(manager, id, error), Error::Success) << qPrintable(error);
    EXPECT_EQ(protection(id, "new"), Protected(0, true));
    EXPECT_EQ(protection(id, "old"), Protected(0, false));

    ObjectProtection certificates;
    certificates.changeCertificates = true;
    certificates.added = {mine, colleague};
    type_password("new"); // it is asked for, as the dialog did not
    EXPECT_EQ(certificates.applyTo(manager, id, error), Error::Success) << qPrintable(error);
    EXPECT_EQ(protection(id, "new"), Protected(2, true));

    ObjectProtection no_password; // my certificate opens it
    no_password.changePassword = true;
    no_password.kept = {mine.get_cert_id(), colleague.get_cert_id()};
    EXPECT_EQ(no_password.applyTo(manager, id, error), Error::Success) << qPrintable(error);
    EXPECT_EQ(protection(id, "new"), Protected(2, false));

    ObjectProtection without_colleague;
    without_colleague.changeCertificates = true;
    without_colleague.kept = {mine.get_cert_id()};
    EXPECT_EQ(without_colleague.applyTo(manager, id, error), Error::Success) << qPrintable(error);
    EXPECT_EQ(protection(id, "new"), Protected(1, false));
    EXPECT_TRUE(error.isEmpty());
}

TEST_F(ProtectingContainers, NeverLocksEverybodyOut)
{
    const uint32_t id = create(QStringLiteral("diary"), QStringLiteral("old"));
    ObjectProtection nothing;
    nothing.changePassword = true;
    nothing.oldPassword.append(QStringLiteral("old"));
    EXPECT_NE(nothing.applyTo(manager, id, error), Error::Success);
    EXPECT_FALSE(error.isEmpty());
    EXPECT_EQ(connection.count(MessageType::ContainerSetKeyContainersReq), 0u);

    ObjectProtection cancelled;
    cancelled.changePassword = true;
    cancelled.newPassword.append(QStringLiteral("new"));
    user.answer("Cancel");
    EXPECT_EQ(cancelled.applyTo(manager, id, error), Error::Cancelled);
    EXPECT_TRUE(error.isEmpty()) << "the user knows";
    EXPECT_EQ(protection(id, "old"), Protected(0, true));
}
