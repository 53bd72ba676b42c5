#include "gui/network/ProxySettings.h"

#include "common/memory/SecretBytes.h"
#include "common/paths/Folders.h"
#include "common/settings/ConfigIni.h"
#include "common/settings/SettingsFile.h"
#include "crypto/ciphers/Gost28147.h"
#include "crypto/ciphers/Gost3411.h"
#include "crypto/ciphers/GostHmac.h"
#include "crypto/random/SystemRandomSource.h"

#include <cstring>
#include <memory>
#include <windows.h>

namespace {

constexpr const char* Group = "proxy"; // of config.ini
constexpr int id_size = 32;
constexpr int vector_size = 8; // the first bytes of the id

// The same for all users and programs; whoever installs the system chooses it.
QByteArray installation_key()
{
    const auto settings = open_config_group(FolderKind::CommonAppData, Group);
    return settings ? settings->value(QStringLiteral("key")).toString().toLatin1() : QByteArray();
}

SecretBytes derive_key(const void* seed, size_t size)
{
    const uint32_t machine = systemVolumeSerial();
    SecretBytes key(32);
    gost_hmac_expand(&machine, sizeof(machine), seed, size, key.data(), key.size());
    return key;
}

SecretBytes user_key(const QByteArray& installation)
{
    return derive_key(installation.constData(), installation.size());
}

SecretBytes password_key(const QByteArray& user)
{
    uint8_t digest[Gost3411Size];
    Gost3411Context context;
    gost3411_init(context);
    gost3411_update(context, user.constData(), user.size());
    gost3411_final(context, digest);
    return derive_key(digest, sizeof(digest));
}

using CfbMode = decltype(gost28147_cfb_encrypt);

void apply(CfbMode mode, const QByteArray& id, const SecretBytes& key, QByteArray& text)
{
    mode(reinterpret_cast<const uint8_t*>(id.constData()), text.constData(), text.data(), text.size(),
         reinterpret_cast<const uint32_t*>(key.data()));
}

// Texts are stored in Latin-1; what has other letters is UTF-8 behind this mark.
constexpr char utf8_mark[] = "\xEF\xBB\xBF";

// Up to the first zero byte, which no stored text contains.
QString text_of(const QByteArray& bytes)
{
    const char* text = bytes.constData();
    return bytes.startsWith(utf8_mark) ? QString::fromUtf8(text + std::strlen(utf8_mark)) : QString::fromLatin1(text);
}

QByteArray bytes_of(const QString& text)
{
    const bool is_latin1 = QString::fromLatin1(text.toLatin1()) == text;
    return QByteArray((is_latin1 ? text.toLatin1() : utf8_mark + text.toUtf8()).constData());
}

}

void readProxySettings(QNetworkProxy& proxy)
{
    const auto settings = open_config_group(FolderKind::UserAppData, Group);
    if (!settings)
        return;
    proxy.setHostName(settings->value(QStringLiteral("proxy")).toString());
    proxy.setPort(settings->value(QStringLiteral("port"), 0).toInt());
    proxy.setType(QNetworkProxy::ProxyType(settings->value(QStringLiteral("type"), QNetworkProxy::NoProxy).toInt()));
    const QByteArray id = settings->value(QStringLiteral("id")).toByteArray();
    const QByteArray installation = installation_key();
    if (id.size() < vector_size || installation.isEmpty())
        return;
    QByteArray user = settings->value(QStringLiteral("user")).toByteArray();
    apply(gost28147_cfb_decrypt, id, user_key(installation), user);
    proxy.setUser(text_of(user));
    QByteArray password = settings->value(QStringLiteral("pwd")).toByteArray();
    apply(gost28147_cfb_decrypt, id, password_key(user), password);
    proxy.setPassword(text_of(password));
    password.fill(0);
}

QNetworkProxy proxyFromSettings()
{
    QNetworkProxy proxy;
    readProxySettings(proxy);
    return proxy;
}

ErrorCode writeProxySettings(const QNetworkProxy& proxy)
{
    const auto settings = open_config_group(FolderKind::UserAppData, Group);
    if (!settings)
        return Error::PathNotFound;
    QByteArray id = settings->value(QStringLiteral("id")).toByteArray();
    if (id.size() < vector_size) {
        SystemRandomSource random;
        id.resize(id_size);
        if (!random.start() || !random.read(id.data(), id.size()))
            id.clear();
    }
    const QByteArray installation = installation_key();
    const bool can_encipher = !id.isEmpty() && !installation.isEmpty();
    QByteArray user, password;
    if (can_encipher) {
        user = bytes_of(proxy.user());
        password = bytes_of(proxy.password());
        apply(gost28147_cfb_encrypt, id, password_key(user), password);
        apply(gost28147_cfb_encrypt, id, user_key(installation), user);
    }
    const bool is_all_stored = can_encipher || (proxy.user().isEmpty() && proxy.password().isEmpty());
    const ErrorCode result = settings->store({{QStringLiteral("proxy"), proxy.hostName()},
                                              {QStringLiteral("port"), proxy.port()},
                                              {QStringLiteral("type"), int(proxy.type())},
                                              {QStringLiteral("id"), id},
                                              {QStringLiteral("user"), user},
                                              {QStringLiteral("pwd"), password}});
    return result == Error::Success && !is_all_stored ? Error::Failure : result;
}

uint32_t systemVolumeSerial()
{
    std::wstring folder;
    return folder_path(FolderKind::System, folder) == 0 ? volumeSerial(folder.substr(0, 3).c_str()) : 0;
}

uint32_t volumeSerial(const wchar_t* root)
{
    DWORD old_mode = 0, serial = 0;
    SetThreadErrorMode(SEM_FAILCRITICALERRORS, &old_mode); // no question about a missing disk
    const bool found = GetVolumeInformationW(root, nullptr, 0, &serial, nullptr, nullptr, nullptr, 0);
    SetThreadErrorMode(old_mode, nullptr);
    return found ? serial : 0;
}
