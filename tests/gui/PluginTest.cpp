#include "common/settings/ProductInfo.h"
#include "crypto/keys/KeyContainerCertList.h"
#include "crypto/keys/KeyContainerPassword.h"
#include "crypto/random/RandomGeneratorISAAC.h"
#include "gui/plugins/VSKPluginInterface.h"
#include "tests/support/MadeCertificates.h"
#include "tests/windows/WindowUser.h"

#include <QCoreApplication>
#include <QPluginLoader>
#include <gtest/gtest.h>

TEST(VSKPluginInterface, IsFoundInAPluginAndSpeaksTheUsersLanguage)
{
    QPluginLoader loader(QCoreApplication::applicationDirPath() + QStringLiteral("/object_plugin.dll"));
    auto* plugin = qobject_cast<VSKPluginInterface*>(loader.instance());
    ASSERT_NE(plugin, nullptr) << qPrintable(loader.errorString());
    get_product_info().set_language(Russian);
    plugin->init(nullptr, Russian, nullptr);
    EXPECT_EQ(plugin->title(), QStringLiteral("ООО «Морвелин»: Неверный пароль"));
    get_product_info().set_language(English);
    plugin->loadTranslation(English);
    EXPECT_EQ(plugin->title() + QLatin1Char(' ') + plugin->version(), QStringLiteral("Morvelin Ltd.: Password incorrect 21.09.0"));
    EXPECT_TRUE(plugin->addObjectFromFile(QStringLiteral("a.ovk")));
}

class AskObjectKey : public testing::Test {
protected:
    static void SetUpTestSuite() { Random::register_generator(new RandomGeneratorISAAC, Random::flag_owned | Random::flag_default); }
    static void TearDownTestSuite() { Random::release_generators(); }

    AskObjectKey() { secret.set("0123456789", 10); }

    ErrorCode ask(const char* first_password = "")
    {
        return VSKPluginInterface::askObjectKey(certificates, password, QString::fromUtf8(first_password), key);
    }

    bool has_key() const { return key.length() == secret.length() && std::equal(secret.data(), secret.data() + 10, key.data()); }

    // Of somebody whose private key this user does not have.
    void protect_by_certificate() { EXPECT_EQ(certificates.encrypt({made_cert(L"alpha")}, secret), Error::Success); }

    KeyMaterial secret, key;
    KeyContainerCertList certificates;
    KeyContainerPassword password;
    WindowUser user;
};

TEST_F(AskObjectKey, NeedsNothingForAnUnprotectedObject)
{
    EXPECT_EQ(ask(), Error::Success);
    EXPECT_EQ(key.length(), 0);
}

TEST_F(AskObjectKey, AsksUntilThePasswordFits)
{
    protect_by_certificate();
    password.encrypt(L"Пароль", secret);
    user.answer("Ok"); // after the first password
    for (const char* typed : {"wrong", "Пароль"}) {
        user.next_window([typed](QWidget& window) {
            WindowUser::type(QString::fromUtf8(typed));
            WindowUser::click(window, "OK");
        });
        if (typed == std::string("wrong"))
            user.answer("Ok");
    }
    EXPECT_EQ(ask("first"), Error::Success);
    EXPECT_EQ(user.last_message(), QStringLiteral("Password incorrect"));
    EXPECT_TRUE(has_key());
}

TEST_F(AskObjectKey, EndsWhenTheUserCancels)
{
    password.encrypt(L"word", secret);
    user.answer("Cancel");
    EXPECT_EQ(ask(), Error::Cancelled);
    EXPECT_EQ(key.length(), 0);
}

TEST_F(AskObjectKey, SaysThatNoCertificateFits)
{
    protect_by_certificate();
    user.answer("Ok");
    EXPECT_EQ(ask(), Error::NothingAvailable);
    EXPECT_EQ(user.last_message(), QStringLiteral("Certificate not found"));
}
