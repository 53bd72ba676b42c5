#include "service/core/ProxyKey.h"

#include "common/settings/SettingsFile.h"
#include "crypto/random/SystemRandomSource.h"

ErrorCode ensure_proxy_key(const std::wstring& preferences)
{
    const QString name = QStringLiteral("proxy/key");
    SettingsFile settings(preferences);
    if (!settings.value(name).toString().isEmpty())
        return Error::Success;
    if (!settings.has_room_to_save())
        return Error::NoSpace;
    constexpr size_t length = 18;
    constexpr char letters[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_"; // 64
    uint8_t random[length];
    SystemRandomSource source;
    if (!source.start() || !source.read(random, length))
        return Error::Failure;
    QString key;
    for (const uint8_t byte : random)
        key += QLatin1Char(letters[byte % 64]);
    settings.setValue(name, key);
    return settings.save();
}
